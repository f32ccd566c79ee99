#include "tools/tables/OfferChecker.h"

#include <algorithm>
#include <map>
#include <set>

#include "data/tables/EquipmentSheets.h"
#include "data/tables/PackSheets.h"
#include "data/tables/RewardSheets.h"
#include "data/tables/ShopSheets.h"
#include "data/tables/TalentSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Numbers.h"
#include "tools/tables/PackWorth.h"
#include "tools/tables/TableRules.h"

namespace {

constexpr int EpicGrade = 3;
constexpr int EpicPool = 11552;
constexpr int FirstDrawnOffer = 11562, LastDrawnOffer = 11566;
constexpr int LightningPack = 14002;
constexpr int ShopOnly = 3;  // packs of this type are only sold in the shop
constexpr auto PacksWithPage = std::to_array({14001, 14002, 14003, 14004, 14005, 14008, 14009, 14011});
/// Chests from which the shop takes a single reward.
constexpr auto DrawnOnce =
    std::to_array({11541, 11542, 11543, 11544, 11551, 11552, 11562, 11563, 11564, 11565, 11566});
constexpr auto PortalTalents = std::to_array({8031, 8036});
/// The words for "back" in each language, by the column of the text.
constexpr auto WordsForSendingBack = std::to_array<std::pair<std::string_view, std::string_view>>(
    {{"desc", "回"}, {"desc_en", "back"}, {"desc_ja", "戻"}, {"desc_ja", "返"}});

template <class T>
const T* CellOf(const SheetBase& sheet, std::size_t place, std::string_view name) {
    const auto column = std::ranges::find(sheet.Columns(), name, &Column::name);
    if (column == sheet.Columns().end() || *column->type->info != typeid(T)) return nullptr;
    return static_cast<const T*>(column->In(sheet.ReadAt(place)));
}

std::set<int> RowsOfChest(const ShopSheet* chest) {
    if (!chest) return {};
    return {Truncate(chest->arg1), Truncate(chest->arg2), Truncate(chest->arg3), Truncate(chest->arg4)};
}

/// Counts the rewards of a draw: one for each candidate or, when nothing can be drawn twice, one for each
/// different thing.
int RecordsDrawnFrom(const RewardSheet& row) {
    if (row.extractType != 0) return static_cast<int>(row.rdTypeList.size());
    std::set<std::pair<int, int>> things;
    for (std::size_t i = 0; i < std::min(row.rdTypeList.size(), row.rdValueKey.size()); ++i)
        things.emplace(row.rdTypeList[i], row.rdValueKey[i]);
    return static_cast<int>(things.size());
}

}  // namespace

std::vector<std::string> OfferChecker::Check() {
    CollectRewards();
    CheckDrawCounts();
    CheckRandomCards();
    CheckEpicPool();
    CheckDailyOffers();
    CheckPacks();
    CheckSeals();
    CheckPrices();
    CheckGemPacks();
    CheckRechargeDays();
    CheckPromises();
    CheckPortalTalents();
    return std::move(faults);
}

void OfferChecker::CollectRewards() {
    for (const SheetType& type : SheetTypes()) {
        const SheetBase* sheet = tables.FindSheet(type.name);
        for (std::size_t place = 0; sheet && place < sheet->Size(); ++place) {
            for (const std::string day : {"", "1", "2", "3"}) {
                const auto* types = CellOf<std::vector<int>>(*sheet, place, "rdTypeList" + day);
                const auto* keys = CellOf<std::vector<int>>(*sheet, place, "rdKeyList" + day);
                if (!keys) keys = CellOf<std::vector<int>>(*sheet, place, "rdValueKey" + day);
                for (std::size_t i = 0; types && keys && i < std::min(types->size(), keys->size()); ++i)
                    rewards.push_back({type.name, sheet->KeyAt(place),
                                       static_cast<ShowRewardType>((*types)[i]), (*keys)[i]});
            }
        }
    }
}

/// Checks `count`, which the player sees but the draw ignores.
void OfferChecker::CheckDrawCounts() {
    std::set<int> drawnOnce;
    for (const int chest : DrawnOnce)
        drawnOnce.merge(RowsOfChest(tables.Get<ShopSheet>(chest)));
    for (const RewardSheet& row : tables.GetList<RewardSheet>()) {
        if (drawnOnce.contains(row.id) || row.count == RecordsDrawnFrom(row)) continue;
        Report("RewardSheet", row.id, "count", "a draw gives " + std::to_string(RecordsDrawnFrom(row)));
    }
}

/// Checks that no row pays a random card. It is of its grade only for who owns two of that grade; players
/// raise their cards, and then it is any card, even one that is sold.
void OfferChecker::CheckRandomCards() {
    for (const Reward& reward : rewards) {
        if (reward.type == ShowRewardType::RandomCard)
            Report(reward.sheet, reward.row, "rdTypeList",
                   "sooner or later a random card may be any card; name the card, or give a key");
    }
}

std::vector<OfferChecker::Reward> OfferChecker::RewardsOfChest(int shopRow) const {
    const std::set<int> rows = RowsOfChest(tables.Get<ShopSheet>(shopRow));
    std::vector<Reward> found = rewards;
    std::erase_if(found, [&](const Reward& reward) {
        return reward.sheet != "RewardSheet" || !rows.contains(reward.row);
    });
    return found;
}

