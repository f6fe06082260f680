// Card draws and purchases.

#include "engine/UI/TableView.h"
#include "tools/drive/Driver.h"
#include "tools/drive/Probe.h"
#include "tools/drive/Target.h"

namespace drive {
namespace {

/// Closes the troops that a card draw presents, and then leaves the reveal or draws again.
void closeReveal(Driver& driver, const Args& args) {
    driver.expect("btn_confirm");
    driver.wait(0.2);
    while (!findTarget("ShowCard").empty()) {
        driver.tap("ShowCard>确定");
        driver.wait(0.2);
    }
    driver.tap(args.size() > 0 && args.text(0) == "again" ? "btn_again" : "btn_confirm");
}

/// The items of the foremost list.
std::int64_t countRows(int) {
    const auto lists = findTarget("TableView");
    return lists.empty() ? 0 : lists.front()->as<engine::ui::TableView>()->count();
}

const Command drawn{"drawn", "[again]", closeReveal};
const Probe rows{"rows", countRows};

}  // namespace
}  // namespace drive
