#include <gtest/gtest.h>

#include <cstdlib>
#include <set>

#include "battle/map/moving/MineCart.h"
#include "battle/modes/endless/ChallengeMode.h"
#include "battle/modes/endless/pages/MapCellPopup.h"
#include "battle/modes/endless/pages/MapCellUI.h"
#include "battle/modes/rules/BattleResult.h"
#include "battle/traps/Trap.h"
#include "battle/units/HudText.h"
#include "battle/units/skills/BaseBomb.h"
#include "core/EventCenter.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/SimplePool.h"
#include "data/SkillNames.h"
#include "data/formulas/Globality.h"
#include "data/formulas/ModeBuff.h"
#include "data/tables/ChallengeSheets.h"
#include "engine/base/Random.h"
#include "engine/system/Input.h"
#include "engine/ui/Newcomers.h"
#include "menu/endless/ChallengeExchange.h"
#include "tests/ExpectedErrors.h"
#include "tests/battle/modes/ModeBattle.h"
#include "ui/UIEvent.h"
#include "ui/rewards/RewardPicture.h"

namespace {

/// An endless challenge that has begun, with its first piece of map.
class Endless : public testing::Test {
protected:
    void SetUp() override { Begin(); }
    void TearDown() override { ModeBuff::Reset(); }

    void Begin() {
        manager.isGuide = false;
        game.Open();
        Mode().SelectPiece(0);
        Mode().ConfirmPiece();
        Mode().CloseWishingPool();
        EventCenter::Broadcast(UIEvent::GAME_START);
        ASSERT_TRUE(manager.GameRunning());
        manager.isGuide = true;  // turns off the notices about new enemies
    }
    static ChallengeMode& Mode() { return ChallengeMode::Current(); }
    static Field& TheField() { return MapController::Instance().GetField(); }

    ModeBattle game{GameMode::Challenge};
    GameManager& manager = GameManager::Instance();
};

MapCell PieceOf(int width, int entry, int exit) {
    MapDataStruct map;
    map.Field.emplace(3, std::string(static_cast<std::size_t>(width), '0'));
    map.ConnectPoint = {{{2, entry}, {0, exit}}};
    return {map, nullptr};
}

void ExpectWholeMap(const Field& field) {
    for (const auto& [start, gates] : field.StartPoints())
        EXPECT_NE(field.GetFlowField(0)->GetFlowVector(false, gates[0]->Row(), gates[0]->Col()),
                  FlowField::NoDirection);
    for (const Unit* unit : MapController::Instance().units) {
        const Vec2 place = unit->GetObject().Position();
        const Tile* tile = field.GetTile(place.x, place.y);
        ASSERT_TRUE(tile);
        if (unit->IsDie() || tile->IsFinishPoint) continue;
        EXPECT_NE(
            field.GetFlowField(0)->GetFlowVector(unit->unitData.moveType == MoveType::Air, place.x, place.y),
            FlowField::NoDirection)
            << "row " << tile->Row() << ", column " << tile->Col();
    }
    for (const TileBase* tile : field.TrapTiles()) {
        EXPECT_FALSE(tile->IsLava());
        EXPECT_TRUE(tile->IsTileMoving || field.GetTile(tile->Row(), tile->Col()) == tile);
        EXPECT_LT(Distance(tile->InstalledTrap->GetObject().Position(), tile->GetObject().Position()), 0.7f);
    }
}

}  // namespace

TEST(MapCellController, WidensTheFieldWhereThePieceNeedsRoom) {
    struct Case {
        int width, entry, exit, left, right, startCol;
    };
    for (const Case& c :
         {Case{9, 7, 4, 3, 0, 1}, Case{9, 5, 4, 1, 1, 1}, Case{5, 2, 2, 0, 1, 3}, Case{9, 1, 7, 0, 3, 4},
          Case{14, 7, 13, 3, 2, 1}, Case{15, 7, 14, 3, 3, 1}, Case{13, 7, 12, 3, 1, 1}}) {
        const auto place = MapCellController::Place(PieceOf(c.width, c.entry, c.exit), 11, 5, 3);
        EXPECT_EQ(std::tuple(place.addLeftCol, place.addRightCol, place.startCol),
                  std::tuple(c.left, c.right, c.startCol))
            << c.width << " wide, entry " << c.entry;
    }
    EXPECT_EQ(MapCellUI::MarginOf(6, 7), (MapPoint{6, 1}));
}

