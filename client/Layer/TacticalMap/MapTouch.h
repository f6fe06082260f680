#pragma once

#include "client/Com/Engine.h"
#include "common/Rules/Grid.h"

namespace engine {
class Skeleton;
}

namespace salient {

class ExpandNpcLayer;
class MinMapUIPanel;

/// The player's finger on the board. A tap previews a move and a second on the same tile makes it; a tap during a move
/// asks it to stop; a long press tells what lies there; a slanting drag frees the camera until the next tap.
class MapTouch {
public:
    explicit MapTouch(MinMapUIPanel& map);

    bool isObserving() const { return touchMove_; }
    void unLongPress() { longPressHand_.cancel(); }
    /// Closes the information panel.
    void hideInfo();

private:
    bool began(const Touch& touch);
    void moved(const Touch& touch);
    void ended(const Touch& touch);
    void tapped(Tile tile);
    void longPress(Vec2 point);
    void setObserving(bool observing);
    void playxuanzhongEff(Tile tile);

    MinMapUIPanel& map_;
    engine::Skeleton* xuanzhongEff_;
    ExpandNpcLayer* infoPanel_;
    Subscription longPressHand_;
    Vec2 grip_;                  ///< From the camera's position to the finger.
    bool touchMove_ = false;     ///< The player is looking the board over.
    bool endTouchMove_ = false;  ///< This touch ends that.
    bool openNpcPanel_ = false;  ///< This touch has opened the information panel.
};

}  // namespace salient
