#pragma once

#include "client/Com/Listeners.h"
#include "client/Layer/Commander/ComMainButtom.h"
#include "client/Layer/Commander/ComMainCenter.h"
#include "client/Widget/BaseLayer.h"
#include "client/Widget/Guide/GuideHost.h"
#include "client/Widget/Guide/HintSlot.h"

namespace salient {

/// The commanders: all of them in a strip, and everything about the selected one. The page also leads through the
/// hints on promotion, skills and commander equipment, which its popups move on. They are about the commander in use,
/// so they select him first, and end when the player turns to another.
class CommanderMainPage : public BaseLayer, public GuideHost {
public:
    /// The numbers of `getHelpLayerButton`; the slots follow one another.
    enum HelpButton { kPromotion = 1, kSkills, kSkillsAgain, kFirstSlot };

    CommanderMainPage();

    bool showLocalHelpLayer(Cue cue, Node* target = nullptr) override;
    void hideHelpLayer() override;
    Node* getHelpLayerButton(int number) override;

protected:
    void onEnter() override;
    void onExit() override;
    void onUpdate(float seconds) override;

private:
    void show(const CommanderEntry& selected);
    void endHint();
    void checkHelp();
    bool isCovered() const;

    Ref<ComMainCenter> comMainCenter_;
    Ref<ComMainButtom> comMainButtom_;
    Listeners listeners_;

    HintSlot localHelp_;
    std::optional<float> searchIn_{};  ///< Seconds until the next search for a hint.
};

}  // namespace salient
