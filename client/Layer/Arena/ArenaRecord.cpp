/*
 * Marks the given fight as an arena record and pushes its battle scene with a fade, keeping the
 * scene underneath for the return.
 */
#include "client/Layer/Arena/ArenaRecord.h"

#include "engine/Scene/Transitions.h"

namespace salient {
namespace {

constexpr float kIntoRecordSeconds = 0.5f;

}  // namespace

void playArenaRecord(FightArgs fight) {
    fight.mode = Constant::FightMode::JINGJICHANG;
    fight.isrecord = true;
    Director::get().pushScene(Routes::battleScene(std::move(fight)), transition::fadeUp(kIntoRecordSeconds));
}

}  // namespace salient
