#pragma once

#include <functional>
#include <string>

#include "client/Com/Listeners.h"
#include "client/Com/Routes/Bars.h"
#include "client/Widget/List/ListView1.h"

namespace salient {

/// The menu in the top right corner: a button that drops a list of the main features over a dimmed screen.
class FunctionBar : public Layer {
public:
    /// Its tag on the scene.
    static constexpr int kTag = 2006;

    struct Entry;

    explicit FunctionBar(const FunctionBarOptions& options = {});

    // The tutorial's targets.
    Node* btn_function() const { return btn_function_.get(); }
    /// The cell of the list's entry at that place, from 1; null unless the list is down and shows it.
    Node* helpListItem(int place) const;

protected:
    void onEnter() override;
    void onExit() override { listeners_.clear(); }

private:
    enum class State { Closed, Moving, Open };

    void buildList(std::vector<const Entry*> entries);
    void updateRead();
    void toggle();
    void createListAction();
    void removeListAction(std::function<void()> closed = nullptr);
    void slideList(float y, Ease ease, std::function<void()> done);
    void advanceGuides();
    void choose(const Entry& entry);
    void goHome();
    void openTasks();

    State state_ = State::Closed;
    float distance_ = 0;  ///< How much shorter than a full one the list is.
    Ref<ui::Button> btn_function_;
    Ref<Node> list_bg_;
    Ref<ListView1<const Entry*>> listView_;
    Listeners listeners_;
};

}  // namespace salient
