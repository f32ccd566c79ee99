#include <gtest/gtest.h>

#include "battle/BattlePages.h"
#include "battle/map/controller/CameraMove.h"
#include "battle/map/controller/MapController.h"
#include "battle/map/field/Field.h"
#include "battle/modes/BattleScreens.h"
#include "battle/modes/hud/GameView.h"
#include "battle/modes/hud/MultiKillUI.h"
#include "battle/modes/hud/RebornPopup.h"
#include "battle/modes/hud/WaveBar.h"
#include "battle/modes/loadout/TrapEditView.h"
#include "battle/modes/result/GameOverView.h"
#include "battle/modes/ring/BuildingPopup.h"
#include "battle/modes/ring/RingCell.h"
#include "battle/modes/rules/AbandonedBattle.h"
#include "battle/modes/rules/BattleReports.h"
#include "battle/modes/rules/BattleResult.h"
#include "battle/modes/rules/MissionMode.h"
#include "battle/modes/rules/TrapLoadout.h"
#include "battle/modes/rules/TrapTrade.h"
#include "battle/traps/Trap.h"
#include "battle/units/Unit.h"
#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/boot/SceneRegistry.h"
#include "core/state/GameManager.h"
#include "data/formulas/AllAbility.h"
#include "data/formulas/CalcUtility.h"
#include "data/formulas/RoleAbility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/ModeSheets.h"
#include "data/tables/NeededRow.h"
#include "data/tables/TrapSheets.h"
#include "data/tables/UnitSheets.h"
#include "engine/base/Random.h"
#include "engine/draw/Camera.h"
#include "engine/system/Input.h"
#include "engine/system/Languages.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Newcomers.h"
#include "meta/heroes/cards/NewTrapView.h"
#include "services/ads/AdLayer.h"
#include "services/facade/SocialManager.h"
#include "tests/ExpectedErrors.h"
#include "tests/TestGame.h"
#include "tests/TestServices.h"
#include "ui/UIEvent.h"
#include "ui/common/AboveTopCanvasManager.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"

namespace {

/// The first level with all its pages, after the camera has shown the map.
class Modes : public testing::Test {
protected:
    Modes() {
        game.BeginPlaying();
        GetBattlePages() = BattleScreens::Pages();
        OpenScene("GameScene");
        game.RunSeconds(2.3f);
    }
    ~Modes() override {
        GetBattlePages() = {};
        Input::Reset();
    }

    template <class Page>
    Page& PageOf(UIName name) {
        return *GUIManager::Instance().GetUI(name)->Find<Page>();
    }
    Field& TheField() { return MapController::Instance().GetField(); }
    const TrapSheet& Row(TrapType type) { return *DataManager::Instance().GetTrapSheetByType(type); }
    /// Gives a floor tile without anything on it.
    TileBase& FreeFloor() {
        for (Tile* tile : TheField().Tiles()) {
            if (tile->IsFloorTrapInstallable() && !tile->IsNearStart) return *tile;
        }
        throw std::runtime_error("the map has no free floor");
    }

    TestGame game;
    GameManager& manager = GameManager::Instance();
    PlayerDataStruct& save = PlayerData::Instance().data;
};

}  // namespace

TEST_F(Modes, AWinIsSettledOnceAndByItsStars) {
    const Levels& level = *MapController::Instance().missionData;
    manager.missionExp = 30;
    const std::int64_t exp = save.exp;
    std::int64_t gold = save.gold, gem = save.gem;

    MapController::Instance().battle.analytic.CurMaxMultiKillCount = 0;
    manager.SetHeart(manager.HeartMax / 4);
    const BattleResult lost = SettleBattle(false);
    EXPECT_EQ(lost.levelStarNum, 0);
    EXPECT_EQ(save.gold, gold + level.FailureReward);
    EXPECT_FALSE(save.missionStar.Has(level.id));
    EXPECT_EQ(save.exp, exp);

    gold = save.gold;
    const BattleResult first = SettleBattle(true);  // with few hearts left, which gives one star
    EXPECT_EQ(first.levelStarNum, 1);
    EXPECT_TRUE(first.reward.isFirstWin);
    EXPECT_EQ(save.gold, gold + std::stoi(level.ClearanceRewards1));
    EXPECT_EQ(save.gem, gem);
    EXPECT_EQ(save.missionProgress, level.id);
    EXPECT_EQ(save.exp, exp + 30);
    EXPECT_EQ(Preferences::GetText("PLAYER_DATA"), PlayerData::Instance().ToText()) << "already stored";

    gold = save.gold;
    manager.SetHeart(manager.HeartMax);
    const BattleResult perfect = SettleBattle(true);
    EXPECT_EQ(perfect.levelStarNum, 3);
    EXPECT_FALSE(perfect.reward.isFirstWin);
    EXPECT_EQ(perfect.reward.resultGold, level.victoryReward);
    EXPECT_EQ(save.gem, gem + level.ThreeStarRewards1);

    gem = save.gem;
    SettleBattle(true);
    EXPECT_EQ(save.gem, gem) << "three stars pay once";
}

TEST_F(Modes, AFirstWinBringsTheGemsAndCogsThatItsResultShows) {
    const auto& level = NeededRow<Levels>(11105);
    MapController::Instance().missionData = &level;
    const std::int64_t gems = save.gem;
    int cogs = save.cardGear;
    const BattleReward won = SettleBattle(true).reward;
    for (const ShowRewardData& reward : won.rewards)
        cogs += reward.rewardType == ShowRewardType::CardGear ? reward.rdValue : 0;
    EXPECT_EQ(save.cardGear, cogs);
    EXPECT_EQ(save.gem, gems + won.perfectGem + ReadReward(level.ClearanceRewards2)->rdValue);
}

