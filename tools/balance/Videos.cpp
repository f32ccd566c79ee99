#include "tools/balance/Videos.h"

#include <memory>
#include <set>
#include <string>
#include <utility>

#include "battle/modes/dungeon/Dungeon.h"
#include "core/Tools.h"
#include "core/state/GameManager.h"
#include "data/formulas/Globality.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/ShopSheets.h"
#include "menu/MenuView.h"
#include "menu/Stamina.h"
#include "menu/endless/ChallengeExchange.h"
#include "menu/unlocks/LevelUp.h"
#include "meta/blessings/Blessings.h"
#include "meta/board/rules/BoardSeason.h"
#include "meta/board/rules/BoardShop.h"
#include "meta/events/idle/IdleRewards.h"
#include "meta/events/missions/ActivityChests.h"
#include "meta/shop/gifts/TimedGoods.h"
#include "meta/shop/window/ShopRules.h"
#include "services/facade/SocialManager.h"
#include "services/platform/Platform.h"

namespace {

class ShortVideos final : public AdNetwork {
public:
    void Start(const std::string&, std::function<void()> started,
               std::function<void(const AdEvent&)> newListener) override {
        listener = std::move(newListener);
        started();
    }
    void Load(AdKind kind, const std::string& unit) override {
        loaded.insert(unit);
        Tell(kind, unit, AdEvent::Step::Loaded);
    }
    bool IsReady(AdKind, const std::string& unit) const override { return loaded.contains(unit); }
    void Show(AdKind kind, const std::string& unit) override {
        Tell(kind, unit, AdEvent::Step::RewardReceived);
        Tell(kind, unit, AdEvent::Step::Hidden);
    }

private:
    void Tell(AdKind kind, const std::string& unit, AdEvent::Step step) const {
        AdInfo ad{unit};
        ad.Revenue = 0.01;  // ads that pay nothing are never chosen
        listener({kind, step, ad});
    }

    std::function<void(const AdEvent&)> listener;
    std::set<std::string> loaded;
};

void WatchEach(int offers, const std::function<void()>& take) {
    for (; offers > 0; --offers)
        Videos::Watch(take);
}

void TakeFromShop() {
    const ShopData& shop = PlayerData::Instance().data.shopData;
    const auto& gold = Goods::GetRow<ShopSheet>(ShopRules::FreeGoldRow);
    WatchEach(shop.gemFreeCount, [] { ShopRules::TakeFreeGems(&ShopData::gemFreeCount); });
    WatchEach(shop.goldCardFreeCoutForDaily,
              [&] { ShopRules::TakeGold(gold, &ShopData::goldCardFreeCoutForDaily); });
    WatchEach(shop.dailyOffersFreeCount,
              [&] { ShopRules::TakeOffer(ShopRules::FreeOfferRow, shop.dailyOffersItems.at(0)); });
    for (const int crate : {ShopRules::WoodenCrateRow, ShopRules::GoldenCrateRow})
        WatchEach(ShopRules::FreeCountOf(crate), [crate] { ShopRules::OpenCrate(crate, false); });
}

/// Takes the gifts of the day, the week and the month, which show their videos themselves.
void TakeGifts() {
    TimedGoods::Unlock();
    for (const TimeShop& row : DataManager::Instance().GetRowDataList<TimeShop>()) {
        const bool isFree = static_cast<Goods::Cost>(row.costType) == Goods::Cost::Video;
        for (int left = isFree ? TimedGoods::CountLeft(row, SalePlace::Gifts) : 0; left > 0; --left)
            TimedGoods::Take(row, SalePlace::Gifts, *MenuView::Find(), [] {});
    }
}

void BuyTickets(GameMode mode) {
    const Dungeon dungeon(mode);
    WatchEach(dungeon.BuysLeft(Dungeon::TicketSource::Video),
              [&] { dungeon.BuyTicket(Dungeon::TicketSource::Video); });
}

void RenewBlessings() {
    GameManager::Instance().MatchVideoBuff();  // ends those whose time is over
    for (int slot = 0; slot < Blessings::Slots; ++slot) {
        if (!Blessings::IsActive(slot))
            Videos::Watch([slot] { GameManager::Instance().EnableVideoBuff(slot); });
    }
}

}  // namespace

void Videos::Shorten() {
    Platform::Instance().ads = std::make_shared<ShortVideos>();
}

bool Videos::Watch(const std::function<void()>& take) {
    if (!areWatched) return false;
    bool isTaken = false;
    SocialManager::Instance().RewardAdCheckTicket(
        [&](bool isWatched) {
            if (isWatched) take();
            isTaken = isWatched;
        },
        DTLogEvent::RewardADScene::power.name);
    return isTaken;
}

void Videos::TakeOffers() {
    if (!areWatched) return;
    const PlayerDataStruct& data = PlayerData::Instance().data;
    if (data.levelPoint > 0) Watch([] { LevelUp::Choose(LevelUp::Choice::Both); });
    if (data.power < Globality::GamePowerCost && Stamina::CanWatchVideo()) Watch(Stamina::GrantForVideo);
    TakeFromShop();
    if (Tools::IsUnlockFunction(Feature::FlashSale)) TakeGifts();
    if (Tools::IsUnlockFunction(Feature::IdleRewards))
        WatchEach(IdleRewards::VideoUsesLeft(), [] { IdleRewards::TakeQuickAfterVideo(); });
    if (Tools::IsUnlockFunction(Feature::GoldDungeon)) BuyTickets(GameMode::Gold);
    if (Tools::IsUnlockFunction(Feature::CardDungeon)) BuyTickets(GameMode::Card);
    if (Tools::IsUnlockFunction(Feature::EndlessChallenge))
        WatchEach(ChallengeExchange::VideoBuysLeft(), [] { ChallengeExchange::TakeCoinsOfVideo(); });
    if (BoardSeason::IsOpen()) WatchEach(BoardShop::VideosLeft(), [] { BoardShop::TakeVideoRewards(); });
    if (Tools::IsUnlockFunction(Feature::Blessings)) RenewBlessings();
    if (ActivityChests::GetVideoCount() == ActivityChests::Max_DM_RD_COUNT) ActivityChests::ClaimVideoChest();
}
