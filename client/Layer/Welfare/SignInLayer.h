#pragma once

#include <vector>

#include "client/Layer/Welfare/SignDays.h"
#include "client/Widget/List/ListView1.h"
#include "client/Widget/Popup/Window.h"

namespace salient {

/// The window of the monthly sign-in. Each day is a target on the range, and signing it leaves a hole.
class SignInLayer : public Window {
public:
    SignInLayer();

private:
    using DayRow = std::vector<SignDay>;

    void show(const SignReply& state);
    void buildRow(Cell& row);
    void fillRow(Cell& row, const DayRow& days);
    void fillSlot(Node& slot, const SignDay& day);
    bool isSignable(const SignDay& day) const;
    void tapped(Node& slot, const SignDay& day);

    SignReply state_;    ///< Without a month until the server has told.
    int curSignID_ = 1;  ///< The day that counts as today's.
    Ref<Node> header_;
    Ref<ListView1<DayRow>> list_;
};

}  // namespace salient
