// The offers and pages that open by themselves in the menu, one after another.

#include <algorithm>

#include "core/Tools.h"
#include "core/state/GameManager.h"
#include "core/time/DailyTimer.h"
#include "core/time/Packs.h"
#include "core/time/TimerSvc.h"
#include "data/formulas/RandomUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/PackSheets.h"
#include "data/tables/TrapSheets.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "meta/shop/offers/PushedOffers.h"
#include "services/facade/SocialManager.h"
#include "ui/badges/RedDotDataMgr.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"

namespace {

constexpr int LightningPack = 14002;   // offers the trap in its `factor`
constexpr int HeroPack = 14011;        // offers the hero in its `arg1`
constexpr int NeverGenerated = 11201;  // a push row without an offer
constexpr int NeverPushed = 3;         // the type of packs that are only shown in the shop
constexpr std::size_t PackLimit = 9;
constexpr std::size_t ShownInOneRun = 2;

/// The card-assist packs, one for each grade of a card from 0 to 4.
constexpr std::array AssistPacks{14008, 14003, 14004, 14005, 14009};

/// Returns the trap of the lightning pack; `Count` when the tables have no such pack.
TrapType LightningTrap() {
    const PackSheet* pack = FindPack(LightningPack);
    return pack ? DataManager::Instance().GetTrapTypeById(pack->factor) : TrapType::Count;
}

bool IsFullyGrown(TrapType trap) {
    const PlayerData& player = PlayerData::Instance();
    return player.IsCardMaxGrade(trap) && player.IsCardMaxLayer(trap);
}

/// Returns a number to compare cards by: first their rarity, then their level.
int CardValue(TrapType trap) {
    constexpr int gradeWeight = 100'001;
    const TrapSheet* row = DataManager::Instance().GetTrapSheetByType(trap);
    return ((row ? row->cardQuality : 0) + 1) * gradeWeight + PlayerData::Instance().GetTrapLv(trap);
}

void MarkGiftBagUnread() {
    RedDotDataMgr::Store_Tap_GiftBag_Root_isRead = false;
    RedDotSystem::Instance().UpdateRedDotState("Store_GiftBag_Root");
}

/// Returns the page of an offer; None when the offer has ended.
UIName PageOf(const PushItem& item) {
    if (item.pushType == PushType::OtherPage) return item.otherUName;
    const PlayerData& player = PlayerData::Instance();
    const int id = item.packSheet->id;
    if (DailyTimer::IsCardAssist(id)) {
        return player.HasCardAssistPack(item.cardType) ? UIName::SpecialOfferPackPopup : UIName::None;
    }
    if (!player.HasTLPack(id)) return UIName::None;
    switch (id) {
        case NewbiePack:
            return UIName::NewbiePackPopup;
        case LightningPack:
            return UIName::SpecialLightningPackPopup;
        case HeroPack:
            return UIName::RolePackPopup;
        default:
            return UIName::None;
    }
}

}  // namespace

int DailyTimer::GetAssistPackIdByCardGrade(int grade) {
    return grade >= 0 && grade < static_cast<int>(AssistPacks.size()) ? AssistPacks[grade] : -1;
}

bool DailyTimer::IsCardAssist(int packId) {
    return std::find(AssistPacks.begin(), AssistPacks.end(), packId) != AssistPacks.end();
}

// ---- New packs

bool DailyTimer::PackCountLimit() const {
    const PlayerDataStruct& data = PlayerData::Instance().data;
    return data.timeLimitPack.Size() + data.cardAssistPacks.Size() > PackLimit;
}

bool DailyTimer::CanGeneratePack(int packId) const {
    const PlayerData& player = PlayerData::Instance();
    const PackSheet* pack = FindPack(packId);
    if (!pack || player.HasTLPack(packId) || (packId != LightningPack && PackCountLimit())) return false;
    const bool isOpen = Tools::IsUnlockFunction(Feature::Offers);
    switch (packId) {
        case NewbiePack:
            return isOpen && !player.data.newbiePack;
        case LightningPack:
            return isOpen && !player.HasTrap(LightningTrap());
        case HeroPack:
            return !isOpen ||
                   !player.IsUnlockRole(DataManager::Instance().GetRoleTypeBySheetId(Truncate(pack->arg1)));
        default:
            return true;
    }
}

int DailyTimer::ChoosePack(const PushPack& row) const {
    std::vector<int> candidates = row.pack;
    RandomUtility::RandomSort(candidates);
    for (const int candidate : candidates) {
        if (CanGeneratePack(candidate)) return candidate;
        const auto place = std::find(row.pack.begin(), row.pack.end(), candidate) - row.pack.begin();
        const int alternative = place < std::ssize(row.alternatePack) ? row.alternatePack[place] : 0;
        if (alternative <= 0) continue;
        const bool canBe = IsCardAssist(alternative)
                               ? !PlayerData::Instance().HasCardAssistPack(LightningTrap())
                               : CanGeneratePack(alternative);
        if (canBe) return alternative;
    }
    return 0;
}

