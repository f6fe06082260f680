// The outline of the tutorial. What each cue says stands in the table `newGuide`, under the same numbers.
#pragma once

namespace salient {

/// The lessons of the main tutorial, in their order. The server remembers which are done.
namespace Lesson {
enum : int {
    FirstStage = 1,
    Deployment,
    FirstVictory,
    FirstTask,
    FirstReward,
    FieldArtillery,
    SecondStage,
    TacticalMap,
    SecondTask,
    SecondReward,
    WearEquipment,
    ImproveEquipment,
    BackToTown,
    Supply,
    Stamina,

    Last = Stamina,
};
}  // namespace Lesson

/// The optional hints that follow the tutorial. They share its step numbers.
namespace WeakGuide {
enum : int {
    Advance = 90,
    StarUp = 91,
    EquipAdvance = 92,
    Recruit = 93,
    Promotion = 94,
    CommanderSkill = 95,
    AutoPlay = 96,
    Robbery = 97,
    Compose = 98,
    CommanderEquip = 99,

    First = Advance,
    Last = CommanderEquip,
};
}  // namespace WeakGuide

/// The number of a sub-step, counted from 1, of a lesson or a weak guide.
constexpr int kCuesPerStep = 100;
constexpr int cueNumber(int step, int subStep = 1) {
    return step * kCuesPerStep + subStep;
}

/// The sub-steps in the order in which the player meets them, each run under the screen that hosts it. A name that
/// ends in `Done` shows nothing: there the host takes its overlay down, or the step ends.
enum class Cue : int {
    // From the town into the first stage: NewMainLayer,
    Welcome = cueNumber(Lesson::FirstStage),
    Alarm,
    Departure,
    FirstFlight,
    // Chapter2,
    ExplainWarMap,
    ExplainCampaigns,
    FirstChapter,
    // and CheckPoint.
    FirstStage,
    ExplainTroopSelection,
    FieldTank,
    FirstFight,
    FirstStageDone,

    // The line-up before the first battle: SimulatedBattle.
    DragUnit = cueNumber(Lesson::Deployment),
    ExplainRows,
    ExplainCounters,
    ExplainBattle,
    StartBattle,
    DeploymentDone,

    // Its result: ResultGuide.
    VictoryContinue = cueNumber(Lesson::FirstVictory),
    VictoryArmy,
    VictoryLuckyCard,
    VictoryReturn,
    VictoryDone,

    // The first task: NewMainScene, which then opens the list, and TaskLesson.
    Commendation = cueNumber(Lesson::FirstTask),
    FirstClaim,
    FirstTaskDone,

    // Its reward: TaskLesson.
    FirstReward = cueNumber(Lesson::FirstReward),
    FirstRewardDone,
    ExplainArtillery,
    FirstCloseTasks,
    FirstTasksDone,

    // The artillery joins the line-up: NewMainScene,
    ArtilleryMenu = cueNumber(Lesson::FieldArtillery),
    ArtilleryTroops,
    // and TroopLayer.
    ArtilleryPlace,
    ArtilleryCard,
    ArtillerySave,
    ArtilleryFielded,
    ArtilleryLeft,
    ArtilleryDone,

    // Into the second stage: NewMainLayer,
    SecondFlight = cueNumber(Lesson::SecondStage),
    // Chapter2,
    SecondChapter,
    // and CheckPoint.
    ScoutsReport,
    AnnounceMap,
    SecondStage,
    SecondFight,
    SecondStageDone,

    // The tactical map: MainMapLayer,
    ExplainMap = cueNumber(Lesson::TacticalMap),
    RecallCounters,
    ChooseTank,
    PreviewAttack,
    ConfirmAttack,
    ChooseArtillery,
    PreviewPickup,
    ConfirmPickup,
    ExplainFuel,
    AnnounceInfantry,
    ChooseInfantry,
    ExplainGoal,
    WalkToGoal,
    // and ResultGuide. The map shows the first of these too, at the goal, if the walk ends short of it.
    MapContinue,
    MapArmy,
    MapLuckyCard,
    MapReturn,
    MapDone,

    // The second task: NewMainScene opens the list for TaskLesson.
    SecondClaim = cueNumber(Lesson::SecondTask),
    SecondTaskDone,

    // Its reward: TaskLesson.
    SecondReward = cueNumber(Lesson::SecondReward),
    SecondCloseTasks,
    SecondTasksDone,

    // Equipment: NewMainScene,
    ExplainEquipment = cueNumber(Lesson::WearEquipment),
    EquipmentMenu,
    EquipmentTroops,
    // and TroopLayer, to the end of `Lesson::BackToTown`.
    EquipmentCard,
    EquipmentPlace,
    EquipmentPutOn,
    EquipmentDone,
    // A player who comes back at this point is sent there by NewMainLayer.
    ExplainImproving = cueNumber(Lesson::ImproveEquipment),
    ImprovingPlace,
    ImprovingTab,
    ImprovingConfirm,
    ImprovingClose,
    ImprovingDone,
    AnnounceReturn = cueNumber(Lesson::BackToTown),
    ReturnToTown,
    ReturnDone,

