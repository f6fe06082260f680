#pragma once

#include "engine/UI/ScrollView.h"

namespace engine::ui {

/// A scroll view that lines up ready-made items from the top, or from the left. For long lists see `TableView`.
class ListView : public ScrollView {
public:
    using ScrollView::ScrollView;

    /// Appends an item, which takes as much room as its bounds.
    template <class T>
    T* addItem(std::unique_ptr<T> item) {
        T* added = content()->add(std::move(item));
        arrange();
        return added;
    }
    std::vector<Node*> items() const { return content()->children(); }
    void removeAllItems();

    /// The room between two items.
    void setGap(float points);
    /// Lines the items up anew; call it after resizing or removing one.
    void arrange();

protected:
    void onResize() override;

private:
    float gap_ = 0;
};

}  // namespace engine::ui
