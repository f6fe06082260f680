/*
 * Checks the content behind mail, gift codes, notices, tasks and achievements: awards must be
 * usable, ids unique where they identify a row, and references between tables must resolve.
 */
#include "tools/bake/contracts/Awards.h"

CONTRACT(Post) {
    bake::expectAwards(content.column("MailTemp.mailItem"));
    bake::expectAwards(content.column("GiftCode.reward"));
    // A code with a small letter or a space is reported.
    content.never("SELECT code FROM GiftCode WHERE code <> upper(code) OR instr(code, ' ')", "can never be matched");
    content.names({"login", "update", "greeting", "title"}).areIn("Notice.place");
}

CONTRACT(Tasks) {
    content.column("TaskTemp.tempID").areUnique();
    content.column("TaskTemp.previous").except("0").areIn("TaskTemp.tempID");
    // The third field is the stage: "1,2,305" refers to 305.
    content.column("TaskTemp.jump").field(',', 2).areIn("GuanKaTemp.tempID");
    bake::expectAwards(content.column("TaskTemp.reward").except("0"));
    // A task of these types whose own reward is "0" is paid by camp, so it needs a row in
    // TaskReward.
    content.select("SELECT tempID FROM TaskTemp WHERE reward = '0' AND Tasktype < 4").areIn("TaskReward.taskTempID");
    for (int camp = 1; camp <= 4; ++camp)
        bake::expectAwards(content.column(fmt::format("TaskReward.campReward{}", camp)));
    // instr gives the position of a bar, or 0 without one, so any second reward counts as a fault.
    content.never("SELECT tempID FROM TaskTemp WHERE conditionOne < 1 OR instr(reward, '|')",
                  "needs a target and exactly one reward");
    content.skeleton("ui_animation/new.json").plays({"new", "finish"});
}

CONTRACT(Achievements) {
    content.column("ChengJiu.tempID").areUnique();
    content.column("ChengJiu.type").areIn("leixing.tempID");
    content.column("ChengJiu.icons").as("achievement/{}.png").areImages();
    // Dropping the first two characters leaves the award itself: "2,1,305,2" becomes "1,305,2".
    bake::expectAwards(content.select("SELECT substr(reward2, 3) FROM ChengJiu WHERE reward2 LIKE '2,%'"));
    content.never("SELECT tempID FROM ChengJiu WHERE conditionOne < 1 OR substr(reward, 1, 2) NOT IN ('2,', '3,')",
                  "needs a target, and coins or diamonds as its first reward");
}