TEST_F(Modes, TheKillsThatWinTheBattleCountForItsStars) {
    MapController& battle = MapController::Instance();
    const UnitSheet& peasant = *DataManager::Instance().GetUnitSheetByType(UnitType::Peasant);
    for (int i = 0; i < 12; ++i)
        battle.SpawnMonsterByPosition(peasant, FreeFloor().GetObject().Position(), 0, nullptr, true)
            ->Die(UnitDeathReason::Damage);
    battle.OnGameOver(true, 1500, false);
    game.RunSeconds(1.6f);
    EXPECT_EQ(battle.battle.analytic.CurMaxMultiKillCount, 12);
}

TEST_F(Modes, AChainAsLongAsAStarAsksForEarnsIt) {
    constexpr int killChain = 3;
    MapController& battle = MapController::Instance();
    const DataManager& tables = DataManager::Instance();
    const UnitSheet& peasant = *tables.GetUnitSheetByType(UnitType::Peasant);
    manager.SetGameState(GameStateStruct::Gaming);
    for (const LevelVictoryConditions& star : tables.GetRowDataList<LevelVictoryConditions>()) {
        if (star.type != killChain) continue;
        battle.battle.analytic.CurMaxMultiKillCount = 0;
        for (int i = 0; i < Truncate(star.param1); ++i)
            battle.SpawnMonsterByPosition(peasant, FreeFloor().GetObject().Position(), 0, nullptr, true)
                ->Die(UnitDeathReason::Damage);
        game.RunSeconds(2.1f);
        EXPECT_TRUE(IsStarConditionMet(star)) << star.desc_en;
    }
}

TEST_F(Modes, ThePiggyBankFillsAfterTheNewTrapWasSeen) {
    save.missionProgress = 11010;
    BattleResult won;
    won.isWin = true;
    won.lastLevel = save.level;
    won.reward.newTrap = &Row(TrapType::Tar);
    GUIManager::Instance().ShowUI<GameOverView>([&](GameOverView& page) { page.Init(won); });
    for (int step = 0; step < 20 && !GUIManager::Instance().FindUI<NewTrapView>(); ++step)
        game.RunSeconds(0.5f);
    const Object& page = *GUIManager::Instance().GetUI(UIName::GameOverView);
    const Object& piggy = *page.FindBelow("piggyBankPopup");
    EXPECT_FALSE(piggy.IsActive());
    PageOf<NewTrapView>(UIName::NewTrapView).Hide();
    EXPECT_TRUE(piggy.IsActive());
    for (int frame = 0; frame < 300 && piggy.IsActive(); ++frame)
        game.RunFrames(1);
    EXPECT_TRUE(IsGuarded(*page.FindBelow("againBtn"))) << "a tap on the pig pays for no battle";
}

TEST_F(Modes, WhatIsTakenAlongIsCountedFromOne) {
    TestServices services;
    save.equipTraps = {TrapType::Dart};
    ReportLoadout();
    ReportLoadout();
    EXPECT_EQ(services.events.Texts("Game_Trap"),
              (std::vector<std::string>{"Trap5001_EquipCount1", "Trap5001_EquipCount2"}));
}

TEST_F(Modes, ATrapIsPaidWhenItStands) {
    const TrapSheet& spikes = Row(TrapType::Spike);
    const int price = CalcUtility::CalculateTrapCost(TrapType::Spike);
    TileBase& tile = FreeFloor();

    manager.bloodStone = price - 1;
    EXPECT_EQ(BuyTrap(tile, spikes, Direction::Up), nullptr);
    EXPECT_EQ(manager.bloodStone, price - 1);

    manager.bloodStone = 1000;
    Trap* trap = BuyTrap(tile, spikes, Direction::Up);
    ASSERT_NE(trap, nullptr);
    EXPECT_EQ(manager.bloodStone, 1000 - price);
    EXPECT_EQ(BuyTrap(tile, spikes, Direction::Up), nullptr) << "the place is taken";
    EXPECT_EQ(manager.bloodStone, 1000 - price);

    EXPECT_EQ(BuyTrait(*trap, 1), TraitSale::Locked) << "a card of the lowest grade learns nothing";
    save.cardQuality[TrapType::Spike] = 1;
    manager.bloodStone = 0;
    EXPECT_EQ(BuyTrait(*trap, 1), TraitSale::TooDear);
    manager.bloodStone = 1000;
    EXPECT_EQ(BuyTrait(*trap, 1), TraitSale::Done);
    EXPECT_EQ(BuyTrait(*trap, 1), TraitSale::Locked);

    const int paid = trap->trapData.goldPrice;
    EXPECT_EQ(paid, price + 1000 - manager.bloodStone);
    manager.SetGameState(GameStateStruct::Gaming);
    manager.bloodStone = 0;
    EXPECT_TRUE(SellTrap(tile));
    EXPECT_EQ(manager.bloodStone, CalcUtility::CalculateSellTrapGold(paid));
    EXPECT_LT(manager.bloodStone, paid);
    EXPECT_FALSE(SellTrap(tile));
}

