/*
 * Opens the jump window on an empty scene for a type and an ID, which waysTo copies into the
 * opener it returns.
 */
#include "client/Widget/Popup/JumpWindow.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Gallery.h"

namespace drive {
namespace {

using salient::Constant::TYPETAB;

std::function<void(Driver&)> waysTo(TYPETAB type, int tempID) {
    return [=](Driver& driver) {
        driver.showEmptyScene();
        salient::JumpWindow::run(type, tempID);
    };
}

const Exhibit item{"JumpWindow", "rookie", waysTo(TYPETAB::GOODS, 9117)};
const Exhibit troop{"JumpWindow-troop", "rookie", waysTo(TYPETAB::SOLDIER, 161)};
const Exhibit fragments{"JumpWindow-fragments", "rookie", waysTo(TYPETAB::SUIPIAN, 133)};
// Same type as the first exhibit, so only the ID differs between the known and the unknown case.
const Exhibit unknown{"JumpWindow-unknown", "rookie", waysTo(TYPETAB::GOODS, 999999)};

}  // namespace
}  // namespace drive
