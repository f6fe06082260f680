/*
 * Compares the troops fielded with the open formation slots, and tells the player when the line-up
 * is full before refusing.
 */
#include "client/Widget/Older/LineUpRoom.h"

#include "client/Com/Routes/MessageBox.h"
#include "client/Global/OpenControl.h"

namespace salient {

bool hasLineUpRoom(int fielded) {
    const auto [open, nextLevel] = OpenControl::getFormationCount();
    if (fielded < open) return true;
    Routes::showNotice(nextLevel > 0 ? fmt::format("上阵部队满了,{}级开放!", nextLevel) : "上阵部队满了");
    return false;
}

}  // namespace salient
