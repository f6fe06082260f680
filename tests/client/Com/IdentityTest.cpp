/*
 * Checks which bytes encodeURI escapes, with a space becoming a plus sign.
 */
#include "client/Com/Identity.h"

#include <gtest/gtest.h>

namespace salient {
namespace {

TEST(IdentityTest, EncodesEveryByteButLettersDigitsDotsAndHyphens) {
    EXPECT_EQ(encodeURI("aZ09.- &/+_é"), "aZ09.-+%26%2F%2B%5F%C3%A9");
}

}  // namespace
}  // namespace salient
