#include "tools/bake/Contract.h"

// A change of scene waits for each of these animations to complete.
CONTRACT(SceneChanges) {
    content.skeleton("ui_animation/cloud.json").plays({"cloud_close", "cloud_open"});
    content.skeleton("ui_animation/newer.json")
        .plays({"in", "out", "fanwei", "kezhi", "pinjie", "xingji", "youhao", "zhuangbei", "zuhe"});
}
