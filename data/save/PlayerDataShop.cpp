#include <algorithm>
#include <cstdlib>

#include "core/Tools.h"
#include "core/time/DailyTimer.h"
#include "core/time/TimerSvc.h"
#include "data/formulas/CalcUtility.h"
#include "data/rewards/RewardDraws.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/HeroSheets.h"
#include "data/tables/NeededRow.h"
#include "data/tables/ProfileSheets.h"
#include "data/tables/ShopSheets.h"
#include "engine/base/Numbers.h"
#include "engine/base/Random.h"
#include "online/profile/ProfileLooks.h"
#include "services/facade/SocialManager.h"
#include "ui/badges/RedDotSystem.h"

// Profile, offers and the shop's counters.

namespace {

std::int64_t Now() {
    return Truncate64(TimerSvc::serverTime);
}

bool Has(const std::vector<int>& ids, int id) {
    return std::ranges::find(ids, id) != ids.end();
}

void TellGained(const std::string& event, const std::string& name, const std::string& parameter, int id) {
    SocialManager::Instance().LogEvent(event, name + "_" + std::to_string(id));
    SocialManager::Instance().LogEvent_DIC(parameter, {{parameter, std::int64_t{id}}});
}

}  // namespace

// ---- Profile

PlayerProfile& PlayerData::GetProfile() {
    PlayerProfile& profile = data.profile;
    if (profile.avatarList.empty()) {
        constexpr int FirstAvatar = 16601, FirstFrame = 16801;
        ChangeProfile(FirstAvatar, FirstFrame);
        profile.avatarList.push_back(FirstAvatar);
        if (!HasAvatarFrame(FirstFrame)) profile.avatarFrameList.push_back(FirstFrame);
        Save();
    }
    return profile;
}

bool PlayerData::HasAvatar(int id) const {
    return Has(data.profile.avatarList, id);
}
bool PlayerData::HasAvatarFrame(int id) const {
    return Has(data.profile.avatarFrameList, id);
}

void PlayerData::ChangeProfile(int avatarId, int frameId) {
    ChangeAvatar(avatarId);
    ChangeAvatarFrame(frameId);
}

void PlayerData::AddProfileAvatar(int id) {
    if (HasAvatar(id)) return;
    data.profile.avatarList.push_back(id);
    data.profile.redDotAvatar.push_back(id);
    TellGained("Game_HeadIcon", "HeadIcon", "headicon", id);
    RedDotSystem::Instance().UpdateRedDotState("Menu_ProfileAvatar");
}

void PlayerData::AddProfileFrame(int id) {
    if (HasAvatarFrame(id)) return;
    data.profile.avatarFrameList.push_back(id);
    data.profile.redDotFrame.push_back(id);
    TellGained("Game_HeadFrame", "HeadFrame", "headframe", id);
    RedDotSystem::Instance().UpdateRedDotState("Menu_ProfileFrame");
}

void PlayerData::DetectBindingProfile() {
    const DataManager& tables = DataManager::Instance();
    for (const HeadFrame& frame : tables.GetRowDataList<HeadFrame>()) {
        const int* const stars = data.missionStar.Find(std::atoi(frame.bindingLevel.c_str()));
        if ((stars && *stars > 0) || ProfileLooks::GetProcessData(frame.id).IsDone())
            AddProfileFrame(frame.id);
    }
    for (const HeadIcon& avatar : tables.GetRowDataList<HeadIcon>()) {
        if (avatar.bindingRole >= 1 && IsUnlockRole(tables.GetRoleTypeBySheetId(avatar.bindingRole))) {
            AddProfileAvatar(avatar.id);
        }
    }
    Save();
}

void PlayerData::DetectBindingRoleUnlock() {
    constexpr int ByLevel = 2;
    const DataManager& tables = DataManager::Instance();
    for (const GameRole& hero : tables.GetRowDataList<GameRole>()) {
        const RoleType role = tables.GetRoleTypeBySheetId(hero.id);
        if (hero.UnlockConditions == ByLevel && data.missionStar.Has(Truncate(hero.roleCost)) &&
            !IsUnlockRole(role)) {
            UnlockRole(role);
        }
    }
}

// ---- Offers for a time

void PlayerData::AddTLPack(int sheetId) {
    if (HasTLPack(sheetId) || !Tools::IsUnlockFunction(Feature::Offers)) return;
    data.timeLimitPack[sheetId] = Now();
    Save();
}

std::int64_t PlayerData::GetTLPackTime(int sheetId) const {
    const std::int64_t* const start = data.timeLimitPack.Find(sheetId);
    return start ? *start : 0;
}

