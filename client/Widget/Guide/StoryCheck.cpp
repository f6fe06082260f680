/*
 * Finds the talk for a moment and its condition and puts a `StoryTalkLayer` on the scene. A
 * missing row, a `talkAbout` of 0 and a talk already played all answer false and start nothing.
 */
#include "client/Widget/Guide/StoryCheck.h"

#include "client/Widget/Guide/StoryTalkLayer.h"
#include "client/Widget/Overlay.h"
#include "common/Data/DataManager.h"

namespace salient::StoryCheck {
namespace {

Scene* sceneOf(Node& node) {
    auto* scene = dynamic_cast<Scene*>(&node);
    return scene ? scene : node.ancestor<Scene>();
}

void play(int talkID, Scene& scene) {
    scene.add(std::make_unique<StoryTalkLayer>(talkID), OverlayZ::kMessageBox);
}

}  // namespace

bool talk(StoryMoment moment, int conditionID, Node& creator) {
    const Row* row = DataManager::getDataItemByTwoKey("npcTalk", "type", moment, "condition", conditionID);
    const int talkID = row ? row->integer("talkAbout") : 0;
    if (talkID == 0 || StoryTalkLayer::wasPlayed(talkID)) return false;
    if (Scene* scene = sceneOf(creator)) {
        play(talkID, *scene);
    } else {
        // The scene is looked up anew when the delayed call runs, as `creator` has none yet.
        creator.delay(0, [&creator, talkID] { play(talkID, *sceneOf(creator)); });
    }
    return true;
}

}  // namespace salient::StoryCheck
