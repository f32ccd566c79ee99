/*
 * Checks the helpers that tie components to the nodes of a page: binding fields by node name, the
 * wording of errors about wrong paths, the reuse of list rows, and calling a component's
 * operations by name with text arguments. Two small components serve as subjects, and their
 * OPERATIONS and FIELDS lists are what the helpers work from. Tests that link fields or call
 * operations register the component type first, so each of them can run alone.
 */
#include <gtest/gtest.h>

#include "engine/base/Operations.h"
#include "engine/base/Registration.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "tests/TestGame.h"
#include "tests/TestScene.h"
#include "ui/pages/NodePath.h"
#include "ui/pages/Rows.h"

namespace {

// Offers one operation that answers a node and one that answers nothing. The field `last` is
// listed too, which lets a test link it by name and also ask for it like an operation; `count` is
// not listed and only records what Add did.
class CountingPanel final : public Component {
public:
    Object* ChildAt(int index, std::string_view name) { return &GetObject().Child(index).GetChild(name); }
    void Add(int amount) { count += amount; }
    OPERATIONS(CountingPanel, ChildAt, Add);

    Ref<Object> last;
    int count = 0;

    FIELDS(CountingPanel, last);
};

// Turns an exception into its message so that a test can compare the wording. An empty result
// means that the call threw nothing.
std::string ComplaintOf(const std::function<void()>& call) {
    try {
        call();
    } catch (const std::exception& problem) {
        return problem.what();
    }
    return {};
}

// Covers three cases at once: a prefixed field with a matching node, a prefixed field without one,
// and a field without the prefix whose name does match a node.
struct PrefixedPanel final : Component {
    Ref<Object> ui_title, ui_missing, title;

    FIELDS(PrefixedPanel, ui_title, ui_missing, title);
};

}  // namespace

TEST(NodePath, BindsPrefixedFieldsByTheRestOfTheirNames) {
    TestGame game;
    Register::COMPONENT<PrefixedPanel>("PrefixedPanel");
    auto& panel = game.Create("panel").Add<PrefixedPanel>();
    Object& title = panel.GetObject().AddChild("top").AddChild("title");
    // The node is inactive and two levels down, and it must be found all the same.
    title.SetActive(false);
    NodePath::AutoLinkUI(panel);
    EXPECT_EQ(panel.ui_title.Get(), &title);
    // No node is called "missing", and `title` lacks the ui_ prefix, so both stay empty although a
    // node "title" exists.
    EXPECT_FALSE(panel.ui_missing || panel.title);
}

TEST(PageHelpers, AWrongPathIsNamed) {
    TestScene scene;
    Object& row = scene.Create("page").AddChild("row");
    row.AddChild("price");
    // A missing child is reported with the path of the node that was searched, whereas a missing
    // component is reported with the full path of the node that lacks it.
    EXPECT_EQ(ComplaintOf([&] { row.GetChild("prise"); }), "no node \"prise\" in page/row");
    EXPECT_EQ(ComplaintOf([&] { row.Get<Text>("price"); }), "no Text on page/row/price");
}

TEST(PageHelpers, AFieldTakesTheFirstNodeOfItsNameHoweverDeep) {
    Register::COMPONENT<CountingPanel>("CountingPanel");
    TestScene scene;
    Object& page = scene.Create("page");
    // This branch is added before the page's own child "last", so a search that finishes one
    // branch before the next meets the deeper node first.
    Object& deep = page.AddChild("row").AddChild("last");
    page.AddChild("last");
    auto& panel = page.Add<CountingPanel>();
    NodePath::LinkNode(panel);
    EXPECT_EQ(panel.last.Get(), &deep);
}

TEST(PageHelpers, RowsAreReusedAndOnlyDoWhatTheyWereLastFilledWith) {
    TestScene scene;
    Object& list = scene.Create("list");
    auto& panel = list.Add<CountingPanel>();
    list.AddChild("row").Add<Button>();
    // ListenAnew has to replace the listener of the earlier filling. The second row gets 2 and
    // later 20, so one click must add 20; with both listeners left it would be 22.
    const auto fill = [&](Button& row, int amount) {
        row.onClick.ListenAnew(panel, &CountingPanel::Add, amount);
    };
    FillRows<Button>(list, std::vector{1, 2, 3}, fill);
    // Two values for three rows: the surplus row stays a child but is switched off, ready for a
    // longer list.
    FillRows<Button>(list, std::vector{10, 20}, fill);
    ASSERT_EQ(list.ChildCount(), 3u);
    EXPECT_FALSE(list.Child(2).IsActive());
    list.Child(1).Get<Button>().Click();
    EXPECT_EQ(panel.count, 20);
}

TEST(PageHelpers, OperationsTakeTextsAndAnswerNodes) {
    Register::COMPONENT<CountingPanel>("CountingPanel");
    TestScene scene;
    Object& page = scene.Create("page");
    auto& panel = page.Add<CountingPanel>();
    panel.last = &page.AddChild("row").AddChild("buy");
    using Texts = std::vector<std::string>;
    // The text "0" becomes the int index and "buy" the name, so the call finds row/buy.
    EXPECT_EQ(CallOperation(panel, "ChildAt", Texts{"0", "buy"}), panel.last.Get());
    EXPECT_EQ(CallOperation(panel, "last"), panel.last.Get());
    EXPECT_EQ(CallOperation(panel, "Add", Texts{"7"}), nullptr);
    EXPECT_THROW(CallOperation(panel, "Add", Texts{"seven"}), std::invalid_argument);
    EXPECT_THROW(CallOperation(panel, "Add"), std::invalid_argument);
    EXPECT_THROW(CallOperation(panel, "Subtract"), std::invalid_argument);
    // Only the valid call may have counted; the three that threw must leave the sum at 7.
    EXPECT_EQ(panel.count, 7);
}
