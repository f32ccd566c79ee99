/*
 * Turns the way of a mission into the page, panel or action it stands for. GoMissionWay first
 * turns away locked dungeons, then closes the mission window where the target needs it, and only
 * then opens the target.
 */
#include "meta/events/missions/MissionWays.h"

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/sound/SoundManager.h"
#include "data/save/PlayerData.h"
#include "menu/MenuView.h"
#include "menu/settings/SettingViewNew.h"
#include "menu/ways/UIGetWays.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "services/facade/SocialManager.h"
#include "ui/UIEvent.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/pages/GUIManager.h"

namespace {

// Sets the menu index first, so that it holds even when no menu exists to open the panel. The
// click event goes out in either case, which lets the bottom bar follow.
void GoChallengeMenu() {
    MenuView::menuIndex = 1;
    if (MenuView* home = MenuView::Find(); home && !home->IsOnlyShowMenu()) home->OpenPanel("ChallengeMenu");
    EventCenter::Broadcast(UIEvent::Menu_Bottom_Click, 1);
    // Visiting marks the feature as read, and the badge is updated after that so that it sees the
    // new state.
    if (Tools::IsUnlockFunction(Feature::EndlessChallenge)) {
        PlayerData::Instance().AddReadFunc(Feature::EndlessChallenge);
        RedDotSystem::Instance().UpdateRedDotState("Menu_ChallengeMode_Root");
    }
    SoundManager::Instance().PlayBGM(SoundDefine::challengeMode_MenuBGM);
}

}  // namespace

void GoMissionWay(MissionWay way) {
    GUIManager& pages = GUIManager::Instance();
    // A weekly mission may lead there before they are unlocked.
    if (way == MissionWay::Dungeons && !Tools::IsUnlockFunction(Feature::GoldDungeon))
        return pages.ShowTipByFunctionNeed(Feature::GoldDungeon);
    // Relies on the order of the enum: None (-2) and Video (-1) lie below ShopGold (0) and keep
    // the window open, as does Binding. A new value placed at the end closes it. Locked dungeons
    // have returned above, so their tip leaves the window open too.
    if (way >= MissionWay::ShopGold && way != MissionWay::Binding) pages.CloseUI(UIName::DailyMissionPopup);
    switch (way) {
        case MissionWay::None:
        // The window was closed above, and for Home that is all there is to do. None does nothing.
        case MissionWay::Home:
            return;
        case MissionWay::Video:
            // The result of the video isn't used here, so the callback is empty.
            return SocialManager::Instance().RewardAdCheckTicket(
                [](bool) {}, DTLogEvent::RewardADScene::dailyMission_WayBtn.name);
        case MissionWay::ShopGold:
            return UIGetWays::GoFunctionPanel("203,g");
        case MissionWay::Cards:
            return pages.ShowUI<MenuView>([](MenuView& home) { home.OnCardClick(false); });
        case MissionWay::ShopCrates:
            return UIGetWays::GoFunctionPanel("203,b");
        case MissionWay::Community:
            UIGetWays::GoToDiscord();  // the mission counts even if this fails
            return DailyMissionManager::ReportCommunityVisit();
        case MissionWay::Heroes:
            return UIGetWays::GoRolePanel();
        case MissionWay::Binding:
            return pages.ShowUI<SettingViewNew>(
                [](SettingViewNew& page) { page.DelayBindingGoogleLaunch(); });
        case MissionWay::IdleRewards:
            return pages.ShowUI(UIName::AFKBonusPopup);
        case MissionWay::QuickIdleRewards:
            // The second page is opened from the callback of the first, because it belongs on top
            // of it.
            return pages.ShowUI(UIName::AFKBonusPopup,
                                [](Object&) { GUIManager::Instance().ShowUI(UIName::QuickAFKBonusPopup); });
        case MissionWay::Challenge:
            return GoChallengeMenu();
        case MissionWay::Dungeons:
            return pages.ShowUI(UIName::DungeonModeView);
        case MissionWay::Blessings:
            return pages.ShowUI(UIName::VideoBuffPackPopup);
        case MissionWay::DailyOffers:
            return UIGetWays::GoFunctionPanel("203,df");
    }
}