TEST_F(Endless, EveryPieceLeadsThroughAndCanBeTakenBack) {
    const Grid<Tile*> before = TheField().Tiles();
    ModeBattle::Enemy(UnitType::Peasant, TheField().FindPortalTile());
    for (const MapCellSheet& row : DataManager::Instance().GetRowDataList<MapCellSheet>()) {
        SCOPED_TRACE(row.CardFile);
        const PauseHold pause = manager.HoldPause();
        const std::size_t traps = TheField().TrapTiles().size();
        const MapCell piece = MapCell::Load(row);
        Mode().mcc.AddMapCell(piece);
        EXPECT_EQ(TheField().TrapTiles().size() - traps,
                  piece.MapData().PrebuiltTrapDatas.value_or(std::vector<PrebuiltTrapData>{}).size());
        game.RunFrames(1);
        ExpectWholeMap(TheField());
        Mode().mcc.UndoChange();
        game.RunFrames(1);
        ASSERT_TRUE(std::ranges::equal(TheField().Tiles(), before));
        EXPECT_EQ(TheField().TrapTiles().size(), traps);
        ExpectWholeMap(TheField());
    }
}

/// Plays one run, or as many as the environment variable ENDLESS_RUNS says.
TEST_F(Endless, TheMapGrowsBelowABattleThatRuns) {
    const char* wanted = std::getenv("ENDLESS_RUNS");
    for (int run = 0; run < (wanted ? std::atoi(wanted) : 1) && !HasFailure(); ++run) {
        SCOPED_TRACE("run " + std::to_string(run));
        Random dice(static_cast<std::uint64_t>(run));
        GameRandom().Seed(static_cast<std::uint64_t>(run));
        Begin();
        manager.SetShield(10'000);
        for (int expansion = 0; expansion < 10; ++expansion) {
            for (Tile* tile : TheField().Tiles()) {
                const bool isOnWay = TheField().GetFlowField(0)->GetIntegrationValue(
                                         tile->Row(), tile->Col()) < FlowField::Unreachable;
                if (!isOnWay || dice.Range(0, 30) > 0) continue;
                ModeBattle::Enemy(UnitType::Peasant, tile);
                if (tile->IsFloorTrapInstallable())
                    TheField().InstallTrap(tile, TrapType::Tar, Direction::Up, 8);
            }
            game.RunSeconds(0.5f);
            while (Mode().buffs.IsOwed())
                Mode().PickBuff(0);
            Mode().ShowMapCellPopup();
            for (bool isKept = false; !isKept;) {
                Mode().SelectPiece(static_cast<std::size_t>(dice.Range(0, 3)));
                game.RunFrames(2);
                isKept = dice.Range(0, 2) == 0;
                isKept ? Mode().ConfirmPiece() : Mode().UndoPiece();
            }
            game.RunFrames(2);
            ExpectWholeMap(TheField());
        }
    }
}

TEST_F(Endless, WhoeverASkillHoldsMovesWithTheMap) {
    for (const SkillType skill : {SkillType::Abduct, SkillType::BleedWheel}) {
        SCOPED_TRACE(SkillNameOf(skill));
        Begin();
        Tile& gate = *TheField().GetRouteInfo(0).StartingPoints.front();
        const Ref<Unit> unit = &ModeBattle::Enemy(UnitType::Knight, &gate);
        game.RunFrames(1);
        const Ref<BaseBomb> cast = &BaseBomb::Cast(skill, gate);
        for (int frame = 0; frame < 120 && unit->CurState() != UnitState::BeControll; ++frame)
            game.RunFrames(1);
        ASSERT_EQ(unit->CurState(), UnitState::BeControll);
        Mode().ShowMapCellPopup();
        Mode().SelectPiece(0);
        Mode().ConfirmPiece();
        game.RunSeconds(0.1f);
        ASSERT_TRUE(unit && cast);
        EXPECT_LT(Distance(unit->RootPosition(), gate.LocalPosition()), 2.0f);
        EXPECT_LT(Distance(cast->GetObject().Position(), gate.LocalPosition()), 2.0f);
    }
}

TEST_F(Endless, AnAimThatIsTakenAndAFloatingTextMoveWithTheMap) {
    Field& field = TheField();
    Tile& wall = **std::ranges::find_if(field.Tiles(), [&](const Tile* tile) {
        const Tile* const ahead = field.GetTile(tile->Row(), tile->Col() + 1);
        return tile->Row() > 8 && tile->IsWall() && !tile->IsNearStart && ahead && ahead->IsFloor();
    });
    const Trap& tower = *field.InstallTrap(&wall, TrapType::Dart, Direction::Right, 8);
    game.RunSeconds(2.0f);
    ModeBattle::Enemy(UnitType::Knight, field.GetTile(wall.Row(), wall.Col() + 1));
    for (int frame = 0; frame < 60 && tower.CurState() == TrapState::Idle; ++frame)
        game.RunFrames(1);
    HudText& text = *HudText::Take(EffectDefine::EF_HUD_BLOODSTONE, wall.LocalPosition());
    text.Move("+1");
    const Vec2 before = wall.LocalPosition();
    const MapCellSheet* const offered = Mode().deck.Offer().front().mapCellSheet;
    Mode().ShowMapCellPopup();
    Mode().SelectPiece(0);
    Mode().ConfirmPiece();
    EXPECT_NE(Mode().deck.Offer().front().mapCellSheet, offered);
    Mode().CloseWishingPool();
    ASSERT_GT(Distance(wall.LocalPosition(), before), 3.0f);

    const auto findDart = [] {
        const Object* const dart = CurrentScene().FindObject("Projectile_Dart");
        return dart && dart->IsActive() ? dart : nullptr;
    };
    ASSERT_FALSE(findDart());
    for (int frame = 0; frame < 60 && !findDart(); ++frame)
        game.RunFrames(1);
    ASSERT_TRUE(findDart());
    EXPECT_NEAR(findDart()->Child(0).Rotation(), -90.0f, 20.0f) << "to the right";
    EXPECT_LT(Distance(text.GetObject().Position(), wall.LocalPosition()), 2.0f);
}

TEST_F(Endless, ASinkingKnightAFrogACartAndAFightStayAtTheirPlacesWhenTheMapGrows) {
    const Tile& gate = *TheField().GetRouteInfo(0).StartingPoints.front();
    const Ref<Unit> unit = &ModeBattle::Enemy(UnitType::Knight, &gate);
    unit->ChangeState(UnitState::Fall);
    const UnitSheet& kind = *DataManager::Instance().GetUnitSheetByType(UnitType::Frog);
    const Ref<Unit> frog =
        MapController::Instance().SpawnMonsterByPosition(kind, gate.LocalPosition(), 0, nullptr, false);
    const DynamicObstacleManager& fights = BattleContext::Current().obstacles;
    BattleContext::Current().obstacles.AddObstacle(gate.LocalPosition());
    SimplePool::Init("MineCart", "MineCart");
    const MineCart& cart = *MineCart::Send(
        {TheField().GetTile(gate.Row(), gate.Col()), TheField().GetTile(gate.Row() - 1, gate.Col()),
         TheField().GetTile(gate.Row() - 2, gate.Col())},
        MineCart::Kind::Plain, MapController::Instance().GetObject());
    game.RunFrames(2);
    Mode().ShowMapCellPopup();
    Mode().SelectPiece(0);
    EXPECT_LT(Distance(cart.GetObject().Position(), gate.LocalPosition()), 2.0f)
        << "while pieces are compared";
    Mode().ConfirmPiece();
    game.RunFrames(2);
    ASSERT_TRUE(unit && frog);
    for (const Vec2 place : {unit->RootPosition(), frog->RootPosition(), fights.Groups().front().center})
        EXPECT_LT(Distance(place, gate.LocalPosition()), 2.0f);
}

TEST_F(Endless, TheBattleGoesOnWhenTheLastWindowHasClosed) {
    Mode().buffs.AddExp(40);
    ModeBattle::Enemy(UnitType::Peasant).Die(UnitDeathReason::Damage);
    EXPECT_EQ(Mode().buffs.Level(), 2) << "one level a kill";
    Mode().ShowMapCellPopup();
    game.RunFrames(3);
    ModeBattle::Click(UIName::ChallengeModeBuffPopup, "buffCard");
    EXPECT_EQ(ModeBuff::challengeModeBuffs.size(), 1u);
    EXPECT_FALSE(ModeBattle::IsOpen(UIName::ChallengeModeBuffPopup));
    EXPECT_TRUE(manager.IsPause());
    Mode().SelectPiece(0);
    Mode().ConfirmPiece();
    EXPECT_TRUE(manager.GameRunning());
}

TEST_F(Endless, NothingOffersToCallAWaveWhileAPieceIsTriedOut) {
    const Object& callNow = *GUIManager::Instance().GetUI(UIName::GameView)->FindBelow("wavePopup");
    MapController::Instance().waveNum = 4;
    GetBattlePages().ShowNextWavePopup();
    EXPECT_TRUE(callNow.IsActive());
    for (int second = 0; second < 60 && !Mode().IsChoosingPiece(); ++second)
        game.RunSeconds(1.0f);
    ASSERT_TRUE(Mode().IsChoosingPiece());
    EXPECT_FALSE(callNow.IsActive());
}

TEST_F(Endless, ALongChainLiftsTheDifficultyUntilItEnds) {
    MapController& battle = MapController::Instance();
    const ChallengeModeSheet& row = *DataManager::Instance().GetData<ChallengeModeSheet>(1);
    const float plain = Globality::difficulty;
    battle.MultiKillEvent(row.multiKillCount);
    battle.waveNum = 14;
    battle.OnNextWaveStart();
    EXPECT_FALSE(Mode().IsChoosingPiece());
    EXPECT_FLOAT_EQ(Globality::difficulty, row.dfLimit);
    battle.MultiKIllEndEvent(row.multiKillCount);
    EXPECT_FLOAT_EQ(Globality::difficulty, plain + row.dfBonus);
}

TEST_F(Endless, ThePoolsButtonDoesntCoverWhatAChainIsCalled) {
    const Object& page = *GUIManager::Instance().GetUI(UIName::GameView);
    const Rect words = page.GetChild("MultiKillUI/tagNode/label").Rect()->WorldBox();
    EXPECT_GE(words.y, page.FindBelow("shopBtn")->Rect()->WorldBox().Top());
}

TEST_F(Endless, ThePoolIsFreeAtFirstAndSellsOnlyWhatTheBagTakes) {
    using Sale = WishingPoolOffer::Sale;
    WishingPoolOffer& pool = Mode().pool;
    manager.bloodStone = 0;
    EXPECT_EQ(pool.Packs()[0].cards.trapType, TrapType::Barricade);
    for (const std::size_t gift : {0, 1, 2}) {
        EXPECT_TRUE(pool.HasGifts());
        EXPECT_EQ(pool.Buy(gift), Sale::Done);
        EXPECT_EQ(pool.Buy(gift), Sale::Gone);
    }
    EXPECT_FALSE(pool.HasGifts());
    EXPECT_TRUE(pool.RefreshWishingPool());
    EXPECT_FALSE(pool.HasGifts());
    EXPECT_FALSE(pool.RefreshWishingPool());
    EXPECT_EQ(pool.Buy(0), Sale::TooDear);

    const TrapType offered = pool.Packs()[0].cards.trapType;
    manager.challengeCardBag.Clear();
    for (int trap = 0; manager.challengeCardBag.Size() < 7; ++trap) {
        if (static_cast<TrapType>(trap) != offered) manager.PushCardBag(static_cast<TrapType>(trap), 1);
    }
    manager.bloodStone = pool.PriceOf(pool.Packs()[0]);
    EXPECT_EQ(pool.Buy(0), Sale::BagFull);
    ModeBuff::Add("_challenge_UnlockTrapNum", 1.0f);
    EXPECT_EQ(pool.Buy(0), Sale::Done);
    EXPECT_EQ(manager.bloodStone, 0);
}

TEST_F(Endless, ARedrawThatWouldTakeFreePacksAwayAsksFirst) {
    GUIManager::Instance().ShowUI(UIName::WishingPoolPanel);
    game.RunSeconds(2.0f);
    ModeBattle::Click(UIName::WishingPoolPanel, "btn_refresh");
    game.RunSeconds(0.5f);
    ASSERT_TRUE(Mode().pool.HasGifts());
    ModeBattle::Click(UIName::ConfirmView, "loseBtn");
    EXPECT_FALSE(Mode().pool.HasGifts());
}

TEST_F(Endless, TheSecondHalfOfADoubleTapPaysForNoRedraw) {
    for (const std::size_t gift : {0, 1, 2})
        Mode().pool.Buy(gift);
    MapCellDeck deck;
    deck.Draw();
    deck.BeginChoice();
    GUIManager::Instance().ShowUI<MapCellPopup>([&](MapCellPopup& page) { page.InitUI(deck, {}); });
    GUIManager::Instance().ShowUI(UIName::WishingPoolPanel);
    game.RunSeconds(2.0f);
    for (const auto& [page, button] : {std::pair(UIName::MapCellPopup, "refreshButton"),
                                       std::pair(UIName::WishingPoolPanel, "btn_refresh")}) {
        const Object& redraw = *GUIManager::Instance().GetUI(page)->FindBelow(button);
        EXPECT_FALSE(IsGuarded(redraw)) << button;
        ModeBattle::Click(page, button);
        EXPECT_TRUE(IsGuarded(redraw)) << button;
    }
}

TEST_F(Endless, ADeckRepeatsNoPieceAndLeavesOutWhatIsBroken) {
    const std::vector<MapCellSheet>& rows = DataManager::Instance().GetRowDataList<MapCellSheet>();
    MapCellDeck deck;
    std::set<int> seen;
    for (std::size_t offer = 0; offer < rows.size() / 3; ++offer) {
        deck.Draw();
        for (const MapCell& piece : deck.Offer())
            EXPECT_TRUE(seen.insert(piece.mapCellSheet->id).second);
    }
    deck.BeginChoice();
    for (const int cost : {0, 60, 120}) {
        EXPECT_EQ(deck.RedrawCost(), cost);
        EXPECT_TRUE(deck.DoRefresh());
    }
    EXPECT_FALSE(deck.DoRefresh());

    ExpectedErrors::Expect("MapCell/lost.txt");
    for (const MapCellSheet& row : rows)
        const_cast<MapCellSheet&>(row).CardFile = "lost";
    Mode().deck.Draw();
    Mode().ShowMapCellPopup();
    EXPECT_TRUE(manager.GameRunning()) << "without a piece the run goes on";
}

TEST_F(Endless, ACardLeavesOutWhatTheFieldWouldLeaveOut) {
    Mode().ShowMapCellPopup();
    auto* const card = GUIManager::Instance().GetUI(UIName::MapCellPopup)->FindInChildren<MapCellUI>();
    MapDataStruct map;
    map.Field.emplace(3, "000");
    map.Decorations.emplace();
    for (const char* type : {"Valut", "", "Vault"})
        map.Decorations->emplace_back().Type = type;
    card->Init({map, &DataManager::Instance().GetRowDataList<MapCellSheet>().front()});
    const Object& marks = *card->GetObject().FindBelow("marks");
    int shown = 0;
    for (std::size_t i = 0; i < marks.ChildCount(); ++i)
        shown += marks.Child(i).IsActiveSelf();
    EXPECT_EQ(shown, 1);
}

TEST_F(Endless, ARunThatHasEndedHasBroughtItsChestAndAWinOpensTheNextDifficulty) {
    const PlayerDataStruct& save = PlayerData::Instance().data;
    for (int run = 1; run <= 2; ++run) {
        Mode().run.CalcScore(250, 40, 3, 1, true);
        EXPECT_EQ(Mode().run.tally.totalScore, 100'600);
        EXPECT_EQ(save.challengeModeProgress, 2);
        EXPECT_EQ(Mode().run.prize.back().rewardType, ShowRewardType::ChallengeCoin);
        EXPECT_EQ(save.challengeCoin, run * Mode().run.prize.back().rdValue);
    }
    const int first = ChallengeRun::ChestOf(1).EXP, second = first + ChallengeRun::ChestOf(2).EXP;
    for (const auto& [score, level] : {std::pair{first - 1, 1},
                                       {first, 2},
                                       {first + second - 1, 2},
                                       {first + second, 3},
                                       {2'000'000'000, 10}})
        EXPECT_EQ(ChallengeRun::ChestAt(score).chestLv, level) << score;
}

TEST_F(Endless, WhoClosesTheGameBeforeTheResultHasTheChestOnce) {
    const PlayerDataStruct& save = PlayerData::Instance().data;
    for (const bool canRevive : {true, false}) {
        const std::int64_t before = save.challengeCoin;
        MapController::Instance().OnGameOver(false, 1500, !canRevive);
        game.RunFrames(3);
        EXPECT_EQ(game.IsOpen(UIName::RebornPopup), canRevive);
        Input::Push({.kind = InputKind::Quit});
        game.RunFrames(1);
        const std::int64_t after = save.challengeCoin;
        EXPECT_GT(after, before) << canRevive;
        game.RunSeconds(12.0f);  // the offer ends, too
        EXPECT_EQ(save.challengeCoin, after) << canRevive;
        Begin();
    }
}

TEST_F(Endless, WavesThatCameEarlyFillTheChestOfWhoBeatThem) {
    for (const auto& [kills, early] : {std::pair{5, 0}, {60, 6}, {900, 90}}) {
        Mode().run.CalcScore(60, kills, 130, 129, false);
        const ChallengeRun::Tally& tally = Mode().run.tally;
        EXPECT_EQ(tally.totalScore, ChallengeRun::CalcScoreValue(60, kills, 130, 129));
        EXPECT_EQ(tally.chestScore, ChallengeRun::CalcScoreValue(60, kills, 130, early));
        EXPECT_EQ(Mode().run.prize.back().rdValue,
                  ChallengeRun::ChestOf(ChallengeRun::ChestAt(tally.chestScore).chestLv).ChallengeCoin);
    }
}

TEST(ChallengeBuffs, EachLevelNeedsMoreAndOwesOnePick) {
    TestGame game;
    game.BeginPlaying();
    ChallengeBuffs buffs;
    buffs.AddExp(1000);
    for (const float need : {10.0f, 18.0f, 31.0f, 49.0f, 72.0f, 100.0f, 132.0f}) {
        EXPECT_EQ(buffs.ExpMax(), need);
        buffs.MatchLevel();
    }
    buffs.Draw();
    EXPECT_TRUE(buffs.Redraw());
    EXPECT_FALSE(buffs.Redraw());
    for (int tap = 0; tap < 10; ++tap)
        buffs.Pick(0);
    EXPECT_EQ(ModeBuff::challengeModeBuffs.size(), 7u);
    ModeBuff::Reset();
    ChallengeBuff row;
    row.desc = row.desc_en = "+[arg1]";
    row.descType = 1;
    EXPECT_EQ(ChallengeBuffs::MatchDesc(row, 0.1234f), "+12.34%");
}

TEST(ChallengeExchange, CountsReturnWithTheWeekUnlessTheyAreForGood) {
    TestGame game;
    game.BeginPlaying();
    PlayerData& player = PlayerData::Instance();
    player.MatchDayData();
    const std::vector<ChallengeShop>& rows = DataManager::Instance().GetRowDataList<ChallengeShop>();
    EXPECT_FALSE(ChallengeExchange::Exchange(rows.front()));
    player.data.challengeCoin = 100'000;
    for (const ChallengeShop& row : rows) {
        for (int i = 0; i <= row.maxExchange; ++i)
            EXPECT_EQ(ChallengeExchange::Exchange(row).isDone, i < row.maxExchange);
    }
    game.PassTime(7 * TestGame::Day);
    player.MatchDayData();
    for (const ChallengeShop& row : rows)
        EXPECT_EQ(ChallengeExchange::ExchangesLeft(row), row.refreshType == 999 ? 0 : row.maxExchange)
            << row.id;
}

TEST(ChallengeExchange, AsksWithANameThatTellsTheGoodsApart) {
    TestGame game;
    game.BeginPlaying();
    std::set<std::string> names;
    for (const ChallengeShop& row : DataManager::Instance().GetRowDataList<ChallengeShop>())
        EXPECT_TRUE(names.insert(GetRewardName(ChallengeExchange::RewardsOf(row).front())).second) << row.id;
}
