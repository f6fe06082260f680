#pragma once

#include <functional>

#include "client/Com/Engine.h"

namespace engine {
class Label;
}
namespace engine::ui {
class Button;
class Image;
class LoadingBar;
}  // namespace engine::ui

namespace salient {

class CommanderAvatar;

/// What the controls of the map's top bar do.
struct MapTopActions {
    std::function<void(bool open)> callBox;
    std::function<void()> callStop;
    std::function<void()> callNewAuto;
    std::function<void()> callReturn;
    std::function<void()> callNext;
    /// Every release of the auto-play control, allowed or not.
    std::function<void()> autoPressed;
};

/// The bar along the top of the tactical map: the commander, the fuel, the way gone and the controls. The controls
/// rest while the tutorial has locked the map, and once the run is over or a battle is about to begin.
class MapTopUi : public Layer {
public:
    enum class Mood { Happy, Shock, Die };

    MapTopUi(int curOil, int maxOil, MapTopActions actions);

    void updateOil(int curOil);
    /// Shows what a previewed move costs, and how full it leaves the bar.
    void updateOilFor(float percent, int cost);
    void resetOilFor();
    /// Tells of fuel gained.
    void GetOilTips(int amount);

    /// How far the army has come, from 0 to 100.
    void updateBattleBar(float percent);
    /// On a map without an end to reach, what wins it stands in the place of the progress.
    void showGoal(const std::string& words);
    /// The commander shows it once, and then idles again.
    void showMood(Mood mood);

    Node* aotuImg() const;
    void setAotuImg(bool isOn);
    /// The stop control takes taps, or looks pressed.
    void setStopButton(bool isActive);
    /// During auto-play the control is never hidden.
    void visiStopButton(bool show);

protected:
    void onEnter() override;

private:
    enum class FuelAlarm { Off, Slow, Fast };

    void addPortrait();
    void addStopControl();
    void bindControls();
    void bindControl(ui::Button* button, std::function<void()> action);
    void showFuel(int curOil);
    void setAlarm(FuelAlarm alarm);
    void updateAotuItemNum();
    void showSpeed();

    MapTopActions actions_;
    int maxOil_;
    FuelAlarm alarm_ = FuelAlarm::Off;

    Node* root_;
    ui::LoadingBar* fuelBar_;
    ui::LoadingBar* forecastBar_;
    engine::Label* forecastText_;
    ui::LoadingBar* progressBar_;
    Node* progressFlag_;
    engine::Label* progressText_;
    float progressStart_;
    CommanderAvatar* portrait_ = nullptr;
    ui::Button* stopActive_ = nullptr;
    Node* stopPressed_ = nullptr;
};

}  // namespace salient
