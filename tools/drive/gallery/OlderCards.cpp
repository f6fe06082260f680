// The older screens about troop cards. No screen that a player reaches opens them.

#include "client/Com/Routes/LegacyTroop.h"
#include "client/Global/CardRows.h"
#include "client/Global/PlayerInfo.h"
#include "client/Widget/Older/CardPicker.h"
#include "client/Widget/Popup/ShowText.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using namespace salient;

/// The host names the cards that it has been given.
Exhibit::Opener picker(CardPick mode) {
    return [mode](Driver&) {
        const Id replaced = mode == CardPick::LineUp ? PlayerInfo::formationGridSnapList.front().soldierID : Id{};
        CardPicker* list = OlderPanel::openInWindow(Routes::cardPicker(mode, replaced));
        list->setCallBack(list, [](const std::vector<Id>& picked) {
            std::string names = "选定";
            for (const Id id : picked) names += " " + DataManager::getDataBySoldierID(id)->fusion().text("jieDuanName");
            ShowText::createAndRun(names);
        });
    };
}

const Exhibit sale{"SaleCard", "veteran", picker(CardPick::Sale)};
const Exhibit look{"SaleCard-look", "veteran", picker(CardPick::Look)};
const Exhibit lineUp{"SaleCard-line-up", "veteran", picker(CardPick::LineUp)};
const Exhibit upToSix{"SaleCard-six", "veteran", picker(CardPick::UpToSix)};
const Exhibit one{"SaleCard-one", "veteran", picker(CardPick::One)};

}  // namespace
}  // namespace drive
