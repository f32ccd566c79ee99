#include "tools/tables/PackWorth.h"

#include <algorithm>
#include <limits>
#include <numeric>

#include "core/time/DailyTimer.h"
#include "data/rewards/ShowRewardType.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/RewardSheets.h"
#include "data/tables/ShopSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Numbers.h"
#include "meta/heroes/chests/TrapLottery.h"
#include "meta/shop/offers/PackOffer.h"

namespace {

constexpr int FirstGemPack = 11501, LastGemPack = 11506, MostGold = 11524;
constexpr int FirstOffer = 11562, LastOffer = 11566;
constexpr int ForGold = 2;
constexpr int BestCards = 3;  // the best quality that is sold

/// What the shop asks for things, in gems.
class PriceList {
public:
    explicit PriceList(const TBDataManager& tables) : tables(tables) {
        if (const ShopSheet* row = tables.Get<ShopSheet>(MostGold))
            gold = row->PurchaseConsumptionQuantity1 / static_cast<float>(row->num);
    }

    float PriceOf(ShowRewardType type, int key) const {
        switch (type) {
            case ShowRewardType::Gem:
                return 1.0f;
            case ShowRewardType::Gold:
                return gold;
            case ShowRewardType::ChestKey:
                return static_cast<float>(TrapLottery::ConsumeGem);  // packs bring keys of this chest
            case ShowRewardType::Role:
                return PriceOfHeroLike(key);
            default:
                return PriceAmongOffers(type, QualityOf(key));
        }
    }

    float PriceAmongOffers(ShowRewardType type, int quality) const {
        float lowest = std::numeric_limits<float>::max();
        for (int id = FirstOffer; id <= LastOffer; ++id) {
            const ShopSheet* offer = tables.Get<ShopSheet>(id);
            const RewardSheet* draw = offer ? tables.Get<RewardSheet>(Truncate(offer->arg1)) : nullptr;
            for (std::size_t i = 0; draw && i < draw->rdTypeList.size(); ++i) {
                if (static_cast<ShowRewardType>(draw->rdTypeList[i]) != type) continue;
                if (QualityOf(draw->rdValueKey[i]) != quality) continue;
                const float price = offer->PurchaseConsumptionQuantity1 *
                                    (offer->PurchaseConsumption1 == ForGold ? gold : 1.0f);
                lowest = std::min(lowest, price / static_cast<float>(draw->rdValueList[i]));
            }
        }
        return lowest;
    }

private:
    float PriceOfHeroLike(int key) const {
        enum { SoldForGold = 4, SoldForGems = 5 };
        const GameRole* hero = tables.Get<GameRole>(key);
        for (const GameRole& row : tables.GetList<GameRole>()) {
            if (!hero || row.quality != hero->quality) continue;
            if (row.UnlockConditions == SoldForGold) return row.roleCost * gold;
            if (row.UnlockConditions == SoldForGems) return row.roleCost;
        }
        return 0.0f;
    }

    int QualityOf(int key) const {
        const TrapSheet* card = tables.Get<TrapSheet>(key);
        return card ? card->cardQuality : 0;
    }

    const TBDataManager& tables;
    float gold = 0.0f;
};

float GemsFor(const TBDataManager& tables, float dollars) {
    float gems = 1.0f;
    for (int id = FirstGemPack; id <= LastGemPack; ++id) {
        const ShopSheet* row = tables.Get<ShopSheet>(id);
        if (row && row->PurchaseConsumptionQuantity1 <= dollars)
            gems = dollars / row->PurchaseConsumptionQuantity1 * static_cast<float>(row->num);
    }
    return gems;
}

/// Gives the average of a draw, which takes as many rewards as there are candidates.
float WorthOfDraw(const PriceList& prices, const RewardSheet& draw) {
    const auto count = static_cast<float>(draw.rdRate.size());
    const float allRates = std::accumulate(draw.rdRate.begin(), draw.rdRate.end(), 0.0f);
    float worth = 0.0f;
    for (std::size_t i = 0; i < draw.rdRate.size(); ++i) {
        const float times = draw.extractType == 0 ? 1.0f : count * draw.rdRate[i] / allRates;
        worth += times * static_cast<float>(draw.rdValueList[i]) *
                 prices.PriceOf(static_cast<ShowRewardType>(draw.rdTypeList[i]), draw.rdValueKey[i]);
    }
    return worth;
}

}  // namespace

int PackWorth(const TBDataManager& tables, const PackSheet& pack) {
    const PriceList prices(tables);
    const int key = Truncate(pack.arg1);
    float worth = static_cast<float>(pack.Diamond) +
                  static_cast<float>(pack.Gold) * prices.PriceOf(ShowRewardType::Gold, 0);
    if (pack.id == PackOffer::RolePack)
        worth += prices.PriceOf(ShowRewardType::Role, key);
    else if (const RewardSheet* draw = tables.Get<RewardSheet>(key))
        worth += WorthOfDraw(prices, *draw);
    for (int grade = 0; DailyTimer::IsCardAssist(pack.id) && grade <= BestCards + 1; ++grade) {
        if (DailyTimer::GetAssistPackIdByCardGrade(grade) == pack.id)
            worth += static_cast<float>(std::ranges::min(pack.arg2)) *
                     prices.PriceAmongOffers(ShowRewardType::Card, std::min(grade, BestCards));
    }
    return Truncate(100.0f * worth / GemsFor(tables, pack.PurchaseConsumptionQuantity));
}
