#pragma once

#include "client/Global/TaskRow.h"
#include "client/Layer/Task/TaskLesson.h"
#include "client/Widget/Guide/GuideHost.h"
#include "client/Widget/List/ListView1.h"
#include "client/Widget/Overlay.h"

namespace salient {

/// The list of the player's tasks, a panel of a popup host. A row's button claims a finished task's reward, or leads to
/// where an open one is done.
class NewTaskLayer : public Node, public GuideHost {
public:
    /// `taskSnaps`, if given, become the player's task list.
    explicit NewTaskLayer(const std::optional<std::vector<TaskSnap>>& taskSnaps);

    /// Finished tasks first, then the open ones of the main line, the daily ones and the side tasks; no others.
    static std::vector<TaskRow> getDataByTaskList(std::vector<TaskRow> rows);

    /// Shrinks a node away, and then calls the close callback. The list itself closes through its host.
    void clickCloseBtn(Node& shrinking);
    void setOnCloseTap(Owner owner, std::function<void()> callback) {
        onClose_ = {std::move(owner), std::move(callback)};
    }

    void showHelpLayer(Node* parent = nullptr, Node* target = nullptr) override;
    void resumeLesson() override { lesson_.resume(); }
    Node* getHelpLayerButton(int number) override;

protected:
    void onEnter() override;
    void onExit() override;

private:
    void show(std::vector<TaskRow> rows);
    void refresh();
    void updateData(Cell& cell, const TaskRow& task);
    void go(const TaskRow& task);
    void claim(const TaskRow& task);
    void showReward(const TaskRow& task);
    void addHelpCoverLayer();

    Ref<Node> root_;
    Ref<ListView1<TaskRow>> taskView_;
    TaskLesson lesson_{*this};
    OwnedCallback onClose_;
};

}  // namespace salient
