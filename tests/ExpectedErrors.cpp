#include "tests/ExpectedErrors.h"

#include <gtest/gtest.h>

#include <vector>

#include "engine/base/Log.h"

namespace {

struct Expected {
    std::string part;
    bool hasCome = false;
};
std::vector<Expected> expected;
std::vector<std::string> surprises;

void Listen(LogLevel level, std::string_view text) {
    if (level != LogLevel::Error) return;
    for (Expected& error : expected) {
        if (text.find(error.part) == text.npos) continue;
        error.hasCome = true;
        return;
    }
    surprises.emplace_back(text);
}

}  // namespace

void ExpectedErrors::Expect(std::string part) {
    expected.push_back({std::move(part)});
}

void ExpectedErrors::Begin() {
    expected.clear();
    surprises.clear();
    SetLogListener(Listen);
}

void ExpectedErrors::Check() {
    SetLogListener({});
    for (const std::string& text : surprises)
        ADD_FAILURE() << "unexpected error in the log: " << text;
    for (const Expected& error : expected)
        EXPECT_TRUE(error.hasCome) << "no error came with: " << error.part;
}
