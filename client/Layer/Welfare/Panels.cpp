#include "client/Layer/Welfare/Panels.h"

#include "client/Layer/Welfare/ActivityWindow.h"

namespace salient {

std::unique_ptr<Node> createActivityPanel(ActivityTab tab, ActivityWindow& /*window*/) {
    switch (tab) {
        default: return nullptr;
    }
}

}  // namespace salient
