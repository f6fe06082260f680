#include <gtest/gtest.h>

#include "base/Clock.h"
#include "base/Error.h"
#include "base/Random.h"

namespace {

/// Gives each test the same start, and fails it for any reported error that it did not take with `takeReports`.
class Housekeeper : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override {
        base::Clock::useSystem();
        base::Random::seedAll(1);
    }
    void OnTestEnd(const testing::TestInfo&) override {
        for (const std::string& message : base::takeReports()) ADD_FAILURE() << "reported: " << message;
    }
};

}  // namespace

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new Housekeeper);
    return RUN_ALL_TESTS();
}
