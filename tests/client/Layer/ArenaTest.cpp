#include <gtest/gtest.h>

#include "client/Layer/Arena/PlayVideoLayer.h"

namespace salient {
namespace {

TEST(PlayVideoLayer, SaysHowLongAgoAFightWas) {
    constexpr std::int64_t kMinute = 60'000;
    constexpr std::int64_t kHour = 60 * kMinute;
    const struct {
        std::int64_t age;
        const char* text;
    } cases[] = {{-kMinute, "0分钟前"},     {59 * kMinute, "59分钟前"},
                 {90 * kMinute, "1小时前"}, {24 * kHour - kMinute, "23小时前"},
                 {25 * kHour, "1天前"},     {71 * kHour, "1天前"},
                 {72 * kHour, "3天前"},     {240 * kHour, "3天前"}};
    for (const auto& [age, text] : cases) EXPECT_EQ(PlayVideoLayer::ageText(age), text);
}

}  // namespace
}  // namespace salient
