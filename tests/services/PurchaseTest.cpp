/*
 * Follows a payment from the tap to the store's confirmation and breaks the path at its weak
 * points: a killed process, a slow disk, late, doubled or refused answers, and a failing grant. An
 * order is saved before the store is asked, its reward is granted and saved, then shown, and the
 * receipt is confirmed last. TestGemOrder reports its steps through onStep, and the store's
 * unconfirmed list tells which payments are still open. As the amount of gems equals the row, the
 * balance shows which order was granted.
 */
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <thread>

#include "data/rewards/Deal.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Button.h"
#include "services/standins/StandInStore.h"
#include "services/store/IAPManager.h"
#include "services/store/PurchaseRoad.h"
#include "tests/ExpectedErrors.h"
#include "tests/services/ServedPlayer.h"

/// Gives as many gems as the number of its row.
struct TestGemOrder {
    // Grant calls this unchecked, and an empty std::function throws, so it has to be set before
    // any purchase.
    static inline std::function<void(std::string_view step)> onStep;

    // Handing out the gems and showing them are separate: the returned function is run later by
    // the caller, once the grant is saved.
    static Delivery Grant(const PaidOrder& order) {
        Settle({.rewards = {{ShowRewardType::Gem, 0, order.row}}});
        onStep("granted");
        return [] { onStep("shown"); };
    }
    // Serves receipts whose order isn't known. Row 1 is worth 1 gem, which tells this way apart
    // from an order that was found.
    static std::optional<PaidOrder> FindByProduct(std::string_view product) {
        return product == "goldpack" ? std::optional(PaidOrder{.productId = "", .row = 1}) : std::nullopt;
    }
};

namespace {

class Purchase : public ServedPlayer {
protected:
    Purchase() {
        Register::ORDER<TestGemOrder>("TestGemOrder");
        // Replaces the function of the test before, which may hold references to locals that are
        // gone.
        TestGemOrder::onStep = [](std::string_view) {};
    }

