/*
 * Compares a piece's stats at its level with those of the next, shows the price and sends the
 * level-up request. A tap turns the button grey through isWaiting_. A refusal or a failure frees
 * it at once, but after a success it stays grey until EquipmentFull_call() brings the changed
 * piece, and the panel is then drawn anew.
 */
#include "client/Layer/Legacy/Equipment/EquipmentRiseLv.h"

#include <string>
#include <vector>

#include "client/Global/PlayerInfo.h"
#include "client/Layer/Equipment/Piece.h"
#include "client/Network/NetworkManager.h"
#include "common/Data/DataManager.h"
#include "common/Protocol/Goods.h"
#include "common/Stats/EquipmentHelper.h"
#include "engine/Text/Label.h"

namespace salient {
namespace {

/// The stats that a level can raise, in the order in which they are shown.
struct LevelStat {
    const char* name;
    const char* column;
    const char* icon;
};
constexpr const char* kAttackIcon = "icon/icon_gongji_blue.png";
constexpr LevelStat kLevelStats[] = {{"攻击", "physicAttack", kAttackIcon},
                                     {"防御", "physicDefense", "icon_zhanshu_fangyu.png"},
                                     {"速度", "attackSpeed", "icon_shuxing_sudu.png"},
                                     {"魅力", "meiLi", kAttackIcon},
                                     {"勇气", "yongQi", kAttackIcon},
                                     {"谋略", "mouLue", kAttackIcon},
                                     {"意志", "yiZhi", kAttackIcon},
                                     {"生命", "hp", "icon/icon__shengming_blue.png"}};

/// The two places for them: the first two that the piece has are shown.
constexpr std::size_t kStatPlaces = 2;

struct ShownStat {
    // Points into kLevelStats, which lives as long as the program, so the list can be returned
    // freely.
    const LevelStat* stat;
    std::string value;
    std::string gain;
};

/// Without a `next` level nothing is gained. What would fall is left out.
std::vector<ShownStat> statsOf(const Row& now, const Row* next) {
    std::vector<ShownStat> stats;
    for (const LevelStat& stat : kLevelStats) {
        const int gain = next ? next->integer(stat.column) - now.integer(stat.column) : 0;
        // A stat that is 0 now is left out even if the next level would bring it. Going from 120
        // to 135 gives "+15", from 40 to 40 an empty gain, and from 30 to 25 no entry.
        if (now.integer(stat.column) == 0 || gain < 0) continue;
        stats.push_back({&stat, now.text(stat.column), gain > 0 ? fmt::format("+{}", gain) : ""});
    }
    return stats;
}

}  // namespace

EquipmentRiseLv::EquipmentRiseLv(Vec2 pos, const GoodsSnap& piece)
    : EquipmentSidePanel("res/ccsui/vwk_equip_riselv.json", pos, piece) {
    view()->find<ui::Button>("bg3")->onTap([this] { rise(); });
    resetData();
}

void EquipmentRiseLv::EquipmentFull_call(const GoodsSnap& piece) {
    setSnap(piece);
    // Cleared before resetData(), which ends by drawing the button from this flag.
    isWaiting_ = false;
    resetData();
}

void EquipmentRiseLv::resetData() {
    // If the current level has no row, the stat list is empty and both places are hidden.
    const Row* now = DataManager::getEquipLvData(snap().goodsTempID, snap().level);
    const Row* next = DataManager::getEquipLvData(snap().goodsTempID, snap().level + 1);
    isLast_ = !next;
    const std::vector<ShownStat> stats = now ? statsOf(*now, next) : std::vector<ShownStat>{};
    for (std::size_t place = 0; place < kStatPlaces; ++place) {
        Node* row = view()->find(fmt::format("stat{}", place + 1));
        row->setVisible(place < stats.size());
        // A hidden place has no entry in stats, so reading on would run past the end.
        if (!row->isVisible()) continue;
        row->find<ui::Image>("img")->setImage(stats[place].stat->icon);
        row->find<engine::Label>("des")->setText(stats[place].stat->name);
        row->find<engine::Label>("txt")->setText(stats[place].value);
        row->find<engine::Label>("txtUP")->setText(stats[place].gain);
    }
    // The line is shown only when both places are filled.
    view()->find("line1")->setVisible(stats.size() > 1);

    // The price is looked up under the level to be reached: a piece at level 7 shows the cost of
    // row 8. At the last level there is no price and the label reads "0".
    const Row* price = next ? EquipmentHelper::getLvMoney(snap().level + 1) : nullptr;
    view()->find<engine::Label>("lv_current")->setText(std::to_string(snap().level));
    // This label takes the player's own level, not the last level of the piece.
    view()->find<engine::Label>("lv_max")->setText(std::to_string(PlayerInfo::state.player.level));
    view()->find<engine::Label>("all_prise")->setText(price ? price->text("costMoney") : "0");
    drawButton();
}

void EquipmentRiseLv::rise() {
    const auto failed = [this] {
        isWaiting_ = false;
        drawButton();
    };
    isWaiting_ = true;
    drawButton();
    // An accepted request does nothing here. Freeing the button now would allow a second tap while
    // the panel still shows the old level.
    const auto answered = [failed](const EquipLevelReply& reply) {
        if (reply.refused) failed();
    };
    // The last argument covers a request that fails without a usable reply.
    NetworkManager::sendPack(this, requestAbout<EquipStrengthRequest>(snap()), answered, failed);
}

void EquipmentRiseLv::drawButton() {
    setReacting(*view()->find<ui::Button>("bg3"), !isLast_ && !isWaiting_, "tongyong/tongyong_button_yellow_01.png");
}

}  // namespace salient
