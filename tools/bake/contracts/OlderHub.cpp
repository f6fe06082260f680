#include "tools/bake/Contract.h"

// The panel of the older main screen stays unseen until the sights have said "effect".
CONTRACT(OlderHub) {
    content.skeleton("ui_animation/main_menu.json").plays({"show", "adle"}).raises("show", "effect", 1);
    for (const char* world : {"ui_animation/home_page.json", "ui_animation/earth.json"}) {
        content.skeleton(world).plays({"animation"});
    }
}