void OfferChecker::CheckEpicPool() {
    for (const Reward& reward : RewardsOfChest(EpicPool)) {
        const TrapSheet* card =
            reward.type == ShowRewardType::Card ? tables.Get<TrapSheet>(reward.key) : nullptr;
        if (!card || card->cardQuality != EpicGrade)
            Report(reward.sheet, reward.row, "rdValueKey", std::to_string(reward.key) + " is no epic card");
    }
}

/// Checks the daily offers, which take only the first reward of their draw.
void OfferChecker::CheckDailyOffers() {
    for (int offer = FirstDrawnOffer; offer <= LastDrawnOffer; ++offer) {
        for (const Reward& reward : RewardsOfChest(offer)) {
            if (reward.type == ShowRewardType::RandomEquipmentBluePrint)
                Report(reward.sheet, reward.row, "rdTypeList",
                       "of random blueprints an offer keeps one kind only");
        }
    }
}

void OfferChecker::CheckPacks() {
    for (const PushPack& push : tables.GetList<PushPack>()) {
        for (const int id : push.pack) {
            const PackSheet* pack = tables.Get<PackSheet>(id);
            if (pack && pack->type != ShopOnly && std::ranges::count(PacksWithPage, id) == 0)
                Report("PackSheet", id, "type", "a pack without a page must be of type 3");
        }
    }
    const PackSheet* pack = tables.Get<PackSheet>(LightningPack);
    if (!pack) return;
    const RewardSheet* row = tables.Get<RewardSheet>(Truncate(pack->arg1));
    if (!row || row->rdValueKey.empty() || row->rdValueKey.front() != pack->factor)
        Report("PackSheet", pack->id, "arg1", "its rewards must begin with the card that `factor` names");
}

/// Checks the seals, which say what a pack would cost in the shop.
void OfferChecker::CheckSeals() {
    constexpr int BlessingPack = 14007;  // has no seal, since nothing else sells what it brings
    constexpr int Bargain = 200, Steps = 10;
    for (const PackSheet& pack : tables.GetList<PackSheet>()) {
        if (pack.id == BlessingPack) continue;
        const int worth = PackWorth(tables, pack);
        if (worth < Bargain || pack.valueDisplay != worth / Steps * Steps)
            Report(
                "PackSheet", pack.id, "valueDisplay",
                "the pack is worth " + std::to_string(worth) + "%: say so in tens, and add more below 200%");
    }
}

/// Checks that a product has the same price in all tables, because the store knows only one.
void OfferChecker::CheckPrices() {
    std::map<std::string, float> prices;
    const auto check = [&](std::string_view sheet, int row, const std::string& product, float price) {
        if (!product.empty() && prices.emplace(product, price).first->second != price)
            Report(sheet, row, "paymentID", product + " has another price elsewhere");
    };
    for (const ShopSheet& row : tables.GetList<ShopSheet>())
        check("ShopSheet", row.id, row.paymentID, row.PurchaseConsumptionQuantity1);
    for (const PackSheet& row : tables.GetList<PackSheet>())
        check("PackSheet", row.id, row.paymentID, row.PurchaseConsumptionQuantity);
    for (const SignInPack& row : tables.GetList<SignInPack>())
        check("SignInPack", row.id, row.paymentID, row.PurchaseConsumptionQuantity);
    for (const TimeShop& row : tables.GetList<TimeShop>())
        check("TimeShop", row.id, row.paymentID, row.costCount);
}

/// Checks that gems cost less, the more are bought at once.
void OfferChecker::CheckGemPacks() {
    constexpr int FirstGemPack = 11501, LastGemPack = 11506;
    float mostForADollar = 0.0f;
    for (int id = FirstGemPack; id <= LastGemPack; ++id) {
        const ShopSheet* pack = tables.Get<ShopSheet>(id);
        if (!pack || pack->PurchaseConsumptionQuantity1 <= 0.0f) continue;
        const float forADollar = static_cast<float>(pack->num) / pack->PurchaseConsumptionQuantity1;
        if (forADollar <= mostForADollar)
            Report("ShopSheet", id, "num", "smaller packs are a better bargain");
        mostForADollar = forADollar;
    }
}

/// Checks that the days are numbered without a gap, because the game counts days with a purchase up to the
/// number of rows.
void OfferChecker::CheckRechargeDays() {
    int day = 0;
    for (const TotalRecharge& row : tables.GetList<TotalRecharge>()) {
        if (row.day != ++day)
            Report("TotalRecharge", row.id, "day", "this row is day " + std::to_string(day));
    }
}

/// Checks texts about effects that are fixed in the code.
void OfferChecker::CheckPromises() {
    constexpr int RocketItem = 17012;
    const Equipment* item = tables.Get<Equipment>(RocketItem);
    if (item && item->arg2desc_en.find("50%") == std::string::npos)
        Report("Equipment", RocketItem, "arg2desc", "the rocket's traits cost 50% less");
}

/// Checks talents that protect the heart: an enemy that has entered the portal is gone and isn't sent back.
void OfferChecker::CheckPortalTalents() {
    for (const int id : PortalTalents) {
        const auto* talent = tables.Get<TabulonGenerated::Talent>(id);
        if (!talent) continue;
        for (const auto& [column, word] : WordsForSendingBack) {
            if (FindColumn<std::string>(*talent, column)->find(word) != std::string::npos)
                Report("Talent", id, column, "nobody is sent back from the portal");
        }
    }
}

void OfferChecker::Report(std::string_view sheet, int row, std::string_view column,
                          const std::string& problem) {
    faults.push_back(std::string(sheet) + ", row " + std::to_string(row) + ", " + std::string(column) + ": " +
                     problem);
}
