#include <fmt/format.h>

#include "tools/bake/Contract.h"

// The screen takes no touches from a tap until its "move" has completed or raised "cut".
CONTRACT(Town) {
    const auto skeleton = [&](const char* name) { return content.skeleton(fmt::format("homepage/{}.json", name)); };
    for (const char* building :
         {"army", "blackmarket", "mailbox", "supply", "shop", "leaderboard", "plane", "baolei", "duobao", "fuben"}) {
        skeleton(building).plays({"idle", "lock", "move"});
    }
    for (const char* creature : {"nest", "mole", "soldier", "chicken", "side_soldier", "crab", "squirrel"}) {
        skeleton(creature).plays({"idle", "move"});
    }
    skeleton("plane").raises("move", "cut", 1);
    content.skeleton("ui_animation/levelup_player.json").plays({"appear", "idle"}).raises("appear", "show", 1);
}