    // The supply station: NewMainLayer, and DepotLayer for the rest.
    SupplyStation = cueNumber(Lesson::Supply),
    OpenPool,
    DrawCard,
    MeetTroop,
    LeaveReveal,
    SupplyDone,

    // Stamina: NewMainScene.
    ExplainStamina = cueNumber(Lesson::Stamina),
    AddStamina,
    ConfirmStamina,
    Farewell,
    TutorialDone,

    // NewMainScene leads to the screen of a weak guide, which goes on with it. TroopLayer shows the rest of the first
    // three.
    AdvanceMenu = cueNumber(WeakGuide::Advance),
    AdvanceTroops,
    AdvanceCard,
    AdvanceButton,
    AdvanceConfirm,
    StarUpMenu = cueNumber(WeakGuide::StarUp),
    StarUpTroops,
    StarUpCard,
    StarUpButton,
    StarUpConfirm,
    EquipAdvanceMenu = cueNumber(WeakGuide::EquipAdvance),
    EquipAdvanceTroops,
    EquipAdvanceCard,
    EquipAdvancePlace,
    EquipAdvanceTab,
    EquipAdvanceConfirm,
    PromotionMenu = cueNumber(WeakGuide::Promotion),
    PromotionCommander,
    CommanderSkillMenu = cueNumber(WeakGuide::CommanderSkill),
    CommanderSkillCommander,
    ExplainCommanderEquip = cueNumber(WeakGuide::CommanderEquip),
    CommanderEquipMenu,
    CommanderEquipCommander,  ///< CommanderMainPage shows it too, at the empty slot.

    // The commanders: CommanderMainPage, whose popups bring their own controls.
    PromotionButton = cueNumber(WeakGuide::Promotion, 3),
    PromoteCommander,
    CommanderSkillButton = cueNumber(WeakGuide::CommanderSkill, 3),
    ChooseCommanderSkill,
    AddSkillPoint,
    ConfirmSkillPoint,
    WearCommanderEquip = cueNumber(WeakGuide::CommanderEquip, 4),

    // Auto-play: MainMapLayer.
    ExplainAutoPlay = cueNumber(WeakGuide::AutoPlay),
    AutoPlayButton,

    // Robbery: NewMainLayer, RobResourceScene,
    ExplainRobbery = cueNumber(WeakGuide::Robbery),
    RobberyBuilding,  ///< RobResourceScene shows it too, at the tab.
    RobberyFragment,
    RobberyOpponent,
    // and ResultGuide.
    RobberyLuckyCard,
    RobberyReturn,

    // A piece of commander equipment: RobResourceScene.
    ComposeTab = cueNumber(WeakGuide::Compose),
    ComposeButton,
};

/// The pages on which a lesson can be taken up.
enum class GuidePage {
    Hub,  ///< any that has the hub's bars
    Town,
    Chapters,
    StageMap,
    SupplyStation,
};

/// Players stray. Whoever enters a page in the middle of a lesson is met there, between these two cues: by the first
/// that he has not seen or, if he has been further, by the last, which needs nothing but the page.
struct Meeting {
    GuidePage page;
    Cue first;
    Cue last;
};
constexpr Meeting kMeetings[] = {
    {GuidePage::Town, Cue::Welcome, Cue::FirstFlight},
    {GuidePage::Chapters, Cue::ExplainWarMap, Cue::FirstChapter},
    {GuidePage::StageMap, Cue::FirstStage, Cue::FirstStage},
    {GuidePage::Hub, Cue::Commendation, Cue::Commendation},
    {GuidePage::Hub, Cue::ArtilleryMenu, Cue::ArtilleryMenu},
    {GuidePage::Town, Cue::SecondFlight, Cue::SecondFlight},
    {GuidePage::Chapters, Cue::SecondChapter, Cue::SecondChapter},
    {GuidePage::StageMap, Cue::ScoutsReport, Cue::SecondStage},
    {GuidePage::Hub, Cue::SecondClaim, Cue::SecondClaim},
    {GuidePage::Hub, Cue::ExplainEquipment, Cue::EquipmentMenu},
    {GuidePage::Town, Cue::ExplainImproving, Cue::ExplainImproving},
    {GuidePage::Town, Cue::SupplyStation, Cue::SupplyStation},
    {GuidePage::SupplyStation, Cue::OpenPool, Cue::OpenPool},
    {GuidePage::Hub, Cue::ExplainStamina, Cue::AddStamina},
};

constexpr Cue cueAt(int step, int subStep) {
    return Cue{cueNumber(step, subStep)};
}
constexpr int stepOf(Cue cue) {
    return static_cast<int>(cue) / kCuesPerStep;
}
constexpr int subStepOf(Cue cue) {
    return static_cast<int>(cue) % kCuesPerStep;
}
constexpr Cue cueAfter(Cue cue) {
    return cueAt(stepOf(cue), subStepOf(cue) + 1);
}
constexpr bool isWeakGuide(int step) {
    return step >= WeakGuide::First;
}

}  // namespace salient
