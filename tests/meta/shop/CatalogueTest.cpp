#include <gtest/gtest.h>
#include <algorithm>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "core/boot/SceneRegistry.h"
#include "core/time/DailyTimer.h"
#include "core/time/TimerSvc.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/NeededRow.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Json.h"
#include "engine/base/Singleton.h"
#include "engine/scene/Template.h"
#include "engine/system/Languages.h"
#include "engine/system/Preferences.h"
#include "engine/time/Tween.h"
#include "menu/MenuView.h"
#include "meta/shop/gifts/TimedGoods.h"
#include "meta/shop/monthly/MonthlyCardSystem.h"
#include "meta/shop/newcomer/NewbiePackInP.h"
#include "meta/shop/newcomer/NewbiePackInPReward.h"
#include "meta/shop/newcomer/NewbiePackShowItem.h"
#include "meta/shop/offers/OfferPopup.h"
#include "meta/shop/offers/PackOffer.h"
#include "meta/shop/offers/SpecialOfferMenu.h"
#include "meta/shop/window/ShopRules.h"
#include "meta/shop/window/ShopView.h"
#include "online/mail/MailActions.h"
#include "online/mail/MailManager.h"
#include "services/platform/Platform.h"
#include "services/store/IAPManager.h"
#include "tests/TestGame.h"
#include "tools/test_scenes/Holdings.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"
#include "ui/rewards/RewardInfoContainer.h"

namespace {

using Rewards = std::vector<ShowRewardData>;
using Goods::Cost;
using Kind = ShowRewardType;

Rewards ShownIn(const Object& place, std::string_view panelName) {
    const auto& panel = place.FindBelow(panelName)->Get<RewardInfoContainer>();
    Rewards shown;
    for (std::size_t i = 0; i < panel.Count(); ++i)
        shown.push_back(panel.CellAt(i).Reward());
    return shown;
}

/// Ignores every payment, as if the game had ended before it was told.
class DeafListener final : public StoreListener {
    void OnInitialized(const std::vector<StoreProduct>&) override {}
    void OnInitializeFailed(const std::string&) override {}
    void ProcessPurchase(const StoreReceipt&) override {}
    void OnPurchaseFailed(int) override {}
    void OnPurchaseDeferred(int) override {}
};

/// The whole game with its stand-in services, and a player who has come far and can afford everything.
class Catalogue : public testing::Test {
protected:
    Catalogue() {
        game.BeginPlaying();
        Save().missionProgress = 11210;
        Save().gold = Save().gem = 100'000;
        Save().isPushNewbiePackV_1_0 = {207, 226, 227};
        PlayerData::Instance().SaveNow();
        game.Restart();
        Save().timeLimitPack.Clear();  // removes the offers of the new day
    }

    static PlayerDataStruct& Save() { return PlayerData::Instance().data; }
    static bool IsOpen(PageKey page) { return UIManager::Instance().IsOpen(page); }
    static Object& PageOf(PageKey page) { return *UIManager::Instance().GetPage(page); }
    static Object& Shop() { return MenuView::OpenPanel<ShopView>()->GetObject(); }

    void ExpectAllToOutliveARestart() {
        const Holdings before = Owned();
        game.Restart();
        EXPECT_EQ(Owned(), before);
    }

    Object& Open(UIName page) {
        GUIManager::Instance().ShowUI(page);
        game.RunFrames(3);
        return PageOf(page);
    }

    /// Taps twice in one frame where a double payment would be possible.
    void Tap(Object& button) {
        EXPECT_TRUE(button.IsActive() && button.Get<Button>().IsInteractable()) << button.name;
        button.Get<Button>().Click();
        if (IsOpen(UIName::WaitView) || button.name == "btn_com") button.Get<Button>().Click();
        game.RunFrames(3);
    }
    void Tap(PageKey page, std::string_view node) {
        ASSERT_TRUE(IsOpen(page)) << node;
        Tap(*PageOf(page).FindBelow(node));
    }

