#include "menu/home/HomeMenuList.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "core/Tools.h"
#include "core/time/DailyTimer.h"
#include "core/time/TimerSvc.h"
#include "data/save/PlayerData.h"
#include "engine/time/FrameTime.h"
#include "engine/ui/Button.h"
#include "menu/MenuView.h"
#include "menu/home/MenuEntry.h"
#include "meta/events/achievements/AchievementSystem.h"
#include "meta/events/sevendays/NoobSevenDaysSystem.h"
#include "meta/events/stars/CollectStarSystem.h"
#include "meta/shop/gifts/TimedGoods.h"
#include "meta/shop/newcomer/NewbieMorePopup.h"
#include "meta/shop/newcomer/NewbiePackInP.h"
#include "meta/shop/offers/OfferPopup.h"
#include "meta/shop/piggy/PiggyBankPopup.h"
#include "online/ranking/RedDot_MenuFightRanking_Root.h"
#include "online/ranking/pages/FightRankingPanel.h"
#include "services/analytics/DTLogEvent.h"
#include "services/facade/SocialManager.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/Notices.h"

namespace {

constexpr float RefreshSeconds = 0.1f;

bool HasNewbiePacksLeft() {
    for (int tier = 0; tier < std::ssize(NewbiePacks::TierFeatures); ++tier) {
        if (NewbiePacks::IsOpen(tier)) return true;
    }
    return false;
}

void MatchColumn(Object& column) {
    bool hasButton = false;
    for (std::size_t i = 0; i < column.ChildCount(); ++i)
        hasButton |= column.Child(i).IsActiveSelf();
    column.SetActive(hasButton);
}

}  // namespace

void HomeMenuList::OnCreate() {
    BaseWindow::OnCreate();
    newbiePacks->Get<Button>("button").onClick.Listen(*this, [this] { NewbiePackMore(); });
    ranking->Get<Button>().onClick.Listen(*this, [] { RankingClick(); });
    piggyBank->Get<Button>().onClick.Listen(*this, [] {
        GUIManager::Instance().ShowUI<PiggyBankPopup>(
            [](PiggyBankPopup& page) { page.SetIAPPackState(BP_IAP_PayClickState::Icon); });
    });
}

void HomeMenuList::OnEnable() {
    CheckFunctionLaunch();
    UpdateAll();
}

void HomeMenuList::OnFrame() {
    udTimer += Time().realDelta;
    if (udTimer >= RefreshSeconds) UpdateAll();
}

void HomeMenuList::CheckFunctionLaunch() {
    for (MenuEntry* entry : GetObject().FindAllInChildren<MenuEntry>())
        entry->MatchUnlock();
    if (!TimerSvc::CheckServerTime()) afkBonus->SetActive(false);
    if (Tools::IsUnlockFunction(Feature::SevenDays)) NoobSevenDaysSystem::Instance().CheckAllMissionStates();
    if (Tools::IsUnlockFunction(Feature::FlashSale)) TimedGoods::Unlock();
}

void HomeMenuList::UpdateAll() {
    udTimer = 0.0f;
    newbiePacks->SetActive(HasNewbiePacksLeft());
    PushNewbiePacks();
    sevenDays->SetActive(NoobSevenDaysSystem::IsRunning());
    achievements->SetActive(AchievementSystem::isUnlock);
    MatchColumn(*leftList);
    MatchColumn(*rightList);
    const int gems = PlayerData::Instance().data.piggyBankCount;
    if (std::exchange(shownPigCount, gems) != gems) pigTxt->SetText(gems);
    const int stars = CollectStarSystem::CalcTotalStar();
    if (std::exchange(shownStars, stars) != stars) starTxt->SetText(stars);
}

void HomeMenuList::PushNewbiePacks() {
    DailyTimer* offers = DailyTimer::FindInstance();
    if (!offers || !Notices::areShown) return;
    std::vector<int>& pushed = PlayerData::Instance().data.isPushNewbiePackV_1_0;
    for (int tier = 0; const Feature feature : NewbiePacks::TierFeatures) {
        const int row = static_cast<int>(feature);
        if (Tools::IsUnlockFunction(feature) && std::ranges::count(pushed, row) == 0) {
            pushed.push_back(row);
            offers->AddOtherPushPage(UIName::NewbiePackInP, std::numeric_limits<int>::max(), tier);
            PlayerData::Instance().Save();
        }
        ++tier;
    }
}

void HomeMenuList::NewbiePackMore() const {
    const std::vector<int> tiers = NewbiePacks::OpenTiers();
    if (tiers.size() == 1) return NewbiePackInP::Open(tiers.front());
    NewbieMorePopup::Open(*newbiePacks->FindBelow("button"));
}

void HomeMenuList::RankingClick() {
    using Type = FightRankingPanel::RankingType;
    FightRankingPanel::Open(MenuView::menuIndex == 1 ? Type::Challenge : Type::Fight);
    RedDot_MenuFightRanking_Root::SetFightRankingRedDotState(true);
}

// ---- Without a button of their own

void HomeMenuList::NewbiePackClick() {
    OfferPopup::Open(UIName::NewbiePackPopup, BP_IAP_PayClickState::Icon);
}

void HomeMenuList::SignInClick() {
    GUIManager::Instance().ShowUI(UIName::SignInPopup);
    PlayerData::Instance().AddReadFunc(Feature::SignIn);
    RedDotSystem::Instance().UpdateRedDotState("Menu_SignIn_Root");
    SocialManager::Instance().LogEvent("Game_UI", "SignIn");
    DTLogEvent::Logui_enter(DTLogEvent::ui_enter::signin);
}

void HomeMenuList::ChainClick() {
    SocialManager::Instance().OpenChainView();
    SocialManager::Instance().LogEvent("Game_UI", "InviteFriend");
    DTLogEvent::Logui_enter(DTLogEvent::ui_enter::inviteFriend);
}
