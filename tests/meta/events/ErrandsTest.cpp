#include <gtest/gtest.h>
#include <functional>
#include <map>
#include <set>

#include "battle/modes/dungeon/Dungeon.h"
#include "battle/modes/endless/ChallengeMode.h"
#include "battle/modes/rules/MissionMode.h"
#include "battle/modes/rules/TrapTrade.h"
#include "battle/traps/Trap.h"
#include "core/EventCenter.h"
#include "core/Tools.h"
#include "data/tables/GuideSheets.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/MissionSheets.h"
#include "data/tables/ShopSheets.h"
#include "engine/draw/Camera.h"
#include "engine/system/Input.h"
#include "engine/system/Preferences.h"
#include "engine/ui/RectTransform.h"
#include "menu/MenuView.h"
#include "menu/ways/UIGetWays.h"
#include "meta/campaign/Campaign.h"
#include "meta/events/idle/IdleRewards.h"
#include "meta/events/missions/DailyMission.h"
#include "meta/events/missions/DailyMissionManager.h"
#include "meta/events/missions/MissionWays.h"
#include "meta/events/tasks/MissionTaskSystem.h"
#include "meta/heroes/cards/CardGrowth.h"
#include "meta/heroes/chests/TrapLottery.h"
#include "meta/heroes/roster/Heroes.h"
#include "meta/heroes/talents/TalentTree.h"
#include "meta/shop/goods/Goods.h"
#include "meta/shop/window/ShopRules.h"
#include "services/facade/SocialManager.h"
#include "tests/battle/modes/ModeBattle.h"
#include "ui/UIEvent.h"

namespace {

/// The whole game at its home window, with a player who can pay for everything.
class Errands : public testing::Test {
protected:
    using Kind = DailyMissionType;

    void BootAfterTheLastLevel() {
        Save().chapterProgress = 104;
        Save().missionProgress = 11310;
        Save().missionStar[11001] = 1;
        Boot();
    }
    void Boot() {
        Save().gold = 10'000'000;
        Save().gem = Save().cardGear = 1'000'000;
        PlayerData::Instance().SaveNow();
        game.Restart();
        CloseAllButHome();
    }
    static PlayerDataStruct& Save() { return PlayerData::Instance().data; }
    static RoleType Hero() { return PlayerData::Instance().GetCurRoleType(); }
    static bool RaiseASkill() {
        return Heroes::RaiseSkill(Hero(), Save().roleDatas[Hero()].skillLv.begin()->first);
    }
    static bool LevelACardUp() {
        return std::ranges::any_of(Save().cardCollection,
                                   [](TrapType trap) { return CardGrowth::LevelUp(trap, 1) > 0; });
    }

    static void CloseAllButHome() {
        for (const auto& page : EnumNames<UIName>) {
            if (page.value != UIName::MenuView) GUIManager::Instance().CloseUI(page.value);
        }
    }
    /// Checks that the player is at this place: an open page, or a visible node of the home window that no
    /// page covers.
    void ExpectToBeAt(std::string_view place) {
        game.RunSeconds(0.2f);
        const auto page = std::ranges::find(EnumNames<UIName>, place, &EnumName<UIName>::name);
        if (const Object* node = MenuView::Find()->GetObject().FindBelow(place)) {
            EXPECT_TRUE(node->IsActive()) << place;
            EXPECT_TRUE(MenuView::Find()->GetObject().Rect()->ContainsWorld(node->Rect()->WorldCenter()))
                << place;
            EXPECT_FALSE(ModeBattle::IsOpen(UIName::DailyMissionPopup)) << place;
        } else {
            EXPECT_TRUE(page != EnumNames<UIName>.end() && ModeBattle::IsOpen(page->value)) << place;
        }
        CloseAllButHome();
    }

    /// Gives the player every mission in the table at once.
    static void HaveAllMissions() {
        auto& today = Save().dailyMission.dailyMissionStructs;
        today.clear();
        for (const DailyTasks& row : DataManager::Instance().GetRowDataList<DailyTasks>())
            today.push_back({.sheetId = row.id});
        DailyMissionManager::Instance().LoadMission();
    }
    static std::vector<const DailyMission*> AllMissions() {
        std::vector<const DailyMission*> all;
        const DailyMissionManager& manager = DailyMissionManager::Instance();
        for (const auto* list : {&manager.dmList, &manager.weeklyList}) {
            for (const auto& mission : *list)
                all.push_back(mission.get());
        }
        return all;
    }
    void ExpectToCount(const std::set<Kind>& kinds, const std::function<void()>& deed) {
        std::map<const DailyMission*, int> before;
        for (const DailyMission* mission : AllMissions()) {
            if (kinds.contains(mission->Type())) before[mission] = mission->CurCount();
        }
        deed();
        for (const auto& [mission, count] : before)
            EXPECT_GT(mission->CurCount(), count) << mission->SheetData().desc_en;
    }