    /// Pays with money. Before that it checks that nothing changes when the store doesn't know the product,
    /// or when the player cancels.
    void PayMoney(Object& button) {
        const Holdings before = Owned();
        IAPManager::Instance().OnInitialized({});
        Tap(button);
        EXPECT_FALSE(IsOpen(UIName::WaitView));
        IAPManager::Instance().initIAP();

        Tap(button);
        EXPECT_TRUE(IsOpen(UIName::WaitView));
        Tap("StandInDialog", "noBtn");
        EXPECT_FALSE(IsOpen(UIName::WaitView));
        EXPECT_FALSE(IsOpen(UIName::PurchaseResultPopup));
        EXPECT_EQ(Owned(), before);

        Tap(button);
        Tap("StandInDialog", "yesBtn");
        EXPECT_FALSE(IsOpen(UIName::WaitView));
    }

    void PayOtherwise(Object& button) {
        const Holdings before = Owned();
        Tap(button);
        if (IsOpen(UIName::ConfirmPurchasePopup)) {
            Tap(UIName::ConfirmPurchasePopup, "btn_close");
            EXPECT_EQ(Owned(), before);
            Tap(button);
            Tap(UIName::ConfirmPurchasePopup, "btn_com");
        }
        if (IsOpen(UIName::ConfirmView))
            Tap(UIName::ConfirmView, "confirmBtn");                         // it cost something else before
        for (int frame = 0; frame < 600 && Owned() == before; frame += 20)  // an ad may be running
            game.RunFrames(20);
        game.RunFrames(3);
    }

    /// Gives the rewards that the open window shows, and closes it.
    Rewards Received() {
        const bool isChest = IsOpen(UIName::EquipmentChestOpenPanel);
        const UIName page = isChest ? UIName::EquipmentChestOpenPanel : UIName::PurchaseResultPopup;
        if (!IsOpen(page)) return {};
        if (isChest) {
            PageOf(page).FindBelow("btn_skipOpenChestProgress")->Get<Button>().onClick();
            game.RunSeconds(3.0f);
        }
        const Rewards received =
            ShownIn(PageOf(page), isChest ? "node_result_content" : "rewardInfoContainer");
        GUIManager::Instance().CloseUI(page);
        return received;
    }

    /// Buys something and checks that the player gets exactly what the window shows, and that this is what
    /// was promised. Instead of chests and random cards it expects other rewards. `price` holds what the
    /// player pays, as negative amounts.
    void ExpectToGet(const Rewards& promised, Object& button, Cost cost, const Rewards& price = {}) {
        SCOPED_TRACE(testing::PrintToString(Plus({}, promised)));
        if (cost == Cost::Video) Save().videoTicketCount = 0;
        const Holdings left = Plus(Owned(), price);
        cost == Cost::Money ? PayMoney(button) : PayOtherwise(button);
        const Rewards received = Received();
        EXPECT_EQ(Owned(), Plus(left, received));

        Rewards certain = promised;
        const bool hasDraws =
            std::erase_if(certain, [](const ShowRewardData& reward) {
                return reward.rewardType == Kind::Chest || reward.rewardType == Kind::RandomCard;
            }) > 0;
        Holdings got = Plus({}, received);
        if (!hasDraws) {
            EXPECT_EQ(got, Plus({}, certain));
            return;
        }
        EXPECT_NE(got, Plus({}, certain));
        for (const auto& [name, amount] : Plus({}, certain))
            EXPECT_GE(got[name], amount) << name;
    }

    /// Buys through the price button of a cell.
    void ExpectCellToGive(const Rewards& promised, const Object& cell, Cost cost, int amount = 0) {
        Rewards price;
        if (cost == Cost::Gems || cost == Cost::Gold)
            price.emplace_back(cost == Cost::Gems ? Kind::Gem : Kind::Gold, 0, -amount);
        ExpectToGet(promised, cell.GetChild(cost == Cost::Video ? "price/free" : "price/paid"), cost, price);
    }

    void SellOut(const TimeShop& row, const Object& cell, SalePlace place) {
        const Rewards promised = TimedGoods::RewardsOf(row);
        for (int left = row.count; left > 0; --left) {
            EXPECT_EQ(Plus({}, ShownIn(cell, "rewardNode")), Plus({}, promised));
            EXPECT_FALSE(cell.Get<Button>().IsInteractable()) << "only the price may take gems";
            ExpectCellToGive(promised, cell, static_cast<Cost>(row.costType), Truncate(row.costCount));
        }
        EXPECT_EQ(TimedGoods::CountLeft(row, place), 0) << row.id;
    }

