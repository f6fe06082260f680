#pragma once

#include "client/Layer/Commander/CommanderEquipDetail.h"
#include "client/Layer/Commander/CommanderEquipLvUp.h"
#include "client/Widget/Overlay.h"

namespace salient {

/// The window of one piece of commander equipment. It only shows the piece unless a commander wears it: then it also
/// levels it up, changes it and takes it off.
class CommanderEquipLayer : public Veil {
public:
    struct Piece {
        int equipTempID = 0;
        int level = 1;
        int equipExp = 0;
        std::optional<int> leaderTempID{};  ///< The wearer's template.
    };

    /// Opens it on the running scene.
    static void open(const Piece& piece);

    explicit CommanderEquipLayer(const Piece& piece);

private:
    void addPanel(Node* panel, Vec2 place);
    /// Shrinks the panels away, calls `after` and goes.
    void close(std::function<void()> after = nullptr);
    void refresh();
    void change();
    void takeOff();

    Piece piece_;
    int bodyPart_;
    Ref<CommanderEquipDetail> equipDetail_;
    Ref<CommanderEquipLvUp> equipLvUp_;
};

}  // namespace salient
