/*
 * Requires the skeletons of the map display to have their animations, and "effect1" to raise
 * "effect" three times and "sound" once.
 */
#include "tools/bake/Contract.h"

CONTRACT(MapDisplay) {
    content.skeleton("ui_animation/queren.json").plays({"step", "attack"});
    content.skeleton("ui_animation/xuanzhong.json").plays({"xuanzhong"});
    content.skeleton("ui_animation/flash.json").plays({"animation"});
    content.skeleton("ui_animation/action.json").plays({"action"});
    content.skeleton("ui_animation/mission_start.json").raises("effect1", "effect", 3).raises("effect1", "sound", 1);
}