    /// Offers the card packs of one trap for each grade.
    static std::vector<TrapType> OfferAssistPacks() {
        const DataManager& tables = DataManager::Instance();
        std::vector<TrapType> traps;
        for (int grade = 0; grade <= 4; ++grade) {
            const auto& rows = tables.GetRowDataList<TrapSheet>();
            const auto row = std::ranges::find(rows, grade, &TrapSheet::cardQuality);
            if (row == rows.end()) continue;
            traps.push_back(tables.GetTrapTypeById(row->id));
            EXPECT_GT(PlayerData::Instance().GenerateCAPack(traps.back()), 0);
        }
        return traps;
    }

    TestGame game;
};

TEST_F(Catalogue, GemsAndGold) {
    const Object& gems = *Shop().FindBelow("gemsList");
    for (int use = 0; use < 1 + ShopConstant::GEM_FREE_COUNT; ++use)
        ExpectCellToGive({{Kind::Gem, 0, 10}}, gems.Child(0), Cost::Video);
    EXPECT_TRUE(gems.Child(0).GetChild("price/Mark").IsActive());
    ExpectCellToGive({{Kind::Gem, 0, 240}}, gems.Child(1), Cost::Money);
    ExpectCellToGive({{Kind::Gem, 0, 120}}, gems.Child(1), Cost::Money);
    for (std::size_t i = 2; i < gems.ChildCount(); ++i) {
        const auto number = [&](const char* node) {
            return std::stoi(gems.Child(i).Get<Text>(node).GetText());
        };
        ExpectCellToGive({{Kind::Gem, 0, number("Name") + number("First")}}, gems.Child(i), Cost::Money);
    }

    const Object& gold = *Shop().FindBelow("goldList");
    for (int use = 0; use < 1 + ShopConstant::GOLD_FREE_COUNT; ++use)
        ExpectCellToGive({{Kind::Gold, 0, 1000}}, gold.Child(0), Cost::Video);
    for (std::size_t i = 0; i < gold.ChildCount(); ++i) {
        const auto number = [&](const char* node) {
            return std::stoi(gold.Child(i).Get<Text>(node).GetText());
        };
        ExpectCellToGive({{Kind::Gold, 0, number("Name")}}, gold.Child(i), Cost::Gems,
                         number("price/paid/face/content/label"));
    }
    ExpectAllToOutliveARestart();
    ExpectCellToGive({{Kind::Gem, 0, 120}}, Shop().FindBelow("gemsList")->Child(1), Cost::Money);
}

TEST_F(Catalogue, DailyOffersAndCrates) {
    const Object& offers = *Shop().FindBelow("dailyOffersList");
    ASSERT_EQ(offers.ChildCount(), 6U);
    for (int i = 0; i < 6; ++i) {
        const Object& cell = offers.Child(static_cast<std::size_t>(i));
        const auto& row = Goods::GetRow<ShopSheet>(ShopRules::FreeOfferRow + i);
        for (int use = 0; use < (i == 0 ? ShopConstant::DAILYOFFERS_FREEBUY_COUNT : 1); ++use)
            ExpectCellToGive(ShownIn(cell, "rewardNode"), cell, ShopRules::CostOf(row),
                             ShopRules::PriceOf(row));
        EXPECT_FALSE(cell.Get<Button>().IsInteractable());
    }
    for (const int i : {0, 1}) {
        const Object& crate = Shop().FindBelow("supplyCrateItems")->Child(static_cast<std::size_t>(i));
        const auto& row = Goods::GetRow<ShopSheet>(ShopRules::WoodenCrateRow + i);
        const Rewards promised{{Kind::Chest, row.id, 1}, {Kind::Gold, 0, row.Gold}};
        ExpectToGet(promised, crate.GetChild("buttons/VideoBtn/free"), Cost::Video);
        PlayerData::Instance().AddChestKey(ShopRules::KeyOf(row.id), 1);
        ExpectToGet(promised, crate.GetChild("buttons/OpenBtn/paid"), Cost::Gems,
                    {{Kind::ChestKey, 51 + i, -1}});
    }
    ExpectAllToOutliveARestart();

    game.PassTime(30'000.0);
    const Object& shop = Shop();
    EXPECT_TRUE(shop.FindBelow("dailyOffersList")->Child(5).GetChild("price/Mark").IsActive());
    EXPECT_EQ(shop.FindBelow("supplyCrateItems")->Child(1).Get<Text>("time").GetText().substr(0, 5), "23:59");
    Tap(*shop.FindBelow("dailyOffersRefreshBtn")->FindBelow("free"));
    game.RunSeconds(4.0f);
    EXPECT_EQ(Save().shopData.dailyRefreshCount, 4);
    EXPECT_TRUE(shop.FindBelow("dailyOffersList")->Child(5).GetChild("price/paid").IsActive());
}

TEST_F(Catalogue, GiftsAndTheirTrack) {
    const Object& page = Open(UIName::PeriodicGiftPack);
    std::size_t places[3] = {};
    for (const TimeShop& row : DataManager::Instance().GetRowDataList<TimeShop>()) {
        const auto period = static_cast<std::size_t>(TimedGoods::PeriodOf(row));
        page.FindBelow("periods")->Child(period).Get<Toggle>().SetOn(true);
        SellOut(row, page.FindBelow("rewardsNode")->Child(places[period]++), SalePlace::Gifts);
    }
    EXPECT_EQ(Save().purchaseCount, 1) << "days, not purchases";
    ExpectToGet(ShownIn(page.FindBelow("track")->Child(0), "rewardNode"), *page.FindBelow("claimTrack"),
                Cost::Gems);
    Save().purchaseCount = 5;
    Open(UIName::PeriodicGiftPack);
    Rewards rest;
    for (std::size_t day = 1; day < 5; ++day)
        rest.push_back(ShownIn(page.FindBelow("track")->Child(day), "rewardNode").at(0));
    ExpectToGet(rest, *page.FindBelow("claimTrack"), Cost::Gems);
    ExpectAllToOutliveARestart();
    EXPECT_FALSE(TimedGoods::HasFreeGift(0));
}

TEST_F(Catalogue, FlashSale) {
    const Object& list = *Open(UIName::FlashSalePopup).FindBelow("genItemNode");
    for (const TimeShop& row : DataManager::Instance().GetRowDataList<TimeShop>())
        SellOut(row, list.Child(0), SalePlace::FlashSale);  // then it moves to the end
    const Holdings before = Owned();
    Tap(list.Child(1));
    EXPECT_EQ(Owned(), before);
    ExpectAllToOutliveARestart();
}

TEST_F(Catalogue, PacksInTheShop) {
    std::size_t count = OfferAssistPacks().size();
    for (const int pack : {14001, 14002, 14010, 14011}) {
        PlayerData::Instance().AddTLPack(pack);
        ++count;
    }
    Shop().Get<ShopView>().OpenPackTab();
    for (; count > 0; --count) {
        const Object& entry = Shop().FindBelow("packs")->Child(0);
        ExpectCellToGive(ShownIn(entry, "rewardNode"), entry, Cost::Money);
        game.RunSeconds(0.3f);
    }
    EXPECT_TRUE(Shop().FindBelow("noPacks")->IsActive());
    ExpectAllToOutliveARestart();
    EXPECT_TRUE(Save().timeLimitPack.IsEmpty() && Save().cardAssistPacks.IsEmpty() && Save().newbiePack);
}

TEST_F(Catalogue, ShowsWhatThePageAboveHasBrought) {
    const Object& crate = Shop().FindBelow("supplyCrateItems")->Child(0);
    const auto keys = [&crate] {
        return crate.FindBelow("OpenBtn")->Get<Text>("paid/face/content/label").GetText();
    };
    const std::string before = keys();
    Open(UIName::ChestMessageView);
    PlayerData::Instance().AddChestKey(ChestKeyType::key_1, 7);
    EXPECT_EQ(keys(), before);
    UIManager::Instance().ClosePage(UIName::ChestMessageView);
    EXPECT_EQ(keys(), "7/1");
}

TEST_F(Catalogue, TheStarterPackHoldsTheSameInItsWindowAndInTheShop) {
    const PackSheet& row = NeededRow<PackSheet>(PackOffer::NewbiePack);
    const auto contents = [&](bool isOwnWindow) {
        std::map<std::pair<ShowRewardType, int>, int> amounts;
        for (const ShowRewardData& reward : PackOffer::Draw(row, TrapType::Count, isOwnWindow).rewards)
            amounts[{reward.rewardType, reward.rdKey}] = reward.rdValue;
        return amounts;
    };
    EXPECT_EQ(contents(true), contents(false));
}

TEST_F(Catalogue, PacksInTheirWindows) {
    const auto buyFrom = [this](UIName page) {
        ExpectToGet(ShownIn(PageOf(page), "rdNode"), *PageOf(page).FindBelow("buyBtn"), Cost::Money);
        EXPECT_FALSE(IsOpen(page));
    };
    for (const auto& [pack, page] : {std::pair{14001, UIName::NewbiePackPopup},
                                     {14002, UIName::SpecialLightningPackPopup},
                                     {14011, UIName::RolePackPopup}}) {
        PlayerData::Instance().AddTLPack(pack);
        Open(page);
        buyFrom(page);
    }
    Object& icon = Instantiate("SpecialOfferMenu", &PageOf(UIName::MenuView));
    for (const TrapType trap : OfferAssistPacks()) {
        icon.Get<SpecialOfferMenu>().cardType = trap;
        Tap(icon);
        buyFrom(UIName::SpecialOfferPackPopup);
        Tap(icon);
        EXPECT_FALSE(IsOpen(UIName::SpecialOfferPackPopup));
    }
    ExpectAllToOutliveARestart();
    EXPECT_TRUE(Save().timeLimitPack.IsEmpty() && Save().cardAssistPacks.IsEmpty());
}

TEST_F(Catalogue, NewcomerPacksByTheirClaims) {
    const auto select = [this](int pack) -> Object& {
        NewbiePackInP::Open(pack / 4);
        game.RunFrames(3);
        Object& page = PageOf(UIName::NewbiePackInP);
        page.FindBelow("btnNode")->Child(static_cast<std::size_t>(pack % 4)).Get<Toggle>().SetOn(true);
        return page;
    };
    const std::vector packs{0, 1, 2, 4, 5, 6, 8, 9, 10};
    for (const int first : {0, 4, 8}) {
        ExpectToGet({}, *select(first).FindBelow("buyAllPack"), Cost::Money);
        EXPECT_TRUE(NewbiePacks::IsBought(first) && NewbiePacks::IsBought(first + 2));
    }
    Save().newbieUnlock.Clear();
    Save().newbieDic.Clear();
    for (const int pack : packs)
        ExpectToGet({}, *select(pack).FindBelow("buyPack"), Cost::Money);
    const int progress = std::exchange(Save().missionProgress, 0);
    EXPECT_EQ(NewbiePacks::OpenTiers().size(), 3u) << "a tier that now opens later keeps what was paid for";
    Save().missionProgress = progress;

    for (std::size_t day = 0; day < 3; ++day) {
        ExpectAllToOutliveARestart();
        for (const int pack : packs) {
            Object& item = select(pack).FindBelow("frameRoot")->Child(day);
            ExpectToGet(ShownIn(item, "rewardNode"), item, Cost::Gems);
        }
        game.PassTime(TestGame::Day);
    }
    EXPECT_FALSE(IsOpen(UIName::NewbiePackInP));
    ExpectAllToOutliveARestart();
    EXPECT_TRUE(NewbiePacks::OpenTiers().empty());
}

TEST_F(Catalogue, AChestOnTheNewcomersStandShowsItsStateAndCanBeLookedInto) {
    NewbiePackInP::Open(0);
    game.RunFrames(3);
    auto& stand = *PageOf(UIName::NewbiePackInP).FindInChildren<NewbiePackInPReward>();
    stand.Init({Kind::Chest, 11601, 1}, true);
    auto& drawing = *stand.GetObject().FindInChildren<NewbiePackShowItem>();
    drawing.SetState(ShowRewardItemState::Lock);
    drawing.SetCurClaimState();
    for (const char* shown : {"img_lock", "reward_glow"})
        EXPECT_TRUE(drawing.GetObject().FindBelow(shown)->IsActive()) << shown;
    stand.OpenTrapCardInfo();
    game.RunFrames(3);
    EXPECT_TRUE(IsOpen(UIName::CollectStarChestPopup));
}

TEST_F(Catalogue, ThePiggyBankInItsThreeSteps) {
    for (const auto& [count, paid] : {std::pair{300, 300}, {5000, 1600}, {2500, 2500}}) {
        Save().piggyBankCount = 299;
        EXPECT_FALSE(Open(UIName::PiggyBankPopup).FindBelow("buyBtn")->Get<Button>().IsInteractable());
        Save().piggyBankCount = count;
        ExpectToGet({{Kind::Gem, 0, paid}}, *Open(UIName::PiggyBankPopup).FindBelow("buyBtn"), Cost::Money);
    }
    ExpectAllToOutliveARestart();
    EXPECT_EQ(Save().piggyBankCount + Save().piggyBankStep, 0);
}

TEST_F(Catalogue, MonthlyCards) {
    const int stamina = PlayerData::Instance().GetPlayerMaxPower();
    for (const char* name : {"normal", "senior"}) {
        const Object& card = *Open(UIName::MonthlyCardView).FindBelow(name);
        Rewards promised = ShownIn(card, "buyRewards");
        for (const ShowRewardData& daily : ShownIn(card, "dailyRewards"))
            promised.push_back(daily);
        ExpectToGet(promised, card.GetChild("buyBtn"), Cost::Money);
        EXPECT_NE(card.Get<Text>("remainder").GetText().find("29"), std::string::npos);
        EXPECT_FALSE(card.GetChild("buyBtn").IsActive() || card.Get<Button>("claimBtn").IsInteractable());
    }
    game.PassTime(TestGame::Day);
    ExpectAllToOutliveARestart();
    EXPECT_EQ(PlayerData::Instance().GetPlayerMaxPower(), stamina + 10 + 20);
    const Object& card = *Open(UIName::MonthlyCardView).FindBelow("normal");
    ExpectToGet(ShownIn(card, "dailyRewards"), card.GetChild("claimBtn"), Cost::Gems);

    // Yesterday's reward of the senior card was not claimed, so it comes by mail, once.
    const Holdings promised = Plus(Owned(), ShownIn(*card.Parent()->FindBelow("senior"), "dailyRewards"));
    game.PassTime(TestGame::Day);
    game.Restart();
    game.Restart();
    std::vector<MailConfig> mails = MailManager::Instance().data.mailDatas;
    std::erase_if(mails, [](const MailConfig& mail) {
        return mail.titles.at(0) != Languages::TranslateTo("en", "Common_MonthlyCardReward");
    });
    ASSERT_EQ(mails.size(), 1U);
    EXPECT_EQ(mails[0].messages.size(), 3U);
    MailActions::Claim(mails[0].id);
    EXPECT_EQ(Owned(), promised);
}

// ---- Interruptions

TEST_F(Catalogue, APaymentThatComesAfterARestartGivesTheDrawThatWasShown) {
    PlayerData::Instance().AddTLPack(14010);
    Shop().Get<ShopView>().OpenPackTab();
    const Object& entry = Shop().FindBelow("packs")->Child(0);
    const Holdings promised = Plus(Owned(), ShownIn(entry, "rewardNode"));
    DeafListener nobody;
    Platform::Instance().store->Start({}, nobody);
    Tap(entry.GetChild("price/paid"));
    Tap("StandInDialog", "yesBtn");
    ASSERT_NE(Owned(), promised);
    game.Restart();
    EXPECT_EQ(Owned(), promised);
    EXPECT_TRUE(IsOpen(UIName::PurchaseResultPopup));
    ExpectAllToOutliveARestart();
}

TEST_F(Catalogue, APaidChestOfTheSaleIsCountedOnceInTheWriteOfItsPayment) {
    auto& row = const_cast<TimeShop&>(Goods::GetRow<TimeShop>(504));
    const TimeShop& withChest = Goods::GetRow<TimeShop>(515);
    const TimeShop usual = row;
    row.rdTypeList = withChest.rdTypeList;
    row.rdValueKey = withChest.rdValueKey;
    row.rdValueList = withChest.rdValueList;
    const int before = Save().noobSevenDaysStruct.openChestNum;

    int written = -1;
    TimedGoods::Take(row, SalePlace::FlashSale, Open(UIName::FlashSalePopup).Get<BaseWindow>(), [&] {
        written = ParseJson(Preferences::GetText("PLAYER_DATA")).at("noobSevenDaysStruct").at("openChestNum");
    });
    game.RunFrames(3);
    Tap("StandInDialog", "yesBtn");
    EXPECT_EQ(written, before + 1);
    EXPECT_FALSE(Received().empty());
    EXPECT_EQ(Save().noobSevenDaysStruct.openChestNum, before + 1);
    row = usual;
}

TEST_F(Catalogue, AnOfferThatRunsOutIsGoneEverywhereAndTheNextFollows) {
    DailyTimer& timer = *DailyTimer::FindInstance();
    timer.GenCardAssistPack(TrapType::Dart);
    game.PassTime(TestGame::Hour);
    timer.GenCardAssistPack(TrapType::Spike);
    std::swap(Save().cardAssistPacks[TrapType::Dart].time, Save().cardAssistPacks[TrapType::Spike].time);
    Shop().Get<ShopView>().OpenPackTab();
    timer.DisplayPushPack();
    game.RunFrames(5);
    Object& popup = PageOf(UIName::SpecialOfferPackPopup);
    const Holdings promised = Plus(Owned(), ShownIn(popup, "rdNode"));

    // The first offer ends while the store asks, and the second one takes its place in the window.
    Tap(*popup.FindBelow("buyBtn"));
    game.PassTime(11.5 * TestGame::Hour);
    game.RunSeconds(1.0f);
    EXPECT_EQ(Save().cardAssistPacks.Size(), 1U);
    EXPECT_FALSE(Shop().FindBelow("packs")->Child(1).IsActive());
    EXPECT_NE(Plus(Owned(), ShownIn(popup, "rdNode")), promised);
    Tap("StandInDialog", "yesBtn");
    EXPECT_EQ(Owned(), promised);
    EXPECT_TRUE(IsOpen(UIName::SpecialOfferPackPopup) &&
                PlayerData::Instance().HasCardAssistPack(TrapType::Dart));

    game.PassTime(TestGame::Hour);
    game.RunSeconds(1.0f);
    EXPECT_FALSE(IsOpen(UIName::SpecialOfferPackPopup));
    EXPECT_TRUE(Shop().FindBelow("noPacks")->IsActive());
    MenuView::Find()->OnWorldClick();
    game.RunSeconds(0.3f);
    EXPECT_FALSE(PageOf(UIName::MenuView).FindBelow("layoutBtn")->IsActive());
}

TEST_F(Catalogue, AConfirmationThatOutlastsMidnightSellsOnlyWhatItShows) {
    Save().shopData.dailyOffersItems[2] = {Kind::Card, 5001, 77};
    const Object& offers = *Shop().FindBelow("dailyOffersList");
    const Holdings before = Owned();
    Tap(offers.Child(2));
    game.PassTime(14.0 * TestGame::Hour);
    game.RunSeconds(2.1f);
    Tap(UIName::ConfirmPurchasePopup, "btn_com");
    EXPECT_EQ(Owned(), before);
    EXPECT_TRUE(offers.Child(2).GetChild("price/paid").IsActive());
}

TEST_F(Catalogue, AWayIntoTheShopScrollsToItsSection) {
    ShopView& shop = Shop().Get<ShopView>();
    for (const auto& [code, place] : {std::pair{0, 0.0f}, {5, 1.0f}}) {
        shop.SetScrollValue(code);
        game.RunFrames(5);
        EXPECT_NEAR(shop.GetScrollValue(), place, 0.01f) << code;
    }
}

}  // namespace