    void BeginBattle(GameMode mode, int level) {
        GameManager::Instance().gameMode = mode;
        GameManager::Instance().mission = level;
        game.Open();
        if (ChallengeMode* endless = ChallengeMode::Find()) {
            endless->SelectPiece(0);
            endless->ConfirmPiece();
            endless->CloseWishingPool();
        }
        GUIManager::Instance().CloseUI(UIName::TrapEditView);
        EventCenter::Broadcast(UIEvent::GAME_START);
        game.RunSeconds(0.5f);
    }
    void Win() {
        MapController::Instance().OnGameOver(true, 0, false);
        game.RunSeconds(2.0f);
    }
    void Touch(InputKind kind, const Object& place) {
        InputEvent event;
        event.kind = kind;
        event.position =
            FindMainCamera()->ToScreen(place.Rect() ? place.Rect()->WorldCenter() : place.Position());
        Input::Push(event);
        game.RunFrames(2);
    }
    static Tile& FreeFloor() {
        const auto& tiles = MapController::Instance().GetField().Tiles();
        return **std::ranges::find_if(tiles, [](const Tile* tile) {
            return tile->IsFloorTrapInstallable() && tile->Row() >= tile->field->Height() / 2;
        });
    }

    ModeBattle game{GameMode::Mission};
};

}  // namespace

TEST_F(Errands, EveryMissionCountsWhatItAsksFor) {
    BootAfterTheLastLevel();
    HaveAllMissions();
    const auto go = [this](MissionWay way) {
        return [this, way] {
            GoMissionWay(way);
            game.RunSeconds(0.3f);
            if (way == MissionWay::Binding) CurrentScene().FindObject("yesBtn")->Get<Button>().Click();
            game.RunSeconds(8.0f);
            CloseAllButHome();
        };
    };
    Save().videoTicketCount = 1;
    ExpectToCount({Kind::WatchADS}, go(MissionWay::Video));
    EXPECT_EQ(Save().videoTicketCount, 1) << "a ticket isn't a video";
    ExpectToCount({Kind::JoinDiscord}, go(MissionWay::Community));
    ExpectToCount({Kind::BindingGoogle}, go(MissionWay::Binding));
    ExpectToCount({Kind::UpgradeCardLevel}, LevelACardUp);
    ExpectToCount({Kind::UpgradeRole}, [] { Heroes::Raise(Hero()); });
    ExpectToCount({Kind::UpgradeRoleSkill}, RaiseASkill);
    ExpectToCount({Kind::OpenChestAtWill}, [] { ShopRules::OpenCrate(ShopRules::WoodenCrateRow, false); });
    ExpectToCount({Kind::OpenChestAtWill, Kind::GainCardAtWill}, [] { TrapLottery::Buy(10, false); });
    ExpectToCount({Kind::GainGold},
                  [] { ShopRules::TakeGold(Goods::GetRow<ShopSheet>(ShopRules::FreeGoldRow)); });
    ExpectToCount({Kind::DailyShopConsume},
                  [] { ShopRules::TakeOffer(ShopRules::FreeOfferRow, Save().shopData.dailyOffersItems[0]); });
    ExpectToCount({Kind::QuickAFKBonus}, IdleRewards::TakeQuickForGems);
    ExpectToCount({Kind::UseVideoBuff}, [] { GameManager::Instance().EnableVideoBuff(0); });
    ExpectToCount({Kind::DoneAllMission}, [] {
        for (const auto& mission : DailyMissionManager::Instance().dmList)
            mission->SendReward();
    });

    BeginBattle(GameMode::Mission, 11001);
    ExpectToCount({Kind::UsageRoleSkill}, [this] {
        Touch(InputKind::PointerDown, *CurrentScene().FindObject("skill0"));
        Touch(InputKind::PointerMove, FreeFloor().GetObject());
        Touch(InputKind::PointerUp, FreeFloor().GetObject());
    });
    ExpectToCount({Kind::UpgradeTrapCharacter}, [] {
        Save().cardQuality[TrapType::Spike] = 1;
        GameManager::Instance().bloodStone = 1000;
        const TrapSheet& spikes = *DataManager::Instance().GetTrapSheetByType(TrapType::Spike);
        BuyTrait(*BuyTrap(FreeFloor(), spikes, Direction::Up), 1);
    });
    ExpectToCount({Kind::KillUnit, Kind::MultiKillLaunch, Kind::KillBossAtWill}, [] {
        for (int kill = 0; kill < 30; ++kill)
            ModeBattle::Enemy(UnitType::Peasant).Die(UnitDeathReason::Damage);
        ModeBattle::Enemy(UnitType::MysteriousChallenger).Die(UnitDeathReason::Damage);
    });
    ExpectToCount({Kind::LevelPass, Kind::PerfectLevelPass}, [this] { Win(); });
    BeginBattle(GameMode::Challenge, 11001);
    ExpectToCount({Kind::LevelPassChallenge}, [this] { Win(); });
    const Dungeon dungeon(GameMode::Gold);
    BeginBattle(GameMode::Gold, dungeon.LevelOf(1).id);
    ExpectToCount({Kind::LevelPassDungeon}, [this] { Win(); });

    for (const DailyMission* mission : AllMissions())
        EXPECT_GT(mission->CurCount(), 0) << "nothing above does this: " << mission->SheetData().desc_en;

    HaveAllMissions();
    dungeon.RecordStars(dungeon.LevelOf(1), 3);
    ExpectToCount({Kind::LevelPassDungeon}, [&] { dungeon.Sweep(1); });
    Input::Reset();
}

