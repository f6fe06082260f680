/*
 * Requires the skeletons of the result screens to have the animations for each outcome and to
 * raise "show" the stated number of times.
 */
#include "tools/bake/Contract.h"

CONTRACT(Results) {
    // Each result comes as a pair, so "2stars" needs "loop_2stars" beside it.
    content.skeleton("ui_animation/shenglijiesuan.json")
        .plays({"0star", "1star", "2stars", "3stars", "jieshu"})
        .plays({"loop_0star", "loop_1star", "loop_2stars", "loop_3stars", "loop_jieshu"});
    content.skeleton("ui_animation/shibaijiesuan.json").plays({"0star", "loop_0star"});
    content.skeleton("ui_animation/levelup.json").raises("levelup", "show", 1);
    content.skeleton("ui_animation/card_selection.json")
        .raises("change_special", "show", 1)
        .raises("change_normal", "show", 1);
    content.skeleton("ui_animation/jingjichangjiesuan.json").raises("appear", "show", 1);
    content.skeleton("ui_animation/zaoyuzhan.json").raises("animation", "show", 2);
}
