/*
 * Requires the skeletons named here for the login to have the animations that are asked of them.
 */
#include "tools/bake/Contract.h"

CONTRACT(Login) {
    content.skeleton("ui_animation/loading01.json").plays({"loading01"});
    content.skeleton("effects/dl.json").plays({"dl"});
    content.skeleton("manhua/kj_manhua.json").plays({"animation"});
    content.skeleton("ui_animation/choose.json").plays({"choose", "dark", "bright", "bright_loop"});
}
