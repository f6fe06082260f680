#pragma once

#include "client/Widget/List/ListView1.h"
#include "common/Protocol/Activity.h"

namespace salient {

/// The special events: their list on the left, and on the right the words and the reward of one. It stands in a
/// `CoverLayerManager`, whose caller has it ask the server once it shows.
class ExcitActivity : public Node {
public:
    ExcitActivity();

    void network_request();

private:
    struct Event {
        ActivitySnap snap;
        std::int64_t left = 0;  ///< Seconds until it ends.
        bool isOpen = false;    ///< It has begun.
    };
    /// A row on the right: a text, or the reward.
    struct Paragraph {
        std::string text;
        bool isReward = false;
    };

    void show(const GetAllActivityRequest::Reply& reply);
    void drawRows();
    void fillRow(Cell& row, const Event& event);
    void select(int index);
    void showDetails();
    static float heightOf(const Paragraph& paragraph);
    void fillParagraph(Cell& cell, const Paragraph& paragraph);
    void fillReward(Node& row);
    void claim();

    const Event& selected() const { return events_->array()[selected_]; }

    int selected_ = 0;
    Subscription freshness_;
    Ref<ListView1<Event>> events_;
    Ref<ListView1<Paragraph>> details_;
};

}  // namespace salient