TEST_F(Modes, ABarricadeThatBreaksOnWhoeverStoodThereIsPaidToo) {
    TileBase& tile = FreeFloor();
    const UnitSheet& ram = *DataManager::Instance().GetUnitSheetByType(UnitType::Ram);
    MapController::Instance().SpawnMonsterByPosition(ram, tile.GetObject().Position(), 0, nullptr, true);
    const int price = CalcUtility::CalculateTrapCost(TrapType::Barricade);
    manager.bloodStone = 1000;
    EXPECT_EQ(BuyTrap(tile, Row(TrapType::Barricade), Direction::Up), nullptr);
    EXPECT_EQ(manager.bloodStone, 1000 - price);
}

TEST_F(Modes, OwnAndLentTrapsShareThePlaces) {
    TrapLoadout loadout;
    loadout.equipTrapMax = 3;
    save.equipTraps = {TrapType::Dart, TrapType::Spike};
    const TrapLoadout::TryTrapData lent = {TrapType::Lightning, 9, 3};
    EXPECT_TRUE(loadout.Toggle(lent));
    EXPECT_FALSE(loadout.Toggle(TrapType::Push)) << "no place left";
    EXPECT_EQ(GetTrapGrade(TrapType::Lightning), 3);
    EXPECT_TRUE(loadout.Toggle(TrapType::Dart));
    EXPECT_TRUE(loadout.Toggle(TrapType::Push));
    EXPECT_EQ(save.equipTraps, (std::vector{TrapType::Spike, TrapType::Push}));

    Levels level;
    level.trialTrap = {5001, 5004, 5006, 5009, 0};
    level.trapLevel = level.trapQuality = {1, 2, 3, 4, 5};
    const auto offers = TrapLoadout::DrawOffers(level);
    ASSERT_EQ(offers.size(), 2u);
    for (const auto& offer : offers)
        EXPECT_FALSE(PlayerData::Instance().HasTrap(offer.trapType));
}

TEST_F(Modes, ACardIsNewUntilItIsTapped) {
    save.equipTraps = {TrapType::Dart};
    TrapLoadout::MarkSeen(TrapType::Lightning);
    EXPECT_TRUE(TrapLoadout::IsNew(TrapType::Lightning)) << "it was only lent before";
    TrapLoadout::MarkSeen(TrapType::Lightning);
    EXPECT_FALSE(TrapLoadout::IsNew(TrapType::Lightning));
    EXPECT_FALSE(TrapLoadout::IsNew(TrapType::Dart));
}

TEST_F(Modes, TheLessonAboutCardsGoesOnWhenOneIsTapped) {
    GUIManager::Instance().ShowUI(UIName::GuideView);
    PageOf<GameView>(UIName::GameView).OpenTrapEditView();
    game.RunFrames(3);
    const int& steps = manager.guideStep = 1;  // this step only blocks other buttons
    manager.isGuide = true;
    Button& card = *PageOf<TrapEditView>(UIName::TrapEditView)
                        .GetObject()
                        .FindInChildren<ListView>()
                        ->FindCell(0)
                        ->Find<Button>();
    manager.guideType = GuideType::Talent;
    card.Click();
    EXPECT_EQ(steps, 1);
    manager.guideType = GuideType::Card;
    card.Click();
    EXPECT_EQ(steps, 2);
    manager.GuideOver();
}

TEST_F(Modes, TheTutorialFindsWhatItPointsAt) {
    const auto ask = [](Component& page, std::string_view operation, std::string text) {
        const std::vector<std::string> texts{std::move(text)};
        return CallOperation(page, operation, texts);
    };
    GameView& hud = PageOf<GameView>(UIName::GameView);
    hud.OpenTrapEditView();
    game.RunFrames(3);
    TrapEditView& loadout = PageOf<TrapEditView>(UIName::TrapEditView);
    const bool wasEquipped = TrapLoadout::IsEquipped(TrapType::Spike);
    for (const bool isEquipped : {!wasEquipped, wasEquipped}) {
        ask(loadout, "GetCardCell", "Spike")->Get<Button>().Click();
        EXPECT_EQ(TrapLoadout::IsEquipped(TrapType::Spike), isEquipped);
    }
    CallOperation(loadout, "BtnClose")->Get<Button>().Click();

    TileBase& floor = FreeFloor();
    GetBattlePages().ShowBuild(floor, false, false);
    game.RunSeconds(0.5f);
    BuildingPopup& ring = PageOf<BuildingPopup>(UIName::BuildingPopup);
    EXPECT_EQ(ask(ring, "GetTrapCellByString", "Dart"), nullptr) << "it belongs on a wall";
    EXPECT_EQ(ask(ring, "GetArrowRectByString", "6"), &ring.GetObject().FindBelow("directionBtns")->Child(0));
    ask(ring, "GetTrapCellByString", "Spike")->Get<Button>().Click();
    ASSERT_TRUE(floor.InstalledTrap);
    GetBattlePages().ShowUpgrade(floor);
    game.RunSeconds(0.5f);
    EXPECT_NE(ask(ring, "GetUpgradeCellByString", "1"), nullptr);
    EXPECT_EQ(ask(ring, "GetUpgradeCellByString", "2"), nullptr);

    floor.InstalledTrap->curCoolDown = 0.0f;
    ask(hud, "DoNextWavePopupInGuide", "");
    EXPECT_TRUE(floor.InstalledTrap->IsCoolDone());
}

TEST_F(Modes, TheLoadoutsShelfHasRoomForCardsOnATablet) {
    const Vec2 phone = ScreenSize();
    SetScreenSize({1536.0f, 2048.0f});
    PageOf<GameView>(UIName::GameView).OpenTrapEditView();
    game.RunSeconds(0.5f);
    const Object& page = PageOf<TrapEditView>(UIName::TrapEditView).GetObject();
    EXPECT_GT(page.FindBelow("shelf")->Rect()->Height(), 2.0f * page.FindBelow("slot1")->Rect()->Height());
    SetScreenSize(phone);
}

