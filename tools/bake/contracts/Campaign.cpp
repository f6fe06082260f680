/*
 * Checks the campaign's tables against one another and against the layouts, pictures and skeletons
 * named after their ids. The contracts do not depend on each other. Only the big chapters need a
 * helper, which compares the chapters of a map with its places in both directions.
 */
#include <set>

#include "tools/bake/contracts/Awards.h"

CONTRACT(Chapters) {
    // Stages with ids from 7000 on are left out, both here and in the check of runs below.
    content.select("SELECT chapterID FROM GuanKaTemp WHERE tempID < 7000").areIn("ChapterTemp.tempID");
    content.column("ChapterTemp.bigChapterID").areIn("BigChapterTemp.tempID");
    content.column("ChapterTemp.img").as("not_package/CheckPointBmg/{}").areImages();
    content.column("ChapterTemp.imgTwo").as("not_package/CheckPointBmg/{}").areImages();
    // Chapters of difficulty 3 and above need neither a map panel nor star awards.
    const char* withMap = "SELECT tempID FROM ChapterTemp WHERE difficulty < 3";
    content.select(withMap).as("CheckPointUI/GuanKaPanle_{}.json").areFiles();
    content.select(withMap).areIn("StarsAwardTemp.chapterID");
    // A stage's number follows from its id: the ids 13 to 24 carry guanKa 1 to 12. The spread of
    // 11 is tested as well, because 13 to 23 together with 36 would also give twelve matching
    // numbers.
    content.never(
        "SELECT chapter FROM GuanKaTemp WHERE tempID < 7000 AND guanKaDiff < 3 GROUP BY chapter "
        "HAVING count(*) != 12 OR sum(guanKa = (tempID - 1) % 12 + 1) != 12 OR max(tempID) - min(tempID) != 11",
        "is not a run of twelve stages that ends on a multiple of twelve");

    for (const auto& building : content.select("SELECT DISTINCT building FROM GuanKaTemp")) {
        content.skeleton(fmt::format("CheckPointAnima/{}.json", building.text)).plays({"idle", "broken_idle"});
    }
}

namespace {

/// A big chapter's map has a place for each of its chapters, and no other.
void checkPlaces(bake::Content& content, const std::string& bigChapter) {
    const auto map = content.layouts().find(fmt::format("ChapterUI/Chapter_{}.json", bigChapter));
    // BigChapters asks for the file itself, so without a layout there is nothing to compare here.
    if (map == content.layouts().end()) return;
    std::set<std::string> places;
    // The tag is kept as its JSON text, so that the number 12 equals the text 12 from the
    // database. A tag written as a string would keep its quotes and match no chapter.
    for (const auto& place : map->second.children) places.insert(place.keys["tag"].dump());
    for (const auto& chapter : content.select("SELECT tempID FROM ChapterTemp WHERE bigChapterID = " + bigChapter)) {
        // Erasing answers both questions: a chapter that erases nothing has no place, and a place
        // left over after the loop has no chapter.
        if (places.erase(chapter.text) == 0) {
            content.blame(chapter, fmt::format("has no place with its tag in layouts/{}", map->first));
        }
    }
    content.expect(places.empty(), "layouts/{}: there are places for chapters that do not exist: {}", map->first,
                   fmt::to_string(fmt::join(places, ", ")));
}

}  // namespace

CONTRACT(BigChapters) {
    const bake::Values ids = content.column("BigChapterTemp.tempID");
    ids.as("ChapterUI/Chapter_{}.json").areFiles();
    for (const auto& id : ids) checkPlaces(content, id.text);
    // For the id 3 these are map03.jpg, 03a.png, zhangjie03.png and 03.png. For 12 the first two
    // still put a zero in front, as in map012.jpg, while the last two only pad to two characters.
    for (const char* image :
         {"chapter_bg/map0{}.jpg", "zhangjie/0{}a.png", "zhangjie/zhangjie{:0>2}.png", "zhangjie/{:0>2}.png"}) {
        for (const auto& id : ids) content.names({fmt::format(fmt::runtime(image), id.text)}).areImages();
    }
    for (const char* figure : {"ui_animation/flag_building.json", "effects/vortex.json", "effects/boss.json"}) {
        for (const auto& id : ids) {
            content.skeleton(figure).plays({"1_lock" + id.text});
            // For the id 3 the first state needs the animations 1_unlock3 and 1_unlock_choose3.
            for (const std::string state : {"1_unlock", "1_1star", "1_3star"}) {
                content.skeleton(figure).plays({state + id.text, state + "_choose" + id.text});
            }
        }
    }
}

CONTRACT(CampaignAwards) {
    for (const char* column :
         {"GuanKaTemp.mayReward", "StarsAwardTemp.awardItem1", "StarsAwardTemp.awardItem2", "StarsAwardTemp.awardItem3",
          "StarsAwardTemp.smallItem1", "StarsAwardTemp.smallItem2", "FuckVsTemp.winAwards", "WarGameTemp.oneStarAward",
          "WarGameTemp.twoStarAward", "WarGameTemp.threeStarAward", "InvestigationTemp.awards",
          "GuanKaBOSS.Thearticlefalls"}) {
        bake::expectAwards(content.column(column));
    }
}

/// What features add for a stage or chest that does not exist would be lost.
CONTRACT(CampaignAdditions) {
    content.column("StageDrop.stageID").areIn("GuanKaTemp.tempID");
    content.column("ChestGift.chapterID").areIn("StarsAwardTemp.chapterID");
    content.never("SELECT award FROM ChestGift WHERE chest NOT BETWEEN 1 AND 3", "is for no chest");
}

CONTRACT(MapEvents) {
    // The maps are a list of stages: 12|15 is checked as two ids.
    content.column("WarGameMapTemp.RandomMaps").split('|').areIn("GuanKaTemp.tempID");
    content.skeleton("ui_animation/zaoyuzhan.json").raises("animation", "show", 2);
}
