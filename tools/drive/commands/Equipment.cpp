// Equipment goes by its template, wherever it lies.

#include <algorithm>

#include "base/Error.h"
#include "client/Com/Routes/Equipment.h"
#include "client/Global/PlayerInfo.h"
#include "client/Global/Records.h"
#include "tools/drive/Gallery.h"
#include "tools/drive/Probe.h"

namespace drive {
namespace {

using namespace salient;

// Copies of the pieces made from a template, gathered from the cards first, then the commanders,
// then the bag. The copies stay valid when the player's state changes, but say nothing of where a
// piece came from.
std::vector<GoodsSnap> piecesOf(int tempID) {
    std::vector<GoodsSnap> pieces;
    const auto collect = [&](const std::vector<BagGoodsSnap>& places) {
        for (const BagGoodsSnap& place : places) {
            // A place can be without goods, so both the count and the snap are checked before the
            // template is read. A place adds one piece, whatever its count.
            if (place.count > 0 && place.snap && place.snap->goodsTempID == tempID) pieces.push_back(*place.snap);
        }
    };
    for (const auto& [soldierID, card] : PlayerInfo::state.soldierSnapList) collect(card.soldierEquipslotList);
    for (const CommanderEntry& commander : PlayerInfo::state.commanderList) collect(commander.equipSnapList);
    collect(PlayerInfo::state.bagGridList);
    return pieces;
}

/// What a tap on that place of the card does: it shows the piece worn there, or chooses one for it.
const Command slot{"slot", "TROOP BODY-PART", [](Driver&, const Args& args) {
                       const int bodyPart = args.integer(1);
                       const SoldierSnap& card = requireCard(args.integer(0));
                       const auto* worn = findRecord(card.soldierEquipslotList, &BagGoodsSnap::slotIndex, bodyPart);
                       if (worn) {
                           Routes::openEquipment(*worn->snap);
                       } else {
                           // The chooser gets the soldierID of the card that was found, since
                           // TROOP is only a template and several cards can share it.
                           Routes::openTakeOnEquipment({.soldierID = card.soldierID, .bodyPart = bodyPart});
                       }
                   }};

const Probe probes[] = {
    {"pieces", [](int tempID) { return std::ssize(piecesOf(tempID)); }},
    /// Of the best; 0 when there is none.
    {"piece.level",
     [](int tempID) {
         // Starts from 0, which stays when no piece is found; pieces of levels 2, 7 and 4 give 7.
         int level = 0;
         for (const GoodsSnap& piece : piecesOf(tempID)) level = std::max(level, piece.level);
         return level;
     }},
    {"equipmentFragments",
     [](int tempID) {
         // Fragments have a list of their own and are stacked, so the counts are added up: places
         // with 3 and 5 of the template give 8.
         int count = 0;
         for (const BagGoodsSnap& place : PlayerInfo::state.commanderEquipSplictList) {
             if (place.snap && place.snap->goodsTempID == tempID) count += place.count;
         }
         return count;
     }},
};

}  // namespace
}  // namespace drive