TEST_F(Modes, TheColumnShowsWhatTheLoadoutLeft) {
    Object& page = PageOf<GameView>(UIName::GameView).GetObject();
    Object& column = *page.FindBelow("trapList");
    Object& bubble = *page.FindBelow("descPanel");
    PlayerData::Instance().data.equipTraps = {TrapType::Spike, TrapType::Dart};
    PageOf<GameView>(UIName::GameView).OpenTrapEditView();
    game.RunFrames(2);
    PageOf<TrapEditView>(UIName::TrapEditView).Hide();
    game.RunSeconds(0.5f);
    EXPECT_FALSE(column.IsActiveSelf());
    page.FindBelow("trapBtn")->Find<Button>()->Click();
    EXPECT_TRUE(column.IsActiveSelf());
    EXPECT_EQ(column.Child(1).FindInChildren<Puppet>()->Figure(), "Dart");
    EXPECT_FALSE(column.Child(2).IsActiveSelf());

    column.Child(1).Find<Button>()->Click();
    page.FindBelow("StartBtn")->Find<Button>()->Click();
    EXPECT_FALSE(bubble.IsActiveSelf()) << "any button closes it";
    column.Child(1).Find<Button>()->Click();
    EXPECT_TRUE(bubble.IsActiveSelf());
    EXPECT_EQ(bubble.FindBelow("title")->Find<Text>()->GetText(),
              Tools::GetLanguageText(Row(TrapType::Dart), "trapName"));
    page.FindBelow("trapBtn")->Find<Button>()->Click();
    EXPECT_FALSE(bubble.IsActiveSelf());
}

TEST_F(Modes, TimeAlwaysReturnsToTheChosenSpeed) {
    GameView& page = PageOf<GameView>(UIName::GameView);
    manager.SetGameState(GameStateStruct::Gaming);
    manager.ChooseSpeed(GameManager::SpeedType::two);
    BuildingPopup::DownTimeScale(true);
    EXPECT_FLOAT_EQ(manager.TimeScale(), GameManager::DOWN_TIMESCALE);
    page.DoGamePause();
    BuildingPopup::DownTimeScale(false);
    EXPECT_TRUE(manager.IsPause()) << "the ring doesn't end a pause";
    page.DoGamePause();
    EXPECT_FLOAT_EQ(manager.TimeScale(), 2.0f);
}

TEST_F(Modes, TimeGoesOnWhenTheLastHoldIsGone) {
    EventCenter::Broadcast(UIEvent::GAME_START);
    PauseHold page = manager.HoldPause();
    PageOf<GameView>(UIName::GameView).DoGamePause();
    GUIManager::Instance().GetUI(UIName::GameView)->FindBelow("speedBtn")->Find<Button>()->Click();
    EXPECT_FALSE(manager.IsPlayerPause());
    EXPECT_TRUE(manager.IsPause()) << "the speed button ends the player's pause alone";
    page = {};
    EXPECT_FLOAT_EQ(manager.TimeScale(), 2.0f);
}

TEST_F(Modes, NoPauseOutlastsTheBattle) {
    manager.SetGameState(GameStateStruct::Gaming);
    const PauseHold page = manager.HoldPause();
    MapController::Instance().OnGameOver(true, 1500, false);
    game.RunFrames(1);
    PageOf<GameView>(UIName::GameView).DoGamePause();  // the player has tapped just before the end
    game.RunSeconds(2.0f);
    EXPECT_TRUE(UIManager::Instance().IsOpen(UIName::GameOverView));
}

TEST_F(Modes, TheBattleStandsStillBehindItsSettingsAndTheirQuestions) {
    const auto click = [](UIName page, const char* button) {
        GUIManager::Instance().GetUI(page)->FindBelow(button)->Get<Button>().Click();
    };
    manager.SetGameState(GameStateStruct::Gaming);
    click(UIName::GameView, "settingBtn");
    game.RunFrames(2);
    click(UIName::SettingViewNew, "HomeButton");
    game.RunFrames(2);
    const float before = manager.gameTime;
    game.RunSeconds(1.0f);
    EXPECT_EQ(manager.gameTime, before);
    click(UIName::ConfirmView, "keepBtn");
    EXPECT_TRUE(manager.IsPause());
    click(UIName::SettingViewNew, "ContinueButton");
    EXPECT_FALSE(manager.IsPause());
}

TEST_F(Modes, SettingsDoNotOpenOverTheEndOfTheBattle) {
    manager.SetGameState(GameStateStruct::Gaming);
    GUIManager::Instance().GetUI(UIName::GameView)->FindBelow("settingBtn")->Get<Button>().Click();
    MapController::Instance().OnGameOver(true, 0, false);
    game.RunSeconds(0.5f);
    EXPECT_TRUE(UIManager::Instance().IsOpen(UIName::GameOverView));
    EXPECT_FALSE(UIManager::Instance().IsOpen(UIName::SettingViewNew));
}

TEST_F(Modes, SettingsThatARevivePushedAsideHoldNoPause) {
    manager.SetGameState(GameStateStruct::Gaming);
    GUIManager::Instance().GetUI(UIName::GameView)->FindBelow("settingBtn")->Get<Button>().Click();
    MapController::Instance().OnGameOver(false, 0, false);
    game.RunFrames(3);
    MapController::Instance().Reborn();
    GUIManager::Instance().CloseUI(UIName::RebornPopup);
    EXPECT_FALSE(manager.IsPause());
}

