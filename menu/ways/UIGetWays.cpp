#include "menu/ways/UIGetWays.h"

#include <functional>

#include "core/Tools.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "menu/MenuView.h"
#include "menu/campaign/ChapterConfirmView.h"
#include "menu/dungeons/DungeonModeView.h"
#include "meta/campaign/Campaign.h"
#include "meta/shop/window/ShopView.h"
#include "services/facade/SocialManager.h"
#include "ui/pages/GUIManager.h"

namespace {

constexpr std::pair<std::string_view, ShopSection> ShopWays[] = {
    {"203,g", ShopSection::Gold}, {"203,d", ShopSection::Gems},         {"203,b", ShopSection::Crates},
    {"203", ShopSection::Chests}, {"203,df", ShopSection::DailyOffers},
};
constexpr std::pair<std::string_view, UIName> PageWays[] = {
    {"210", UIName::DailyMissionPopup}, {"211", UIName::BattlePassView},  {"213", UIName::PiggyBankPopup},
    {"214", UIName::AFKBonusPopup},     {"217", UIName::GrowthFundPanel}, {"setting", UIName::SettingViewNew},
};
/// Features, and the nodes in the home window that lead to them.
constexpr std::pair<Feature, std::string_view> HomeTargets[] = {
    {Feature::Talents, "btn5"},
    {Feature::FlashSale, "flashSale"},
    {Feature::NewcomerPacks, "newbiePacks"},
    {Feature::Offers, "offers"},
    {Feature::DailyMissions, "dailyMission"},
    {Feature::PiggyBank, "piggyBank"},
    {Feature::IdleRewards, "afkBonus"},
    {Feature::GoldDungeon, "dungeonMode"},
    {Feature::GrowthFund, "growthFund"},
    {Feature::CardDungeon, "dungeonMode"},
    {Feature::Blessings, "blessings"},
    {Feature::EndlessChallenge, "challengeMode"},
    {Feature::SevenDays, "sevenDays"},
    {Feature::Equipment, "btn4"},
};

void GoDungeon(GameMode mode) {
    GUIManager::Instance().ShowUI<DungeonModeView>([mode](DungeonModeView& page) {
        page.SetDungeonMode(mode);
        page.OpenDifficultyView();
    });
}

void GoHome(std::function<void(MenuView&)> then) {
    GUIManager::Instance().ShowUI<MenuView>(std::move(then));
}

void GoShop(ShopSection section) {
    GoHome([section](MenuView& home) { home.OpenShopViewSetFocus(section); });
}

}  // namespace

void UIGetWays::GoFunctionPanel(std::string_view wayCode) {
    for (const auto& [code, section] : ShopWays) {
        if (code == wayCode) return GoShop(section);
    }
    if (wayCode == "216") return GoDungeon(GameMode::Gold);
    if (wayCode == "218") return GoDungeon(GameMode::Card);
    for (const auto& [code, page] : PageWays) {
        if (code == wayCode) return GUIManager::Instance().ShowUI(page);
    }
}

void UIGetWays::GoRolePanel() {
    GoHome([](MenuView& home) { home.OnRoleClick(true); });
}
void UIGetWays::GoTrapPanel() {
    GoHome([](MenuView& home) { home.OnCardClick(true); });
}
void UIGetWays::GoEquipMentPanel() {
    GoHome([](MenuView& home) { home.OnEquipClick(true); });
}
void UIGetWays::GoTalentPanel() {
    if (!Tools::IsUnlockFunction(Feature::Talents))
        return GUIManager::Instance().ShowTipByFunctionNeed(Feature::Talents);
    GoHome([](MenuView& home) { home.OnTalentClick(true); });
}
void UIGetWays::GoShopChest() {
    GoShop(ShopSection::Crates);
}
void UIGetWays::GoShopGems() {
    GoShop(ShopSection::Gems);
}
void UIGetWays::GoShopPack() {
    GoHome([](MenuView& home) { home.OpenShopViewPackList(); });
}
void UIGetWays::GoShopEquipMentChest() {
    GoShop(ShopSection::Chests);
}

void UIGetWays::GoChapterConfirmView() {
    const Levels* level = Campaign::FindNextLevel();
    if (!level) level = DataManager::Instance().GetData<Levels>(PlayerData::Instance().data.missionProgress);
    if (level) ChapterConfirmView::Open(*level);
}

bool UIGetWays::GoToDiscord() {
    return SocialManager::Instance().OpenCommunity();
}

Object* UIGetWays::GetHomeListTarget(Feature feature) {
    const MenuView* home = MenuView::Find();
    for (const auto& [known, node] : HomeTargets) {
        if (home && known == feature) return home->GetObject().FindBelow(node);
    }
    return nullptr;
}
