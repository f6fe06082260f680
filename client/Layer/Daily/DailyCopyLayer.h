#pragma once

#include "client/Com/Routes/Daily.h"
#include "client/Layer/Daily/WuXianLogic.h"

namespace salient {

class DailyCopies;

/// The hub of the daily activities: the tabs of the endless challenge and the battlefield, and the pages of the daily
/// copies, which have none.
class DailyCopyLayer : public Layer {
public:
    explicit DailyCopyLayer(Routes::DailyPage mode);

protected:
    void onEnter() override;

private:
    void createCopyList();
    void wirePanel();
    void selectTab();

    void getTime();
    void updateAll();
    void updateEndless();
    void updateBattlefield();
    void showPass(const WuXianLogic::PassState& pass);

    void enter();
    void showRanking();
    void resetAttempts();
    void showHelp() const;

    Node* root_;
    Node* panel_;
    DailyCopies* copies_;
    Routes::DailyPage mode_;
    Vec2 attemptsPlace_;
    Subscription opened_;
};

}  // namespace salient
