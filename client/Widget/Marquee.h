#pragma once

#include <deque>

#include "client/Widget/Factories.h"
#include "engine/Render/ClippingNode.h"
#include "engine/Render/ColorLayer.h"

namespace salient {

/// One piece of an announcement.
struct MarqueeSegment {
    enum class Type { Value, Text };  ///< drawn green and white

    Type type = Type::Text;
    std::string val;
    bool operator==(const MarqueeSegment&) const = default;
};

using MarqueeItem = std::vector<MarqueeSegment>;

struct MarqueeOptions {
    std::deque<MarqueeItem> array;  ///< the items that wait
    float speed = 160;              ///< points a second
    float interval = 0.2f;          ///< seconds between one item's having entered and the next one's start
    std::optional<Size> size;       ///< by default the visible width by 30
    Color color = COLOR_BLACK;      ///< of the band
    float textSize = 25;
    std::string textFont = LABEL_DEFAULT_FONT;
    int opacity = 150;  ///< of the band, which shows only while something scrolls
};

/// A strip, placed by its lower left corner, through which announcements scroll from right to left, one after another.
class Marquee : public engine::ClippingNode {
public:
    explicit Marquee(MarqueeOptions options = {});

    /// The item for a template that marks the places of the values with "&&".
    static MarqueeItem compose(std::string_view text, const std::vector<std::string>& values);
    void comboInsertNew(std::string_view text, const std::vector<std::string>& values = {});
    void insert(MarqueeItem item) { options_.array.push_back(std::move(item)); }

    /// Nothing starts to scroll before `run`, or after `stop`. Leaving the stage stops it for good.
    void run();
    void stop() { ticker_.cancel(); }

    // These hold for the items that start afterwards.
    void setSpeed(float speed = MarqueeOptions{}.speed) { options_.speed = speed; }
    /// Only until the next item has left.
    void setInterval(float seconds = MarqueeOptions{}.interval) { options_.interval = seconds; }
    void setTextSize(float size = MarqueeOptions{}.textSize) { options_.textSize = size; }
    void setTextFont(std::string font) { options_.textFont = std::move(font); }
    void setBackgroundColor(Color color = COLOR_BLACK) { background_->setColor(color); }

protected:
    void onExit() override { stop(); }
    void onResize() override { background_->setSize(size()); }

private:
    void tick();
    std::unique_ptr<Node> line(const MarqueeItem& item) const;
    void itemLeft();

    MarqueeOptions options_;
    Ref<engine::ColorLayer> background_;
    Subscription ticker_;
    float secondsUntilNext_ = 0;
    int scrolling_ = 0;
};

}  // namespace salient