TEST_F(Modes, TheFlightOverTheMapCannotBePaused) {
    OpenScene("GameScene");
    game.RunFrames(2);
    PageOf<GameView>(UIName::GameView).DoGamePause();
    game.RunSeconds(2.3f);
    EXPECT_EQ(manager.GameState(), GameStateStruct::Waiting);
}

TEST_F(Modes, ALentTrapIsEnoughToStart) {
    save.equipTraps.clear();
    EventCenter::Broadcast(UIEvent::GAME_START);
    EXPECT_EQ(manager.GameState(), GameStateStruct::Waiting);
    manager.tryTrapDatas.push_back({TrapType::Tar, 1, 0});
    EventCenter::Broadcast(UIEvent::GAME_START);
    EXPECT_EQ(manager.GameState(), GameStateStruct::Gaming);
}

TEST_F(Modes, TheFirstBattleHasTheHeartsOfTheBlessingsAndNothingOfTheOneBefore) {
    const int plain = manager.Heart();
    const std::int64_t stones = manager.bloodStone;
    save.videoCount = 100'000;
    manager.bloodStone = manager.missionExp = manager.rageCount = 9999;
    manager.TrapBuildCountRise(TrapType::Dart);
    OpenScene("GameScene");
    game.RunFrames(3);
    EXPECT_GT(manager.Heart(), plain);
    EXPECT_EQ(manager.bloodStone, stones);
    EXPECT_EQ(manager.missionExp + manager.rageCount + manager.GetTrapBuildCount(TrapType::Dart), 0);
    save.videoCount = 0;
    manager.MatchVideoBuff();
}

TEST_F(Modes, TrapsOfTheLastBattleMakeNoneDearerAtHome) {
    const int price = CalcUtility::CalculateTrapCost(TrapType::Dart);
    for (int i = 0; i < 5; ++i)
        manager.TrapBuildCountRise(TrapType::Dart);
    EXPECT_GT(CalcUtility::CalculateTrapCost(TrapType::Dart), price);
    OpenScene("Menu");
    game.RunFrames(1);
    EXPECT_EQ(CalcUtility::CalculateTrapCost(TrapType::Dart), price);
}

TEST_F(Modes, TheBattlePausesWhenTheProgramIsLeft) {
    manager.SetGameState(GameStateStruct::Gaming);
    Input::Push({.kind = InputKind::Background});
    game.RunFrames(1);
    EXPECT_TRUE(manager.IsPause());
    Input::Push({.kind = InputKind::Foreground});
    game.RunFrames(1);
    EXPECT_TRUE(manager.IsPause()) << "until the player is ready";
}

TEST_F(Modes, AHandThatIsStillBuildingDoesNotGiveTheRevivalUp) {
    const auto touch = [this](const Object& node) {
        const Vec2 place = FindMainCamera()->ToScreen(node.Rect()->WorldCenter());
        for (const InputKind kind : {InputKind::PointerDown, InputKind::PointerUp}) {
            Input::Push({.kind = kind, .position = place});
            game.RunFrames(1);
        }
    };
    manager.SetGameState(GameStateStruct::Gaming);
    MapController::Instance().OnGameOver(false, 0, false);
    game.RunFrames(3);
    const Object& page = PageOf<RebornPopup>(UIName::RebornPopup).GetObject();
    const Object& giveUp = *page.FindBelow("giveUp");  // lies on the background
    for (int tap = 0; tap < 3; ++tap) {
        game.RunSeconds(0.6f);
        touch(giveUp);
        ASSERT_TRUE(page.IsActive());
        EXPECT_FALSE(giveUp.IsActive());
        EXPECT_FALSE(IsGuarded(*page.FindBelow("button")));
    }
    game.RunSeconds(1.0f);
    EXPECT_TRUE(giveUp.IsActive());
    touch(giveUp);
    EXPECT_FALSE(page.IsActive());
}

TEST_F(Modes, ALostBattleCanBeSavedOnce) {
    MapController& battle = MapController::Instance();
    RoleAbility::values.m_RoleHpAbility = 78;  // a late hero's
    manager.SetGameState(GameStateStruct::Gaming);
    manager.SetHeart(0);
    battle.OnGameOver(false, 0, false);
    game.RunSeconds(5.0f);
    EXPECT_TRUE(manager.IsPause());
    EXPECT_FALSE(battle.isFinal);
    auto& offer = PageOf<RebornPopup>(UIName::RebornPopup);
    const Object& hearts = *offer.GetObject().FindBelow("hearts");
    EXPECT_EQ(hearts.ChildCount(), 26);
    const Object& last = hearts.Child(hearts.ChildCount() - 1);
    EXPECT_TRUE(hearts.Rect()->ContainsWorld(last.Rect()->WorldCenter()));
    battle.Reborn();
    offer.Hide();
    EXPECT_EQ(manager.Heart(), 26);
    EXPECT_FLOAT_EQ(manager.TimeScale(), 1.0f);

    manager.SetHeart(0);
    battle.OnGameOver(false, 0, false);
    EXPECT_TRUE(battle.isFinal) << "there is no second offer";
    const std::int64_t gold = save.gold;
    game.RunSeconds(0.5f);
    EXPECT_GT(save.gold, gold) << "the result is settled before it is shown";
    game.RunSeconds(6.0f);
    EXPECT_EQ(Preferences::GetInt("GameTimeStep"), 0) << "the menu would report an abandoned battle";
}

