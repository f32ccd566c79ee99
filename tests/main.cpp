#include <gtest/gtest.h>

#include <cstdlib>
#include <string>

#include "engine/base/Registration.h"
#include "tests/ExpectedErrors.h"

/// Makes a test fail when the log has an error that the test didn't expect.
class LogWatcher final : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { ExpectedErrors::Begin(); }
    void OnTestEnd(const testing::TestInfo&) override { ExpectedErrors::Check(); }
};

int main(int argc, char** argv) {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    setenv("ALSOFT_DRIVERS", "null", 0);
    testing::InitGoogleTest(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new LogWatcher);
    RegisterTypes();
    return RUN_ALL_TESTS();
}
