#include <fmt/format.h>

#include "tools/bake/Contract.h"

// The panel of the older main screen stays unseen until the sights have said "effect".
CONTRACT(OlderHub) {
    content.skeleton("ui_animation/main_menu.json").plays({"show", "adle"}).raises("show", "effect", 1);
    for (const char* world : {"ui_animation/home_page.json", "ui_animation/earth.json"}) {
        content.skeleton(world).plays({"animation"});
    }
}

// No other chest can be opened until one's "open" has completed.
CONTRACT(OlderCampaign) {
    content.skeleton("ui_animation/baoxiang.json").plays({"idle", "lingqu", "open"}).raises("open", "show", 1);
    for (const char* flag : {"germany", "russian", "USA", "china", "japan", "italy"}) {
        content.skeleton(fmt::format("ui_animation/{}.json", flag))
            .plays({"idle_lock", "idle_unlock", "idle_red", "idle_gold"});
    }
    for (const char* glitter : {"ui_animation/t_tishi.json", "ui_animation/t_guanghuan.json"}) {
        content.skeleton(glitter).plays({"jiangli_unlock"});
    }
    content.column("BigChapterTemp.img").areImages();
    content.column("BigChapterTemp.tempID").as("ccsui/BigChapter{}.json").areFiles();
    content.column("ChapterTemp.img").as("chapter_bg/{}").areImages();
    content.names({"points_titled/1-12.tmx"}).areFiles();
}