TEST_F(Modes, AnOfferThatRunsOutEndsTheBattle) {
    manager.SetGameState(GameStateStruct::Gaming);
    manager.SetHeart(0);
    MapController::Instance().OnGameOver(false, 0, false);
    game.RunSeconds(9.5f);
    EXPECT_FALSE(MapController::Instance().isFinal);
    game.RunSeconds(1.0f);
    EXPECT_TRUE(MapController::Instance().isFinal);
    EXPECT_EQ(manager.GameState(), GameStateStruct::Over);
}

TEST_F(Modes, WhatATrapHasLearntIsExplainedAndNotBought) {
    save.cardQuality[TrapType::Spike] = 4;
    manager.bloodStone = 100'000;
    TileBase& tile = FreeFloor();
    Trap& trap = *BuyTrap(tile, Row(TrapType::Spike), Direction::Up);
    trap.UpGradeTier(1, 2, 0);
    GetBattlePages().ShowUpgrade(tile);
    game.RunSeconds(0.5f);
    Object& page = *GUIManager::Instance().GetUI(UIName::BuildingPopup);
    const auto tap = [&page](std::string_view name) { page.FindBelow(name)->Find<Button>()->Click(); };
    const Object& explanation = *page.FindBelow("detailPanel");

    tap("tier2");
    EXPECT_FALSE(explanation.IsActive()) << "nothing is learnt there";
    tap("trait1");
    tap("tier1");
    EXPECT_TRUE(explanation.IsActive());
    EXPECT_EQ(page.FindBelow("detailName")->Find<Text>()->GetText(),
              Tools::GetLanguageText(*trap.GetTrapCharacter(1, 2), "characterName"));
    tap("trait1");
    EXPECT_EQ(trap.Tier(), 1) << "chosen anew, not bought";
    tap("trait1");
    EXPECT_EQ(trap.Tier(), 2);
}

TEST_F(Modes, AHeldTrapExplainsItself) {
    GetBattlePages().ShowBuild(FreeFloor(), false, false);
    game.RunSeconds(0.5f);
    Object& page = *GUIManager::Instance().GetUI(UIName::BuildingPopup);
    RingCell& cell = *page.FindBelow("Spike")->Find<RingCell>();
    const Object& explanation = *page.FindBelow("detailPanel");
    cell.OnPointerDown({});
    game.RunSeconds(0.1f);
    EXPECT_FALSE(explanation.IsActive()) << "a tap shows no text";
    game.RunSeconds(0.2f);
    EXPECT_TRUE(explanation.IsActive());
    cell.OnPointerUp({});
    game.RunSeconds(0.3f);
    EXPECT_FALSE(explanation.IsActive());
}

TEST_F(Modes, AfterTheRingTheMapCanBeMovedAgain) {
    const CameraMove& camera = *MapController::Instance().cameraMove;
    PageOf<TrapEditView>(UIName::TrapEditView).Hide();
    game.RunSeconds(0.5f);
    const auto tap = [&](const TileBase& tile) {
        InputEvent event;
        event.position = FindMainCamera()->ToScreen(tile.GetObject().Position());
        for (const InputKind kind : {InputKind::PointerDown, InputKind::PointerUp}) {
            event.kind = kind;
            Input::Push(event);
            game.RunFrames(2);
        }
        game.RunSeconds(0.5f);
    };
    TileBase& tile = *TheField().GetTile(10, 3);
    tap(tile);
    ASSERT_TRUE(camera.followTarget);
    GUIManager::Instance().CloseUI(UIName::BuildingPopup);  // a notice closes the ring like this
    game.RunSeconds(0.5f);
    EXPECT_FALSE(camera.followTarget) << "closed by a notice";
    EXPECT_FLOAT_EQ(manager.TimeScale(), 1.0f);

    save.equipTraps = {TrapType::Dart};
    for (int i = 0; i < 2; ++i) {
        tap(tile);
        EXPECT_FALSE(GUIManager::Instance().GetUI(UIName::BuildingPopup)->IsActive());
        EXPECT_FALSE(camera.followTarget) << "nothing can be built there";
    }
}

TEST_F(Modes, AFreeTrapCanBeSoldToo) {
    TileBase& tile = FreeFloor();
    BuyTrap(tile, Row(TrapType::Spike), Direction::Up)->trapData.goldPrice = 0;
    GetBattlePages().ShowUpgrade(tile);
    game.RunSeconds(0.5f);
    Object& page = *GUIManager::Instance().GetUI(UIName::BuildingPopup);
    page.FindBelow("sellBtn")->Find<Button>()->Click();
    EXPECT_FALSE(tile.InstalledTrap);
    EXPECT_FALSE(page.IsActive());
}

TEST_F(Modes, TheGuideEndsAfterTheSecondLevelOrWithALoss) {
    const int second = DataManager::Instance().GetRowDataList<Levels>()[1].id;
    struct Case {
        int mission;
        bool isWin, isGuided;
    };
    for (const Case& c :
         {Case{second, true, true}, Case{second + 1, true, false}, Case{second, false, false}}) {
        manager.isGuide = true;
        manager.mission = c.mission;
        SettleBattle(c.isWin);
        EXPECT_EQ(manager.isGuide, c.isGuided) << c.mission << (c.isWin ? " won" : " lost");
    }
}

