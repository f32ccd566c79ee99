#include <gtest/gtest.h>

#include <cstdlib>
#include <string>

#include "engine/base/Random.h"
#include "engine/base/Registration.h"
#include "tests/ExpectedErrors.h"

/// Throws the same dice in every run, others with --gtest_random_seed=N, and makes a test fail when the log
/// has an error that it did not expect.
class TestRules final : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override {
        GameRandom().Seed(static_cast<std::uint64_t>(GTEST_FLAG_GET(random_seed)));
        ExpectedErrors::Begin();
    }
    void OnTestEnd(const testing::TestInfo&) override { ExpectedErrors::Check(); }
};

int main(int argc, char** argv) {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    setenv("ALSOFT_DRIVERS", "null", 0);
    setenv("no_proxy", "*", 1);  // the tests' servers are on this machine, behind no proxy
    testing::InitGoogleTest(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new TestRules);
    RegisterTypes();
    return RUN_ALL_TESTS();
}
