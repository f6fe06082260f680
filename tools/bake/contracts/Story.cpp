/*
 * Checks the guide's steps and the story's dialogues: their kinds, words, speakers, pictures and
 * animations.
 */
#include "tools/bake/Contract.h"

CONTRACT(Guide) {
    content.never("SELECT stepNumber || '/' || stepNumberTwo FROM newGuide WHERE isTalk IS NULL OR headType IS NULL",
                  "has an unknown kind or speaker");
    // Both sides are 0 or 1, so <> reports where they disagree: a step with isTalk 1 and no words,
    // or one with isTalk 2 and words.
    content.never(
        "SELECT stepNumber || '/' || stepNumberTwo FROM newGuide WHERE isTalk IN (1, 3, 5, 6) <> (talkWords <> '')",
        "has a bubble without words, or words without a bubble");
    content.column("newGuide.img").except("").as("not_package/xingshouyingdao/{}").areImages();
    content.skeleton("ui_animation/tishi.json").plays({"animation"});
}

CONTRACT(Story) {
    // "0" is passed over here, and any other value must be a TalkId.
    content.column("npcTalk.talkAbout").except("0").areIn("Duihualiu.TalkId");
    content.column("Duihua.Head").except("0").as("generalico_b/{}.png").areImages();
    content.never("SELECT ID FROM Duihua WHERE Position <> 0 AND Head = 0", "has no speaker");
    content.never(
        "SELECT ID FROM Duihua WHERE action NOT IN ('', 'speak', 'happy', 'angry', 'depress', 'die', 'shock', 'point')",
        "names an animation that the figures lack");
}
