#pragma once

#include "client/Com/Engine.h"
#include "common/Data/PropertyAddition.h"
#include "engine/UI/ScrollView.h"

namespace salient {

struct CardData;

/// The scrolling sheet of a troop's detail, written from the top down.
///
///     sheet->heading("基本属性");
///     sheet->attribute("血量", 1200, 80);
class TroopSheet : public ui::ScrollView {
public:
    /// `folder` of the layouts has its row of an attribute.
    explicit TroopSheet(Size size, std::string_view folder = "ncsui");

    void heading(std::string text);
    /// A name and its value, followed by "+" and the bonus unless that is 0.
    void attribute(std::string name, double value, double bonus = 0);
    /// The attributes from hitting to the use of oil, under their headings, as the card's level and equipment give
    /// them.
    void fieldAttributes(const CardData& card);
    /// Puts a node in the middle of a strip of that height.
    void place(std::unique_ptr<Node> node, float height);
    /// Replaces it all by nothing.
    void clear();

private:
    void grow(float height);

    std::string row_;
    Ref<Node> column_;  ///< Hangs from the top of the content.
    float used_ = 0;
};

}  // namespace salient