TEST_F(Modes, ALevelIsToldFromItsFirstTrapToItsResult) {
    TestServices services;
    manager.bloodStone = 1000;
    save.cardQuality[TrapType::Spike] = 1;
    TileBase& tile = FreeFloor();
    BuyTrait(*BuyTrap(tile, Row(TrapType::Spike), Direction::Up), 2);
    SellTrap(tile);
    GetBattlePages().ShowResult(true, [] {});
    game.RunSeconds(1.0f);

    auto& told = services.events.named;
    std::vector<std::string> actions;
    for (auto& event : told["level_ing"])
        actions.push_back(event["trap_build"] + "|" + event["trap_up"] + "|" + event["tarp_down"]);
    EXPECT_EQ(actions, (std::vector<std::string>{"5003||", "|5003-1-1-2-0|", "||5003-1-1-0"}));
    auto& finish = told["level_finish"].at(0);
    EXPECT_EQ(finish["level_id"] + " " + finish["level_num"] + " " + finish["result"], "11001 1 win");
    EXPECT_NE(finish["trapdata"].find("\"trap_count\":1"), std::string::npos);
    EXPECT_EQ(save.IAP_LogEventData.passlevel, 1);
}

TEST_F(Modes, FeaturesThatFailKeepNeitherTheRewardsNorTheResultBack) {
    struct Feature {
        void Fail() { throw std::runtime_error("a feature fails"); }
    } feature;
    ExpectedErrors::Expect("a feature fails");
    constexpr std::string_view events[] = {UIEvent::NoobSevenDays_KillMonster, UIEvent::GOLD_CHANGE,
                                           UIEvent::NoobSevenDays_LevelClear};
    for (const std::string_view event : events)
        EventCenter::AddListener(event, &feature, &Feature::Fail);
    manager.StateEvents(GameStateStruct::Over) += {&feature, &Feature::Fail};
    MapController& battle = MapController::Instance();
    battle.OnUnitDie += [&](Unit&, UnitDeathReason) { feature.Fail(); };
    Unit& last =
        *battle.SpawnMonsterByPosition(*DataManager::Instance().GetUnitSheetByType(UnitType::Peasant),
                                       FreeFloor().GetObject().Position(), 0, nullptr, true);
    last.OnDie += [&](Unit&) { feature.Fail(); };
    const std::int64_t gold = save.gold;
    const int cards = save.cardCount[TrapType::Spike];

    battle.waveNum = battle.waveMax;
    last.Die(UnitDeathReason::Damage);
    game.RunSeconds(5.0f);
    for (const std::string_view event : events)
        EventCenter::RemoveListener(event, &feature, &Feature::Fail);
    EXPECT_TRUE(UIManager::Instance().IsOpen(UIName::GameOverView));
    EXPECT_EQ(save.gold, gold + std::stoi(battle.missionData->ClearanceRewards1));
    EXPECT_EQ(save.cardCount[TrapType::Spike], cards + 1) << "the first win's trap";
    EXPECT_EQ(Preferences::GetText("PLAYER_DATA"), PlayerData::Instance().ToText());
}

TEST_F(Modes, AnAdFollowsTheStarsButNotOfTheFirstLevel) {
    TestServices services;
    services.ads.throws = true;
    ExpectedErrors::Expect("there are no ads");
    AdLayer::Instance().loadInterstitialAd();
    game.RunFrames(2);
    manager.abControl = 1;
    for (const auto& [mission, ads] : {std::pair{11001, 0}, std::pair{11002, 1}}) {
        manager.mission = mission;
        GetBattlePages().ShowResult(true, [] {});
        game.RunSeconds(8.0f);
        EXPECT_EQ(std::ssize(services.events.Texts("BP_InsertedCall")), ads) << mission;
        const Object& page = *GUIManager::Instance().GetUI(UIName::GameOverView);
        EXPECT_TRUE(page.FindBelow("btns")->IsActive()) << "the ad's failure bars the way out";
        GUIManager::Instance().CloseUI(UIName::GameOverView);
    }
    manager.abControl = 0;
}

TEST_F(Modes, AWonBattleExplainsItsRewards) {
    GetBattlePages().ShowResult(true, [] {});
    game.RunSeconds(8.0f);
    Object& page = *GUIManager::Instance().GetUI(UIName::GameOverView);
    page.FindBelow("items")->Child(0).Find<Button>()->Click();
    Object& above = AboveTopCanvasManager::Instance().GetObject();
    EXPECT_TRUE(above.FindBelow("commonDesc")->IsActive());
    EXPECT_EQ(above.FindBelow("titleText")->Find<Text>()->GetText(), Languages::Translate("Common_Gold"));
}

TEST_F(Modes, AResultShowsItsLevelTrapAndHeroOneAfterAnother) {
    constexpr int paysTrapAndHero = 11110;
    manager.mission = paysTrapAndHero;
    MapController::Instance().missionData = DataManager::Instance().GetData<Levels>(paysTrapAndHero);
    manager.missionExp = CalcUtility::GetLevelTotalExp(save.level);
    GetBattlePages().ShowResult(true, [] {});
    std::vector<UIName> shown;
    for (int half = 0; half < 30; ++half) {
        game.RunSeconds(0.5f);
        const std::size_t before = shown.size();
        for (const UIName page : {UIName::LevelUpView, UIName::NewTrapView, UIName::NewRoleView}) {
            if (!UIManager::Instance().IsOpen(page)) continue;
            shown.push_back(page);
            GUIManager::Instance().CloseUI(page);
        }
        EXPECT_LE(shown.size(), before + 1) << "two at once";
    }
    EXPECT_EQ(shown, (std::vector{UIName::LevelUpView, UIName::NewTrapView, UIName::NewRoleView}));
}

