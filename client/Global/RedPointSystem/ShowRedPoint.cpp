/*
 * Starts the modules that work out marks, and draws badges on nodes for callers that have decided
 * whether to show one. The three kinds of badge share one routine and differ in tag and picture,
 * so a node can carry one of each at once.
 */
#include "client/Global/RedPointSystem/ShowRedPoint.h"

#include "client/Global/RedPointSystem/CommanderRed.h"
#include "client/Global/RedPointSystem/MailRed.h"
#include "client/Global/RedPointSystem/TaskRed.h"
#include "client/Global/RedPointSystem/TroopRead.h"
#include "engine/Render/Sprite.h"
#include "engine/Skeleton/Skeleton.h"

namespace salient::ShowRedPoint {
namespace {

std::unique_ptr<Node> exclamationMark(std::string_view file) {
    auto mark = std::make_unique<engine::Skeleton>(file);
    mark->setAnimation("gantan", true);
    return mark;
}

/// A badge's tag is also its z, which lifts it above the node's other children.
void showBadge(Node* node, bool show, Vec2 position, int tag, auto makeBadge) {
    // The tag finds the badge of an earlier call, so repeated calls toggle one child and do not
    // pile up new ones.
    if (Node* badge = node->tryChild(tag)) {
        badge->setVisible(show);
    } else if (show) {
        // Built only at the first showing; a node that is never marked gets no extra child.
        node->add(makeBadge(), tag, tag)->setPosition(position);
    }
}

}  // namespace

void init() {
    TroopRead::init();
    CommanderRed::init();
    MailRed::updateNewMail();
    TaskRed::updateTask();
}

void LogicRed(Node* node, bool show, Vec2 position) {
    showBadge(node, show, position, kRedTag, [] { return std::make_unique<engine::Sprite>("icon/hongdian.png"); });
}

void LogicYellow(Node* node, bool show, Vec2 position) {
    showBadge(node, show, position, kYellowTag, [] { return exclamationMark("res/ui_animation/gantan.json"); });
}

void LogicTask(Node* node, bool show, Vec2 position) {
    showBadge(node, show, position, kTaskTag, [] { return exclamationMark("res/ui_animation/gantanhao.json"); });
}

}  // namespace salient::ShowRedPoint