TEST_F(Errands, TheWinThatOpensTheMissionsIsNotCountedByThem) {
    const int opener =
        DataManager::Instance().GetData<Function>(static_cast<int>(Feature::DailyMissions))->need;
    Save().missionProgress = DataManager::Instance().GetData<Levels>(opener)->Need;
    Boot();
    HaveAllMissions();
    BeginBattle(GameMode::Mission, opener);
    Win();
    EXPECT_EQ(Save().missionStar[opener], 3);
    for (const DailyMission* mission : AllMissions()) {
        const Kind kind = mission->Type();
        if (kind == Kind::LevelPass || kind == Kind::PerfectLevelPass) {
            EXPECT_EQ(mission->CurCount(), 0);
        }
    }
}

TEST_F(Errands, AnAdvertAndAChestAreCountedInTheWriteThatGivesTheirRewards) {
    BootAfterTheLastLevel();
    HaveAllMissions();
    const auto stored = [] { return Preferences::GetText("PLAYER_DATA"); };
    Save().videoTicketCount = 0;
    const NoobSevenDaysStruct before = Save().noobSevenDaysStruct;

    std::string beforeTheDeal, afterTheDeal;
    const auto take = [&](bool) {
        beforeTheDeal = stored();
        ShopRules::TakeFreeGems(nullptr);
        afterTheDeal = stored();
    };
    SocialManager::Instance().RewardAdCheckTicket(take, "gems");
    game.RunSeconds(8.0f);
    EXPECT_EQ(Save().noobSevenDaysStruct.videoNum, before.videoNum + 1);
    EXPECT_TRUE(beforeTheDeal == afterTheDeal) << "the gems were written before the advert was counted";

    MenuView::Find()->OnShopClick(false);
    game.RunSeconds(1.0f);
    CurrentScene().FindObject("equipmentChest")->FindBelow("tenTimesBtn")->Get<Button>().Click();
    EXPECT_EQ(Save().noobSevenDaysStruct.openChestNum, before.openChestNum + 1);
    EXPECT_TRUE(stored() == PlayerData::Instance().ToText()) << "something waits for the frame's end";
}

TEST_F(Errands, TheMainLineCanBeWalkedWithWhatItsOwnLevelsOpen) {
    Boot();
    MissionTaskSystem& tasks = MissionTaskSystem::Instance();
    const DataManager& tables = DataManager::Instance();
    const auto win = [&](int id) {
        const Levels& level = *tables.GetData<Levels>(id);
        EXPECT_TRUE(level.Need < 0 || Campaign::StarsOf(level.Need) > 0);
        EXPECT_TRUE(Campaign::IsVersionOpen(level));
        Save().missionStar[id] = Campaign::FullStars;
        if (level.LevelDifficulty == 1) Save().missionProgress = id;
        if (auto prize = ReadReward(level.ClearanceRewards2)) prize->SendReward();
        return true;
    };
    const auto learn = [] {
        return std::ranges::any_of(TalentTree::Lines(), [](const TalentTree::Line& line) {
            return std::ranges::any_of(line.talents, [](const TalentTree::Row* talent) {
                return TalentTree::IsOpen(*talent) && TalentTree::Learn(*talent);
            });
        });
    };
    const auto winAHarderVersion = [&] {
        const auto isNext = [](const Levels& level) {
            return Campaign::StarsOf(level.id) == 0 && Campaign::IsVersionOpen(level);
        };
        const std::vector<Levels>& levels = tables.GetRowDataList<Levels>();
        const auto next = std::ranges::find_if(levels, isNext);
        return next != levels.end() && win(next->id);
    };
    // In the campaign, tasks about stars and kinds of traps must be done already by working on the others.
    const auto work = [&](const MissionTaskInfoData& task) {
        switch (task.type) {
            case MissionTaskDefine::MissionLevel:
                return win(task.mission->passLevel);
            case MissionTaskDefine::MissionLevelTotalStar:
                return !Campaign::FindNextLevel() && winAHarderVersion();
            case MissionTaskDefine::TrapLevel:
                return LevelACardUp();
            case MissionTaskDefine::RoleLevel:
                return Tools::IsUnlockFunction(Feature::Heroes) && Heroes::Raise(Hero());
            case MissionTaskDefine::RoleSkillLevel:
                return Tools::IsUnlockFunction(Feature::Heroes) && RaiseASkill();
            case MissionTaskDefine::TalentLevel:
                return Tools::IsUnlockFunction(Feature::Talents) && learn();
            case MissionTaskDefine::OpenChest:
                return TrapLottery::Buy(1, false).isDone;
            default:
                return false;
        }
    };
    for (const MissionTasks& row : tables.GetRowDataList<MissionTasks>()) {
        SCOPED_TRACE(row.id);
        ASSERT_EQ(Save().missionTaskId, row.id);
        for (int step = 0; step < row.showTarget && !tasks.UpdateCurrentMission()->IsDone(); ++step)
            ASSERT_TRUE(work(*tasks.UpdateCurrentMission()));
        ASSERT_FALSE(tasks.Claim().rewards.empty());
    }
    EXPECT_FALSE(tasks.UpdateCurrentMission());
}

