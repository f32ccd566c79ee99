/*
 * Checks how the state of red dots travels through a small tree of nodes and onto the badges that
 * show it. The fixture builds the tree with handlers that record each call, so the tests can
 * compare the exact order of refreshes. One handler throws on purpose, which shows that a failure
 * stops neither its ancestors nor the count. The last test covers the stored flags for what the
 * player has already seen.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tests/ExpectedErrors.h"
#include "tests/TestGame.h"
#include "ui/badges/RedDotDataMgr.h"
#include "ui/badges/RedDotItem.h"

using testing::ElementsAre;

namespace {

/// The tree is: shop ← gifts ← bow, and shop ← chest. The shop counts the active badges below it.
class Badges : public testing::Test {
protected:
    Badges() {
        tree.InitlizateRedDotTree({Node("shop", "", RedDotType::RedDotNodeNum), Node("gifts", "shop"),
                                   Node("chest", "shop"), Node("bow", "gifts")});
    }
    RedDotTreeNode Node(const std::string& key, const std::string& parent,
                        RedDotType type = RedDotType::Normal) {
        RedDotTreeNode node;
        node.node = key;
        node.parentNode = parent;
        node.redDotType = type;
        // Captures the fixture by pointer, so isNew is read at the time of each call and a test
        // can flip it later. The key is copied, as the parameter is gone by then.
        node.logicHander = [this, key](RedDotTreeNode& refreshed) {
            refreshed_.push_back(key);
            // The shop leaves its state alone here because it comes from the count. The bow throws
            // only after setting its own, so that value stands.
            if (key != "shop") refreshed.redDotActive = isNew;
            if (key == "bow") throw std::runtime_error("no tables");
        };
        return node;
    }

    TestGame game;
    RedDotSystem& tree = RedDotSystem::Instance();
    std::vector<std::string> refreshed_;
    bool isNew = true;
};

}  // namespace

TEST_F(Badges, AnUpdateReachesEachAncestorOnce) {
    ExpectedErrors::Expect("bow no tables");
    ExpectedErrors::Expect("key:unknown");
    tree.UpdateRedDotState("gifts");
    // The shop asks the nodes that it counts before its own handler runs.
    EXPECT_THAT(refreshed_, ElementsAre("gifts", "gifts", "bow", "chest", "shop"));
    refreshed_.clear();
    tree.UpdateRedDotState("unknown");
    // A second call adds to the tree and keeps the nodes it has: the bow is still refreshed below.
    // Neither this call nor the unknown key runs a handler.
    tree.InitlizateRedDotTree({Node("card", "gifts")});
    tree.UpdateParentToChildNode("gifts");
    EXPECT_THAT(refreshed_, ElementsAre("bow", "card", "gifts"))
        << "the deepest first, each level in its order";
}

TEST_F(Badges, ShowWhatTheirKeySaysAlsoWhenAHandlerFails) {
    ExpectedErrors::Expect("bow no tables");
    const auto badge = [&](const char* key) {
        Object& button = game.Create(key);
        // The button stays inactive until the key and both targets are set, so the item wakes with
        // all it needs.
        button.SetActive(false);
        auto& item = button.Add<RedDotItem>();
        item.redKey = key;
        item.redDotObj = &button.AddChild("dot");
        item.countText = &button.AddChild("count").Add<Text>();
        button.SetActive(true);
        return &item;
    };
    const RedDotItem *bow = badge("bow"), *shop = badge("shop");
    EXPECT_TRUE(bow->redDotObj->IsActive());
    EXPECT_FALSE(bow->countText->GetObject().IsActive());
    // Gifts, chest and bow make 3; the bow counts although its handler threw.
    EXPECT_EQ(shop->countText->GetText(), "3");

    isNew = false;
    // Only the bow is named, yet the shop goes dark too, because it asks gifts and chest again
    // while counting and reaches 0.
    tree.UpdateRedDotState("bow");
    EXPECT_FALSE(bow->redDotObj->IsActive());
    EXPECT_FALSE(shop->redDotObj->IsActive());
}

TEST_F(Badges, RememberWhatWasLookedAt) {
    RedDot_Data& seen = RedDotDataMgr::redDot_Data();
    EXPECT_TRUE(RedDotDataMgr::EntryOf(seen.card_trap_redDotDic, 5001, true).isRead);
    // The last argument is only the starting value of a new entry; one that exists keeps its own.
    EXPECT_TRUE(RedDotDataMgr::EntryOf(seen.card_trap_redDotDic, 5001, false).isRead);
    EXPECT_TRUE(RedDotDataMgr::SetFlag("Store_Root_isRead", true));
    EXPECT_TRUE(RedDotDataMgr::Store_Root_isRead);
    EXPECT_FALSE(RedDotDataMgr::SetFlag("Store_Rot_isRead", true));
}
