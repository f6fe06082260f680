#include "client/Widget/Guide/StoryCheck.h"

#include "client/Widget/Guide/StoryTalkLayer.h"
#include "common/Data/DataManager.h"

namespace salient::StoryCheck {

bool talk(StoryMoment moment, int conditionID, Node& creator) {
    constexpr int kDialogueZ = 20000;
    const Row* row =
        DataManager::getDataItemByTwoKey("npcTalk", "type", static_cast<int>(moment), "condition", conditionID);
    const int talkID = row ? row->integer("talkAbout") : 0;
    if (talkID == 0 || StoryTalkLayer::wasPlayed(talkID)) return false;
    creator.add(std::make_unique<StoryTalkLayer>(talkID), kDialogueZ);
    return true;
}

}  // namespace salient::StoryCheck