TEST_F(Errands, EveryWayArrivesFromAnotherTab) {
    BootAfterTheLastLevel();
    MenuView& home = *MenuView::Find();
    const std::pair<const char*, const char*> codes[] = {
        {"203,g", "goldCard"},        {"203,df", "dailyOffersCard"}, {"203,d", "gemsCard"},
        {"203,b", "supplyCrateCard"}, {"203", "ChestCard"},          {"210", "DailyMissionPopup"},
        {"211", "BattlePassView"},    {"213", "PiggyBankPopup"},     {"214", "AFKBonusPopup"},
        {"216", "DungeonModeView"},   {"217", "GrowthFundPanel"},    {"218", "DungeonModeView"},
        {"setting", "SettingViewNew"}};
    for (const auto& [code, place] : codes) {
        UIGetWays::GoShopPack();
        UIGetWays::GoFunctionPanel(code);
        if (place == std::string_view("DungeonModeView")) {
            game.RunFrames(3);
            const char* banner = code == std::string_view("216") ? "goldModeTop" : "cardModeTop";
            EXPECT_TRUE(GUIManager::Instance().GetUI(UIName::DungeonModeView)->FindBelow(banner)->IsActive());
        }
        ExpectToBeAt(place);
    }

    const std::pair<void (*)(), const char*> direct[] = {
        {UIGetWays::GoRolePanel, "RolePanelNew"},
        {UIGetWays::GoEquipMentPanel, "RoleEquipPanel"},
        {UIGetWays::GoTrapPanel, "CardPanel"},
        {UIGetWays::GoShopPack, "packDisplay"},
        {UIGetWays::GoTalentPanel, "TalentView"},
        {UIGetWays::GoShopGems, "gemsCard"},
        {UIGetWays::GoShopChest, "supplyCrateCard"},
        {UIGetWays::GoShopEquipMentChest, "ChestCard"},
        {UIGetWays::GoChapterConfirmView, "ChapterConfirmView"}};
    for (const auto& [go, place] : direct) {
        go();
        ExpectToBeAt(place);
    }

    const std::pair<MissionWay, const char*> ofMissions[] = {
        {MissionWay::ShopGold, "goldCard"},
        {MissionWay::Cards, "CardPanel"},
        {MissionWay::ShopCrates, "supplyCrateCard"},
        {MissionWay::Heroes, "RolePanelNew"},
        {MissionWay::IdleRewards, "AFKBonusPopup"},
        {MissionWay::QuickIdleRewards, "QuickAFKBonusPopup"},
        {MissionWay::Challenge, "ChallengeMenu"},
        {MissionWay::Dungeons, "DungeonModeView"},
        {MissionWay::Blessings, "VideoBuffPackPopup"},
        {MissionWay::DailyOffers, "dailyOffersCard"}};
    for (const auto& [way, place] : ofMissions) {
        home.OnTalentClick(false);
        GUIManager::Instance().ShowUI(UIName::DailyMissionPopup);
        game.RunFrames(2);
        GoMissionWay(way);
        ExpectToBeAt(place);
    }
    MenuView::menuIndex = 0;

    Save().missionProgress = 11004;
    GoMissionWay(MissionWay::Dungeons);
    game.RunFrames(3);
    EXPECT_FALSE(ModeBattle::IsOpen(UIName::DungeonModeView)) << "not before it is unlocked";
}
