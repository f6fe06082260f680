/*
 * Checks what a battle shows and waits for: its backgrounds, its talks, and the animations and
 * events of its skeletons.
 */
#include "tools/bake/Contract.h"

CONTRACT(Battle) {
    for (const char* column : {"GuanKaBOSS.playerScene", "GuanKaBOSS.MonsterScene"}) {
        // Each scene is made of three strips: city needs fight_bg/city_01.png, city_02.png and
        // city_03.png.
        for (const char* strip : {"fight_bg/{}_01.png", "fight_bg/{}_02.png", "fight_bg/{}_03.png"}) {
            content.column(column).as(strip).areImages();
        }
    }
    for (const char* column : {"KaiChangTalk.talkAbout", "Talk.BossTalk", "Talk.BossTalk2", "Talk.BossTalk3"}) {
        // A 0 stands for no talk and is left out before the lookup.
        content.column(column).except("0").areIn("Duihualiu.TalkId");
    }
    // The opening battle's forced tap needs a lit slot after four attacks of 5 points each.
    content.never("SELECT tempID FROM ZhiHuiGuanSkillTemp WHERE tempID = 20025 AND usePointsCount > 20",
                  "cannot be paid for in the opening battle");

    // Here raises takes an animation, one of its events and a number for that event, while plays
    // takes animations alone.
    content.skeleton("ui_animation/vs.json").raises("animations", "show", 1).raises("animations", "hide", 1);
    content.skeleton("ui_animation/zuheji01.json").raises("zuheji01", "show", 1);
    content.skeleton("ui_animation/zuheji02.json").raises("zuheji02", "next", 1);
    content.skeleton("efx/hongzha.json").raises("animation", "die", 1);
    content.skeleton("ui_animation/general_skill.json").plays({"animations"});
    content.skeleton("ui_animation/star_hollow.json").plays({"0", "1", "2", "lit1", "lit2"});
    content.skeleton("ui_animation/bosszhan.json").plays({"appear"});
}