void DailyTimer::GenPushPack(int pushId) {
    if (!TimerSvc::CheckServerTime() || pushId == NeverGenerated) return;
    const PushPack* row = DataManager::Instance().GetData<PushPack>(pushId);
    const int chosen = row ? ChoosePack(*row) : 0;
    if (chosen == 0) return;
    if (IsCardAssist(chosen)) return GenCardAssistPack(LightningTrap());

    PlayerData::Instance().AddTLPack(chosen);
    MarkGiftBagUnread();
    const PackSheet& pack = *FindPack(chosen);
    if (pack.type == NeverPushed) return;
    AddPack(pack, TrapType::Count);
    SocialManager::Instance().LogEvent("Game_Pack", "Pack" + std::to_string(chosen) + "_Push" +
                                                        std::to_string(pushId) + "_PackPriority" +
                                                        std::to_string(pack.priority));
}

void DailyTimer::GenCardAssistPack(TrapType trap) {
    if (trap != LightningTrap() && PackCountLimit()) return;
    const int packId = PlayerData::Instance().GenerateCAPack(trap);
    if (packId == -1) return Log("已存在相同陷阱助力礼包,或助力礼包不可推送");
    const PackSheet* pack = FindPack(packId);
    if (!pack || pack->type == NeverPushed) return;
    AddPack(*pack, trap);
    MarkGiftBagUnread();
    PlayerData::Instance().Save();
}

void DailyTimer::BuyPackSucceed(int packId) {
    if (packId == NewbiePack) PlayerData::Instance().data.newbiePack = true;
}

// ---- The queue

bool DailyTimer::HasTLPushItem(int packId) const {
    return std::any_of(pushItemList.begin(), pushItemList.end(), [packId](const PushItem& item) {
        return item.packSheet && item.packSheet->id == packId;
    });
}

bool DailyTimer::HasCardAssistPushItem(TrapType trap) const {
    return std::any_of(pushItemList.begin(), pushItemList.end(), [trap](const PushItem& item) {
        return item.pushType == PushType::Pack && item.cardType == trap;
    });
}

void DailyTimer::AddPack(const PackSheet& pack, TrapType trap) {
    PushItem item;
    item.pushType = PushType::Pack;
    item.packSheet = &pack;
    item.cardType = trap;
    item.order = pack.priority;
    AddPushItem(std::move(item));
}

void DailyTimer::AddPushItem(PushItem item) {
    const auto place =
        std::upper_bound(pushItemList.begin(), pushItemList.end(), item,
                         [](const PushItem& a, const PushItem& b) { return a.order < b.order; });
    pushItemList.insert(place, std::move(item));
}

void DailyTimer::AddOtherPushPage(UIName name, int order, std::any extraInfo) {
    const bool isQueued = std::any_of(pushItemList.begin(), pushItemList.end(),
                                      [name](const PushItem& item) { return item.otherUName == name; });
    if (isQueued) return;
    PushItem item;
    item.otherUName = name;
    item.extraInfo = std::move(extraInfo);
    item.order = order;
    AddPushItem(std::move(item));
}

void DailyTimer::AddPrePushCard(TrapType trap, bool isBreak) {
    if (isBreak) {
        prePushBreakCardList.push_back(trap);
    } else if (std::find(prePushCardListd.begin(), prePushCardListd.end(), trap) == prePushCardListd.end()) {
        prePushCardListd.push_back(trap);
    }
}

/// Returns the card whose grade rose last and can still rise, else the most valuable one whose level rose.
TrapType DailyTimer::TakePrePushCard() const {
    const auto broken =
        std::find_if_not(prePushBreakCardList.rbegin(), prePushBreakCardList.rend(), IsFullyGrown);
    if (broken != prePushBreakCardList.rend()) return *broken;
    TrapType best = TrapType::Count;
    for (const TrapType trap : prePushCardListd) {
        if (!IsFullyGrown(trap) && (best == TrapType::Count || CardValue(trap) > CardValue(best)))
            best = trap;
    }
    return best;
}

void DailyTimer::CalculatePrePushCard() {
    if (PackCountLimit()) return;  // the cards stay noted for later
    const TrapType trap = TakePrePushCard();
    prePushBreakCardList.clear();
    prePushCardListd.clear();
    if (trap != TrapType::Count) GenCardAssistPack(trap);
}

// ---- Showing

void DailyTimer::DisplayPushPack() {
    CalculatePrePushCard();
    if (!pushItemList.empty() && !GameManager::Instance().isGuide) GoNextPushItem();
}

Routine DailyTimer::GoNextPushItem() {
    while (pushItemList.size() > ShownInOneRun) {
        Log("Remove Page");
        pushItemList.erase(pushItemList.begin());
    }
    co_await NextFrame();
    co_await Until([] {
        const UIManager& pages = UIManager::Instance();
        return !pages.IsComing(UIName::PurchaseResultPopup) && !pages.IsComing(UIName::FunctionUnlockPopup) &&
               !pages.IsComing(UIName::NewRoleView);
    });
    if (pushItemList.empty() || GameManager::Instance().isGuide) co_return;
    const PushItem item = std::move(pushItemList.back());
    pushItemList.pop_back();
    Open(item);
}

void DailyTimer::Open(const PushItem& item) {
    const UIName page = PageOf(item);
    if (page == UIName::None) return;
    GUIManager::Instance().ShowUI(page, [item](Object& object) {
        PreparePushedPage(object, item);
        auto* window = object.Find<BaseWindow>();
        if (window) window->CloseTickCallBack += {FindInstance(), &DailyTimer::DisplayPushPack};
    });
}