    static void Buy(int gems) {
        PurchaseRoad::Buy({.productId = "goldpack", .row = gems, .label = "Pack", .kind = "TestGemOrder"});
    }
    std::int64_t Gems() const { return player->data.gem - gemsAtFirst; }
    /// Runs frames until the store has heard that all its payments were received.
    void AwaitTheDisk() {
        // The sleep gives the disk real time, as frames alone could run out before a write ends.
        // The limit of 5000 rounds keeps a lost confirmation from hanging the test.
        for (int i = 0; i < 5000 && !store.unconfirmed.empty(); ++i) {
            player.scene.RunFrames(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }

    const std::int64_t gemsAtFirst = player->data.gem;
    TestServices::Till& store = services.store;
};

}  // namespace

TEST_F(Purchase, IsGrantedSavedShownAndOnlyThenConfirmed) {
    std::string steps;
    TestGemOrder::onStep = [&](std::string_view step) {
        // The label gets into the saved text with the purchase, so finding it means that the grant
        // has been written.
        const bool isSaved = Preferences::GetText("PLAYER_DATA").find("\"Pack\"") != std::string::npos;
        steps += std::string(step) + (isSaved ? " saved" : "") +
                 (store.unconfirmed.empty() ? " confirmed" : "") + ";";
    };
    Buy(60);
    // No frame has run since Buy, so here the whole chain ends within the call. At "granted"
    // nothing is saved yet, and at "shown" the receipt is still unconfirmed.
    EXPECT_EQ(steps, "granted;shown saved;");
    EXPECT_TRUE(store.unconfirmed.empty());
    EXPECT_FALSE(IsWaiting());
    Buy(240);
    EXPECT_EQ(Gems(), 300);
    EXPECT_EQ(services.events.Texts("BP_IAPClick").size(), 1u) << "the same click within five seconds";
    EXPECT_THAT(services.events.Texts("BP_IAPPay"),
                testing::Each("Pack_AccountLevel1_NormalLevel0_HardLevel0_NightmareLevel0_LastLevel0"));
    EXPECT_EQ(services.events.named["ciap"].at(0)["is_first_order"], "1");
    EXPECT_EQ(services.events.named["ciap"].at(1)["is_first_order"], "0");
}

TEST_F(Purchase, KilledAtAnyStepIsGrantedOnceOrNotCharged) {
    struct DyingStore final : Store {
        void Start(const std::vector<std::string>&, StoreListener&) override {}
        void Buy(const std::string& product, int number) override {
            TestGemOrder::onStep("asked");
            TestGemOrder::onStep("charged");
            IAPManager::Instance().ProcessPurchase({"order1", product, number});
        }
        void Confirm(const StoreReceipt&) override {
            TestGemOrder::onStep("confirming");
            TestGemOrder::onStep("confirmed");
        }
    };
    const auto folder =
        std::filesystem::temp_directory_path() / ("pegs_purchase_" + std::to_string(getpid()));
    std::filesystem::create_directories(folder);
    for (const std::string last : {"asked", "charged", "granted", "shown", "confirming", "confirmed"}) {
        // Runs in the child process of the death test, so its purchase reaches the parent through
        // the preferences file alone.
        const auto buyAndDie = [&] {
            Preferences::Open(folder / last);
            Restart();
            // Set after Restart, so that the start itself still runs with the usual store.
            Platform::Instance().store = std::make_shared<DyingStore>();
            TestGemOrder::onStep = [&](std::string_view step) {
                // _exit skips destructors and exit handlers, so nothing gets written on the way
                // out, as with a killed process.
                if (step == last) _exit(0);
            };
            Buy(60);
            // A placeholder that keeps AwaitTheDisk running frames until the chosen step ends the
            // process. If the step isn't reached, the statement returns and ASSERT_EXIT fails.
            store.unconfirmed = {{}};
            AwaitTheDisk();
        };
        ASSERT_EXIT(buyAndDie(), testing::ExitedWithCode(0), "");

        player.scene.RunFrames(1);  // this process writes its own changes before the file is opened
        Preferences::Open(folder / last);
        // A store offers a paid receipt again until it is confirmed. After "asked" nothing was
        // charged, and after "confirmed" nothing is left to offer, so the gems must come from the
        // file.
        if (last != "asked" && last != "confirmed") store.unconfirmed = {{"order1", "goldpack", 1}};
        Restart();
        AwaitTheDisk();
        // The second start shows that the grant itself was saved and isn't repeated.
        Restart();
        // 60 and not 1 means that the receipt was matched to the saved order, not just to its
        // product.
        EXPECT_EQ(Gems(), last == "asked" ? 0 : 60) << last;
        EXPECT_TRUE(store.unconfirmed.empty()) << last;
        player.scene.RunFrames(1);
        Preferences::Close();
        player.Restart();
    }
    std::filesystem::remove_all(folder);
}

TEST_F(Purchase, HoldsUpNoFrameAndShowsNothingBeforeItIsOnDisk) {
    const auto folder = std::filesystem::temp_directory_path() / ("pegs_wait_" + std::to_string(getpid()));
    std::filesystem::create_directories(folder);
    player.scene.RunFrames(1);
    Preferences::Open(folder / "save");
    Restart();
    std::string steps;
    TestGemOrder::onStep = [&](std::string_view step) { steps += std::string(step) + ";"; };
    Buy(60);
    EXPECT_EQ(store.charged, 0) << "the order isn't on disk yet";
    // There are two waits for the disk: this one for the order, before the store may charge, and
    // AwaitTheDisk below for the grant, before it is shown and confirmed.
    for (int i = 0; i < 5000 && store.charged == 0; ++i) {
        player.scene.RunFrames(1);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_EQ(steps, "granted;");
    EXPECT_EQ(store.unconfirmed.size(), 1u);
    AwaitTheDisk();
    EXPECT_EQ(steps, "granted;shown;");
    EXPECT_FALSE(IsWaiting());
    Preferences::Close();
    player.Restart();
    std::filesystem::remove_all(folder);
}

TEST_F(Purchase, LateAndDoubledAnswersGrantWhatEachOrderNames) {
    store.isSilent = true;
    Buy(60);
    Buy(7);
    EXPECT_EQ(store.charged, 1) << "a second tap";
    store.listener->OnPurchaseDeferred(store.lastOrder);
    EXPECT_FALSE(IsWaiting());
    Buy(240);
    EXPECT_TRUE(IsWaiting());
    // Copied because confirmed receipts leave the store's list, and they are needed again below.
    const std::vector<StoreReceipt> receipts = store.unconfirmed;
    store.listener->ProcessPurchase(receipts[0]);
    EXPECT_EQ(Gems(), 60);
    EXPECT_TRUE(IsWaiting()) << "that was not the second one's answer";
    Run(Patience::WithThePlayer + 1.0f);
    EXPECT_FALSE(IsWaiting());
    // The second order adds its 240 once, and both repeats add nothing: 60 + 240 = 300.
    for (const StoreReceipt& receipt : {receipts[1], receipts[1], receipts[0]})
        store.listener->ProcessPurchase(receipt);
    EXPECT_EQ(Gems(), 300);
    // No order matches this receipt, so FindByProduct supplies row 1 and the balance grows to 301.
    store.listener->ProcessPurchase({"of another installation", "goldpack"});
    EXPECT_EQ(Gems(), 301);
}

TEST_F(Purchase, WhatIsNotGrantedIsNotConfirmed) {
    store.refuses = true;
    Buy(60);
    EXPECT_FALSE(IsWaiting());
    EXPECT_EQ(player->data.paymentTimeRecord.paymentCount, 0);

    ExpectedErrors::Expect("no such row");
    ExpectedErrors::Expect("analytics are down");
    store.refuses = false;
    // Throws after Settle has been called, so the 0 gems below mean that a grant failing halfway
    // is taken back.
    TestGemOrder::onStep = [](std::string_view) { throw std::runtime_error("no such row"); };
    Buy(60);
    EXPECT_EQ(Gems(), 0);
    EXPECT_EQ(store.unconfirmed.size(), 1u);
    EXPECT_FALSE(IsWaiting());

    TestGemOrder::onStep = [](std::string_view) {};
    services.events.throws = true;
    // The receipt stayed unconfirmed, so the new start brings it up again and this time the grant
    // goes through.
    Restart();
    EXPECT_EQ(Gems(), 60) << "failing analytics cost the player nothing";
    EXPECT_TRUE(store.unconfirmed.empty());
}

TEST_F(Purchase, TheStandInAsksAndCanBeCancelled) {
    Platform::Instance().store = std::make_shared<StandInStore>();
    IAPManager::Instance().initIAP();
    EXPECT_EQ(PurchaseRoad::PriceText("diamond_60"), "$0.99");
    EXPECT_EQ(PurchaseRoad::PriceText("nothing"), "xxx");
    // The refusal comes first and must leave the way free for the second purchase, which is then
    // paid and granted.
    for (const auto& [button, gems] : {std::pair{"noBtn", 0}, {"yesBtn", 60}}) {
        Buy(60);
        EXPECT_TRUE(IsWaiting());
        UIManager::Instance().GetPage("StandInDialog")->FindBelow(button)->Get<Button>().Click();
        EXPECT_EQ(Gems(), gems);
        EXPECT_FALSE(IsWaiting());
    }
}