void PlayerData::RemoveTLPack(int sheetId) {
    data.timeLimitPack.Remove(sheetId);
    Save();
}

std::int64_t PlayerData::GetCAPackTime(TrapType trap) const {
    const CardAssistPack* const pack = GetCAPack(trap);
    return pack ? pack->time : 0;
}

int PlayerData::GenerateCAPack(TrapType trap) {
    const bool isComplete = IsCardMaxGrade(trap) && IsCardMaxLayer(trap);
    if (HasCardAssistPack(trap) || isComplete || !Tools::IsUnlockFunction(Feature::Offers)) return -1;
    const TrapSheet* const card = DataManager::Instance().GetTrapSheetByType(trap);
    const int pack = card ? DailyTimer::GetAssistPackIdByCardGrade(CalcUtility::GetSheetCardGrade(trap)) : -1;
    if (pack <= 0) return -1;
    data.cardAssistPacks[trap] = {pack, DataManager::Instance().GetTrapIdByType(trap), Now()};
    return pack;
}

void PlayerData::RemoveCaPack() {
    if (data.cardAssistPacks.IsEmpty()) return;
    const TrapType last = (data.cardAssistPacks.end() - 1)->first;
    data.cardAssistPacks.Remove(last);
}

void PlayerData::RemoveCaPack(TrapType trap) {
    data.cardAssistPacks.Remove(trap);
    Save();
}

void PlayerData::UnlockPeriodicPack() {
    data.periodicGiftPackDic.Clear();
    for (const int period : {0, 1, 2})
        data.periodicGiftPackDic[period] = {};
    Save();
}

// ---- Shop

bool PlayerData::JudgeFirstReward(int shopItemId) {
    constexpr int NeverMore = 11616;
    auto& open = data.shopData.firstMultiReward;
    if (!open.Has(shopItemId)) open[shopItemId] = shopItemId != NeverMore;
    return open[shopItemId];
}

void PlayerData::UpdateShopAll() {
    UpdateGoldCardFree();
    UpdateGemCardFree();
    UpdateDailyRefreshCount();
    UpdateDailyItems();
    data.shopData.lastShopUpdateTime = TimerSvc::GetTodayMillisecond();
    Save();
}

void PlayerData::UpdateGoldCardFree() {
    data.shopData.goldRealFreeCount = 1;
    data.shopData.goldCardFreeCoutForDaily = 2;
}

void PlayerData::UpdateGemCardFree() {
    data.shopData.gemFreeCount = 4;
    data.shopData.gemRealFreeCount = 1;
}

void PlayerData::UpdateDailyRefreshCount() {
    data.shopData.dailyRefreshCount = 5;
}

void PlayerData::UpdateDailyItems() {
    constexpr int FreeOffer = 11561, LastOffer = 11566;
    ShopData& shop = data.shopData;
    shop.dailyOffersItems.clear();
    shop.dailyOffersMark.Clear();
    shop.dailyOffersFreeCount = 3;

    const auto& free = NeededRow<ShopSheet>(FreeOffer);
    shop.dailyOffersItems.push_back(GameRandom().Value() >= 0.5f
                                        ? ShowRewardData(ShowRewardType::Gold, -1, free.Gold)
                                        : ShowRewardData(ShowRewardType::Gem, -1, free.Diamond));
    shop.dailyOffersMark[FreeOffer] = false;
    for (int row = FreeOffer + 1; row <= LastOffer; ++row) {
        const std::vector<ShowRewardData> drawn = Tools::GetChestRewardByShopSheetId(row, {.count = 1});
        if (drawn.empty()) continue;
        shop.dailyOffersItems.push_back(drawn.front());
        shop.dailyOffersMark[row] = false;
    }
    RedDotSystem::Instance().UpdateRedDotState("Store_DailyOffers_FreeGift");
}

int PlayerData::GetFlashSaleItemCount(int id) const {
    const int* const bought = data.flashSaleData.buyPairs.Find(id);
    return bought ? *bought : 0;
}

void PlayerData::UpdateFlashSale() {
    data.flashSaleData.CDTime = TimerSvc::GetTodayMillisecond();
    data.flashSaleData.buyPairs.Clear();
}

AFKData& PlayerData::GetAFKData() {
    constexpr int Cards = static_cast<int>(ShowRewardType::Card);
    data.afkData.abk.Remove(Cards);
    data.afkData.qabk.Remove(Cards);
    return data.afkData;
}
