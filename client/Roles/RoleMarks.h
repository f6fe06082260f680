#pragma once

#include <optional>

#include "client/Com/Engine.h"
#include "engine/Skeleton/Skeleton.h"

namespace salient {

/// The looks of a unit's selection circle, by the number of their animation.
enum class SelectCircle { Selected = 1, Acting = 3, Target = 4 };

/// The marks that a host puts on a unit. Each is a child of the unit, made when it is first needed.
class RoleMarks {
public:
    static constexpr int kLampstandTag = 9701;
    static constexpr int kForesightTag = 9702;
    static constexpr int kDamageRateTag = 9703;
    static constexpr int kSelectCircleTag = 9704;

    explicit RoleMarks(Node& unit) : unit_(unit) {}

    void showLampstand(int jieDuan, Vec2 position);
    void hideLampstand() { hide(lampstand_); }

    void showForesight(std::optional<double> rate);
    void hideForesight();
    bool isForesightVisible() const { return foresight_ && foresight_->isVisible(); }
    void showDamageRate(double rate);
    void hideDamageRate() { hide(damageRate_); }

    void showSelectCircle(std::optional<SelectCircle> kind);
    void hideSelectCircle() { hide(selectCircle_); }

    void showConvergeMark(bool isTank);
    void fadeConvergeMark();
    void showConvergeSelectedMark(bool isTank);
    void showConvergeLock();
    void removeConvergeLock() { remove(convergeLock_); }

    void showEscapeMark();
    void removeEscapeMark() { remove(escapeMark_); }
    void showJiQi();
    /// Plays the effect of that id, which has an animation of the same name, beside the unit.
    void showImpact(std::string_view id);

private:
    using Mark = Ref<engine::Skeleton>;

    static void hide(const Ref<Node>& mark);
    static void remove(const Mark& mark);
    engine::Skeleton* place(std::unique_ptr<engine::Skeleton> mark, Vec2 position, int z, int tag = Node::kNoTag);
    engine::Skeleton& freshConvergeMark(bool isTank);

    Node& unit_;
    Mark lampstand_;
    Mark foresight_;
    Ref<Node> damageRate_;
    Mark selectCircle_;
    Mark convergeMark_;
    bool isShowConvergeMark_ = false;
    Mark convergeLock_;
    Mark escapeMark_;
    Mark jiqi_;
};

}  // namespace salient
