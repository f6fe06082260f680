/*
 * Draws the chapters of a big chapter on its map and opens the one that is tapped. show loads the
 * map, and update compares each node's fresh summary with the one in shown_ and rebuilds the node
 * if they differ. A tap goes to choose, which plays an animation for an open chapter under a veil
 * that blocks touches, and then to open, which leads on or tells why the chapter is closed.
 */
#include "client/Layer/Campaign/ChapterMain.h"

#include "client/Layer/Campaign/StageActions.h"
#include "client/Widget/Geometry.h"
#include "client/Widget/Popup/ModalLayer.h"
#include "client/Widget/Popup/ShowText.h"
#include "client/Widget/SkeletonPlayer.h"
#include "client/Widget/csh.h"
#include "common/Data/DataManager.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

// From the middle of a node.
constexpr Vec2 kPlateOffset{0, -25};
constexpr Vec2 kArrowOffset{0, 25};

constexpr int kPlaneZ = 1000;
constexpr float kChosenSeconds = 0.5f;

std::string_view figureOf(Difficulty difficulty) {
    if (difficulty == Difficulty::Normal) return "res/ui_animation/flag_building.json";
    return difficulty == Difficulty::Elite ? "res/effects/vortex.json" : "res/effects/boss.json";
}

std::unique_ptr<Node> plateOf(const Row& chapter, const ChapterSummary& summary) {
    // The layout holds a plate for open and one for closed chapters. The fitting one is detached,
    // so that it outlives the rest of the layout, which is dropped here.
    auto plate =
        csh::createNormal("res/ncsui/Chapter_plates.json")->child(summary.open ? "title_bg1" : "title_bg2")->detach();
    plate->find<engine::Label>("lab_name")->setText(chapter.text("chapterName"));
    // The stars are filled in on the open plate alone; a closed one gets just its name.
    if (summary.open) {
        plate->find<engine::Label>("lab_star")->setText(fmt::format("{}/{}", summary.starsGot, summary.starsMax));
    }
    return plate;
}

}  // namespace

void ChapterMain::show(int bigChapterID) {
    bigChapterID_ = bigChapterID;
    removeAllChildren();
    // Node tags are counted within a big chapter, so old entries could match nodes of the new map
    // and leave them unbuilt.
    shown_.clear();
    map_ = add(csh::createNormal(fmt::format("res/ChapterUI/Chapter_{}.json", bigChapterID)));
    UIScale::place(map_.get());
    update();
}

void ChapterMain::update() {
    // The chosen chapter opens from its figure.
    if (veil_) return;
    for (Node* node : map_->children()) {
        // A node's tag is its chapter's number within the big chapter, as set in the layout.
        const ChapterSummary summary(getServerData(bigChapterID_, node->tag()));
        const auto shown = shown_.find(node->tag());
        // An unchanged node is left alone, so its animation does not start over with every update.
        if (shown != shown_.end() && shown->second == summary) continue;
        shown_.insert_or_assign(node->tag(), summary);
        buildNode(*node->as<ui::Widget>(), summary);
    }
}

void ChapterMain::buildNode(ui::Widget& node, const ChapterSummary& summary) {
    const Row& row = DataManager::requireItem("ChapterTemp", "tempID", summary.chapterID);
    const Vec2 middle = node.size().center();
    // This isOpen comes from the chapter table and hides the node altogether. summary.open is the
    // player's progress, and a chapter closed by that still shows, with its closed plate.
    node.setVisible(row.integer("isOpen") != 0);
    node.removeAllChildren();

    auto* figure = node.emplace<SkeletonPlayer>(figureOf(summary.difficulty));
    figure->setPosition(middle);
    figure->Play(fmt::format("{}{}", summary.stateWord(), bigChapterID_), true);
    node.add(plateOf(row, summary))->setPosition(middle + kPlateOffset);
    // The arrow points to normal chapters that can be played and still have stages to pass.
    if (summary.difficulty == Difficulty::Normal && summary.open && !summary.allPassed) {
        auto* arrow = node.emplace<SkeletonPlayer>("res/ui_animation/arrow_new.json");
        arrow->setPosition(middle + kArrowOffset);
        arrow->Play("animation", true);
    }
    // The figure is held by pointer. A rebuild that removes it also sets a new handler, so the two
    // stay in step.
    node.onTap([this, figure, chapter = node.tag(), summary] { choose(*figure, chapter, summary); });
}

void ChapterMain::choose(SkeletonPlayer& figure, int chapter, const ChapterSummary& summary) {
    // A closed chapter skips the animation and the veil.
    if (!summary.open) return open(chapter, summary);

    // The veil goes up before the animation starts. It stops a second tap, and through the check
    // in update it keeps the figure from being rebuilt while its callback is pending.
    veil_ = ModalLayer::addToTop();
    figure.Play(fmt::format("{}_choose{}", summary.stateWord(), bigChapterID_), false, [this, chapter, summary] {
        delay(kChosenSeconds, [this, chapter, summary] {
            veil_->remove();
            open(chapter, summary);
        });
    });
    // Queued behind the one-time animation, so that the figure returns to its usual loop.
    figure.addAnimation(fmt::format("{}{}", summary.stateWord(), bigChapterID_), true);

    // The plane is added to the parent, outside the node, and so takes the figure's world
    // position.
    auto* plane = parent()->add(std::make_unique<SkeletonPlayer>("res/ui_animation/flag_building_plane.json"), kPlaneZ);
    plane->setPosition(figure.worldPosition());
    plane->playAndRemove("animation");
}

void ChapterMain::open(int chapter, const ChapterSummary& summary) const {
    // A closed boss chapter is let through as well, since its popup can show a locked boss. Closed
    // normal and elite chapters end in a message that names their condition.
    if (summary.open || summary.difficulty == Difficulty::Boss) {
        openChapter(bigChapterID_, chapter, summary);
    } else {
        ShowText::createAndRun(summary.difficulty == Difficulty::Normal
                                   ? "完成上一战役所有关卡后开启"
                                   : "本章节所有关卡3星后开启，副本内可刷出稀有部队");
    }
}

}  // namespace salient
