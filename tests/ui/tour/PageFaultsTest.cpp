#include "tests/ui/tour/PageFaults.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/draw/Camera.h"
#include "engine/system/Languages.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "tests/ExpectedErrors.h"
#include "tests/TestGame.h"
#include "ui/pages/UIManager.h"

namespace {

/// An empty page of 1080 x 2340.
class PageFaults : public testing::Test {
protected:
    PageFaults() {
        game.Create("camera").Add<Camera>();
        page = &UIManager::Instance().GetTargetWindowRoot(UIWindowType::Popup);
        game.RunFrames(1);
    }

    template <class Part>
    static Part& Put(Object& parent, const std::string& name, Vec2 position, Vec2 size) {
        Object& object = parent.AddChild(name);
        object.Add<RectTransform>().SetSize(size);
        object.Rect()->SetAnchoredPosition(position);
        if (std::is_same_v<Part, Button>) object.Add<TouchArea>();
        return object.Add<Part>();
    }

    void ExpectOnly(const std::vector<std::string>& beginnings) const {
        std::vector<testing::Matcher<std::string>> faults;
        for (const std::string& beginning : beginnings)
            faults.push_back(testing::HasSubstr("/" + beginning));
        EXPECT_THAT(FindPageFaults(*page), testing::UnorderedElementsAreArray(faults));
    }

    TestGame game;
    Object* page = nullptr;
};

TEST_F(PageFaults, AreFoundInTexts) {
    const auto put = [this](const std::string& name, const std::string& words, float y = 0.0f) -> TextStyle& {
        Text& text = Put<Text>(*page, name, {0.0f, y}, {200.0f, 50.0f});
        text.SetText(words);
        return text.style;
    };
    put("fitting", "Pegs");
    put("shrunk", "Pegs, Portals").smallestSize = 23.0f;
    put("wide", "Pegs and Portals");
    put("high", "Pegs and Portals").wraps = true;
    put("unfilled", "{0} s");
    put("away", "Pegs", 1160.0f);
    put("tiny", "Pegs").size = 20.0f;
    put("row", "Pegs").smallestSize = 24.0f;
    put("row", "Pegs and more").smallestSize = 24.0f;
    ExpectOnly({"wide: ", "high: ", "unfilled: ", "away: ", "tiny: ", "row: "});

    ExpectedErrors::Expect("No_Such_Term");
    Put<Text>(*page, "unknown", {}, {}).SetTerm("No_Such_Term");
}

TEST_F(PageFaults, AreFoundInButtonsThatNoScrollingBringsNear) {
    constexpr Vec2 size{100.0f, 100.0f};
    Put<Button>(*page, "free", {-400.0f, 0.0f}, size);
    Put<Button>(*page, "away", {-400.0f, 1160.0f}, size);
    Put<Button>(*page, "covered", {400.0f, 0.0f}, size);
    Put<TouchArea>(*page, "cover", {400.0f, 0.0f}, size);
    auto& list = Put<ScrollView>(*page, "list", {}, {300.0f, 600.0f});
    list.GetObject().Add<Mask>();
    Object& content = Put<TouchArea>(list.GetObject(), "content", {}, {300.0f, 4000.0f}).GetObject();
    list.content = content.Rect();
    Put<Button>(content, "last", {0.0f, -1950.0f}, size);
    Put<Button>(content, "beyond", {0.0f, -2100.0f}, size);
    ExpectOnly({"away: lies off", "covered: can't be reached", "beyond: takes no touch"});

    Put<TouchArea>(*page, "dark", {}, page->Rect()->Size());
    Put<Button>(*page, "close", {600.0f, 0.0f}, size);
    ExpectOnly({"close: lies off"});
}

}  // namespace
