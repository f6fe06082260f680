#pragma once

#include "client/Global/Tutorial.h"
#include "client/Layer/Commander/CommanderSkillController.h"
#include "client/Widget/BaseLayer.h"
#include "client/Widget/List/ListView1.h"

namespace salient {

/// The skills of a commander, owned or not: what they do, what the line-up must hold for them, and the points to spend.
class CommanderSkillMain : public BaseLayer {
public:
    /// Above the bars of the commander page, on which it lies.
    static constexpr int kZ = 1002;

    explicit CommanderSkillMain(int leaderTempID);

protected:
    void onEnter() override;

private:
    const SkillView& nomSkillData() const { return controller_.skillData().at(touchIndext_); }
    void buildList();
    void buildCondition();
    void fillSkill(Cell& cell, const SkillView& skill);

    void select(int index);
    void refresh();
    void showSkill();
    void showLevel(const Row& row);
    void showCondition();
    void showTroops(const std::vector<int>& troops);
    void toggleNext();
    void flashPip(int level);

    void askForPoint(int index);
    void addPoint();
    void settle();
    void askForReset();
    void resetPoints();
    /// Moves the page's hint on to a control of the second skill, or to the one given.
    void showHint(Cue cue, std::string_view part, Node* target = nullptr);

    int leaderTempID_;
    CommanderSkillController controller_;
    int touchIndext_ = 0;
    const Row* shownRow_ = nullptr;  ///< The skill, at its level, that the text is about.
    bool isInNext_ = false;          ///< The next level is on show.
    bool isAdding_ = false;          ///< From the confirmation of a point until it has shone.
    Ref<Node> layout_;
    Ref<Node> bottom_;
    ListView1<SkillView>* skills_ = nullptr;
    ListView1<int>* troops_ = nullptr;
};

}  // namespace salient