TEST_F(Modes, RestartAndAgainAreGreyWhileTheirStaminaIsMissing) {
    const auto follow = [this](UIName page, const char* name) {
        Object& button = *GUIManager::Instance().GetUI(page)->FindBelow(name);
        for (const int held : {4, 5, 4}) {
            save.power = held;
            game.RunFrames(2);
            EXPECT_EQ(button.Get<Image>().replacement != nullptr, held == 4) << name;
        }
        button.Get<Button>().Click();  // still answers
        game.RunSeconds(1.0f);
    };
    manager.SetGameState(GameStateStruct::Gaming);
    GUIManager::Instance().GetUI(UIName::GameView)->FindBelow("settingBtn")->Get<Button>().Click();
    game.RunFrames(2);
    follow(UIName::SettingViewNew, "RestartButton");
    EXPECT_TRUE(UIManager::Instance().IsOpen(UIName::ConfirmView));
    GUIManager::Instance().CloseUI(UIName::ConfirmView);
    GUIManager::Instance().CloseUI(UIName::SettingViewNew);

    GetBattlePages().ShowResult(false, [] {});
    game.RunSeconds(8.0f);
    follow(UIName::GameOverView, "againBtn2");
    EXPECT_TRUE(UIManager::Instance().IsOpen(UIName::PowerView));
}

TEST_F(Modes, HastyFingersNeverLeaveTheBattleStuck) {
    Random dice;
    dice.Seed(7);
    for (int tap = 0; tap < 1500 && MapController::FindInstance(); ++tap) {
        InputEvent event;
        event.position = {dice.Range(0.0f, ScreenSize().x), dice.Range(0.0f, ScreenSize().y)};
        for (const InputKind kind : {InputKind::PointerDown, InputKind::PointerUp}) {
            event.kind = kind;
            Input::Push(event);
            game.RunFrames(dice.Range(1, 20));
        }
        const MapController* battle = MapController::FindInstance();
        if (!battle || !battle->cameraMove || UIManager::Instance().IsOpen(UIName::BuildingPopup)) continue;
        ASSERT_FALSE(battle->cameraMove->followTarget) << "tap " << tap;
        ASSERT_NE(manager.TimeScale(), GameManager::DOWN_TIMESCALE) << "tap " << tap;
    }
}

TEST(BloodStoneCounter, ClosesInWithoutEverOvershooting) {
    for (const auto& [from, to] : {std::pair{0, 500}, std::pair{500, 0}, std::pair{7, 8}}) {
        std::int64_t shown = from;
        int frames = 0;
        while (shown != to && ++frames < 1000) {
            const std::int64_t next = GameView::CountTowards(shown, to, 1.0f / 60.0f);
            EXPECT_LT(std::abs(next - to), std::abs(shown - to));
            shown = next;
        }
        EXPECT_EQ(shown, to);
    }
    EXPECT_EQ(GameView::CountTowards(0, 100, 0.5f), 100);
}

TEST(ModeBuff, AddUpByNameUntilTheyAreCleared) {
    ModeBuffSheet places, strength;
    places.func = "_goldMode_TrapEquipLimit";
    places.arg1 = 2.5f;  // is rounded to the even number
    strength.func = "_goldMode_UnitHpMultiplier";
    strength.arg1 = 0.25f;
    for (const ModeBuffSheet* row : {&places, &strength, &strength})
        ModeBuff::AddBuff(*row);
    EXPECT_EQ(AllAbility::TrapEquipLimit(), 2);
    EXPECT_FLOAT_EQ(AllAbility::UnitHpMultiplier(), 0.5f);
    EXPECT_EQ(ModeBuff::goldModeBuffs.size(), 3u);
    ModeBuff::Reset();
    EXPECT_EQ(AllAbility::TrapEquipLimit(), 0);
    EXPECT_TRUE(ModeBuff::goldModeBuffs.empty());
}

TEST_F(Modes, AMarkerOfTheWaveBarTellsWhoWillComeUntilItIsTappedAgain) {
    EventCenter::Broadcast(UIEvent::GAME_START);
    game.RunSeconds(1.0f);
    Object& bar = GUIManager::Instance().GetUI(UIName::GameView)->FindInChildren<WaveBar>()->GetObject();
    const Object& preview = *bar.FindBelow("preview");
    EXPECT_TRUE(preview.IsActive()) << "the next wave's, by itself";
    game.RunSeconds(5.0f);
    EXPECT_FALSE(preview.IsActive());

    Button& third = bar.FindBelow("marker2")->Get<Button>();
    third.Click();
    EXPECT_TRUE(preview.IsActive());
    EXPECT_EQ(bar.Get<Text>("preview/previewUnits/unit/Num").GetText(),
              "x" + std::to_string(GameWaveList::GetPreview(3).front().count));
    third.Click();
    EXPECT_FALSE(preview.IsActive());
}

TEST_F(Modes, ALevelThatWasLeftIsNotToldAsACrash) {
    TestServices services;
    AbandonedBattle::Begin(*MapController::Instance().missionData);
    AbandonedBattle::Mark(manager.gameTimeStep = 3);
    ReportLevelLeft("Exit");
    AbandonedBattle::Report();
    EXPECT_EQ(services.events.Texts("Game_Level"),
              std::vector<std::string>{"Level11001_Difficultytype1_ChapterID101_Duration_Exit_15"});
}
