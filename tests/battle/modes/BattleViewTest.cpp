#include <gtest/gtest.h>

#include <set>

#include "battle/map/controller/CameraMove.h"
#include "battle/map/controller/PortalPlayer.h"
#include "battle/map/field/Lanes.h"
#include "battle/modes/endless/ChallengeMode.h"
#include "battle/modes/hud/NewUnitTipView.h"
#include "data/formulas/ModeBuff.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/ModeSheets.h"
#include "engine/base/Random.h"
#include "engine/draw/Camera.h"
#include "engine/system/Input.h"
#include "engine/ui/Image.h"
#include "tests/battle/modes/ModeBattle.h"

namespace {

bool Overlap(const Rect& a, const Rect& b) {
    return a.x < b.Right() && b.x < a.Right() && a.y < b.Top() && b.y < a.Top();
}

/// A battle of a player who knows all enemies, so that the camera flies to none.
struct KnownBattle : ModeBattle {
    explicit KnownBattle(GameMode mode) : ModeBattle(mode) {
        for (const UnitSheet& unit : DataManager::Instance().GetRowDataList<UnitSheet>())
            PlayerData::Instance().data.meetUnits.push_back(unit.id);
    }
};

Vec2 ToScreen(const Tile& tile) {
    return FindMainCamera()->ToScreen(tile.LocalPosition());
}

/// Touches the screen with a finger that moves evenly by `way` meanwhile.
void Touch(ModeBattle& game, Vec2 place, Vec2 way = {}, int frames = 3) {
    Input::Push({.kind = InputKind::PointerDown, .position = place});
    for (int frame = 1; frame <= frames; ++frame) {
        game.RunFrames(1);
        Input::Push({.kind = InputKind::PointerMove,
                     .position = place + way * (static_cast<float>(frame) / static_cast<float>(frames))});
    }
    game.RunFrames(1);
    Input::Push({.kind = InputKind::PointerUp, .position = place + way});
    game.RunFrames(1);
}

/// The first level, when the traps are chosen.
class PlayersView : public testing::Test {
protected:
    PlayersView() {
        game.Open();
        GUIManager::Instance().CloseUI(UIName::TrapEditView);
        game.RunSeconds(0.3f);
    }

    static Tile& Cell(std::size_t onTheWay) {
        return *FindLanes(MapController::Instance().GetField())[onTheWay];
    }
    static bool HasRing() { return ModeBattle::IsOpen(UIName::BuildingPopup); }
    static Rect View() { return FindMainCamera()->VisibleRect(); }
    void CloseRing(float seconds) {
        GUIManager::Instance().CloseUI(UIName::BuildingPopup);
        game.RunSeconds(seconds);
    }
    static void ExpectView(const Rect& wanted, const char* when) {
        EXPECT_LT(Distance(View().Center(), wanted.Center()) + std::abs(View().height - wanted.height), 0.1f)
            << when;
    }

    KnownBattle game{GameMode::Mission};
};

/// Runs on screens that are 1080 wide and have the height of the parameter.
class BattleView : public testing::TestWithParam<float> {
protected:
    BattleView() { SetScreenSize({1080.0f, GetParam()}); }
    ~BattleView() override {
        SetScreenSize(usual);
        ModeBuff::Reset();
    }

    static Rect InnerOf(const Tile& cell) {
        constexpr float Inner = 0.35f * MapConstants::TileSize;
        return {cell.LocalPosition().x - Inner, cell.LocalPosition().y - Inner, 2.0f * Inner, 2.0f * Inner};
    }
    static std::vector<Rect> Gate() { return {InnerOf(*Way().front())}; }
    /// Returns the gates, the cells on which enemies walk with the walls beside them, and the portal with its
    /// hero, down to its hearts.
    static std::vector<Rect> All() {
        std::vector<Rect> places = Portal();
        for (const Tile* cell : Way()) {
            const Rect inner = InnerOf(*cell);
            places.push_back(inner);
            for (const float side : {-MapConstants::TileSize, MapConstants::TileSize})
                places.push_back({inner.x + side, inner.y, inner.width, inner.height});
        }
        return places;
    }
    /// Returns where a boss's health stands while he walks the way.
    static std::vector<Rect> HealthOfBoss() {
        std::vector<Rect> places;
        for (const Tile* cell : Way())
            places.push_back({cell->LocalPosition().x - 0.5f, cell->LocalPosition().y + 1.85f, 1.0f, 0.2f});
        return places;
    }
    static std::vector<Rect> Portal() {
        std::vector<Rect> places;
        const MapController& battle = MapController::Instance();
        for (const Tile* cell : battle.GetField().Tiles()) {
            if (cell->tileType == TileType::Portal) places.push_back(InnerOf(*cell));
        }
        if (battle.portalPlayer) {
            const Vec2 portal = battle.portalPlayer->GetObject().Position();
            places.push_back({portal.x - 0.8f, portal.y - 2.1f, 1.6f, 0.2f});
            places.push_back({portal.x - 2.1f, portal.y - 0.8f, 4.2f, 0.2f});
        }
        return places;
    }

    /// Names the places that are off the screen or behind a picture of the battle's page.
    static std::string Hidden(const std::vector<Rect>& places) {
        const Object& page = *GUIManager::Instance().GetUI(UIName::GameView);
        const Rect screen = FindMainCamera()->VisibleRect();
        std::string hidden;
        for (const Rect& place : places) {
            std::string cover;
            for (const Image* picture : page.FindAllInChildren<Image>()) {
                if (picture->GetObject().IsActive() && Overlap(picture->GetRect().WorldBox(), place))
                    cover = picture->GetObject().name;
            }
            if (!screen.Contains({place.x, place.y}) || !screen.Contains({place.Right(), place.Top()}))
                cover = "the screen's edge";
            if (cover.empty()) continue;
            hidden += std::to_string(MapConstants::CellOf(place.Center().y)) + "," +
                      std::to_string(MapConstants::CellOf(place.Center().x)) + " behind " + cover + "; ";
        }
        return hidden;
    }

    /// The player opens the ring at the end of the way, where the view is farthest from the gate.
    static void TapNearPortal(ModeBattle& game) {
        const std::vector<Tile*> way = Way();
        const auto place = std::find_if(way.rbegin(), way.rend(), [](const Tile* cell) {
            return cell->IsTrapBuildAvailable() && !cell->IsNearStart;
        });
        ASSERT_NE(place, way.rend());
        Touch(game, ToScreen(**place));
        game.RunSeconds(0.2f);
        ASSERT_TRUE(ModeBattle::IsOpen(UIName::BuildingPopup));
    }

    /// Looks at the first view, and at the beginning of two waves after the player has built far from the
    /// gate.
    template <class Sheet>
    static void ExpectClearWays(GameMode mode) {
        KnownBattle game(mode);
        std::set<std::string> maps;
        for (const Sheet& level : DataManager::Instance().GetRowDataList<Sheet>()) {
            if (!maps.insert(level.MapFile).second) continue;
            SCOPED_TRACE(level.MapFile);
            GameManager::Instance().mission = level.id;
            if (mode != GameMode::Mission)
                ModeBuff::goldModeBuffs.assign(
                    3, &DataManager::Instance().GetRowDataList<ModeBuffSheet>().front());
            game.Open();
            GUIManager::Instance().CloseUI(UIName::TrapEditView);
            game.RunSeconds(0.3f);
            EXPECT_EQ(Hidden(All()), "") << "first view";
            for (const std::string_view button : {"StartBtn", "fightBtn"}) {
                TapNearPortal(game);
                GUIManager::Instance().CloseUI(UIName::BuildingPopup);
                ModeBattle::Click(UIName::GameView, button);
                game.RunSeconds(0.8f);
                EXPECT_EQ(Hidden(All()), "") << button;
                if (mode == GameMode::Card && GetParam() < 1500.0f) {
                    EXPECT_EQ(Hidden(HealthOfBoss()), "") << button;
                }
            }
        }
    }

    static std::vector<Tile*> Way() { return FindLanes(MapController::Instance().GetField()); }

    const Vec2 usual = ScreenSize();
};

}  // namespace

TEST_F(PlayersView, ComesBackAfterTheRingAndStaysWhereTheyMoveIt) {
    const Rect first = View();
    Touch(game, ToScreen(Cell(8)));
    game.RunSeconds(0.3f);
    ASSERT_TRUE(HasRing());
    EXPECT_GT(Distance(View().Center(), first.Center()), 1.0f);
    CloseRing(0.1f);
    Touch(game, ToScreen(Cell(4)));
    game.RunSeconds(0.3f);
    EXPECT_TRUE(HasRing()) << "a touch ends the flight and counts";
    CloseRing(0.5f);
    ExpectView(first, "after two rings");

    Touch(game, ScreenSize() * 0.5f, {0.0f, 300.0f}, 10);
    game.RunSeconds(2.0f);
    EXPECT_GT(Distance(View().Center(), first.Center()), 1.0f);
    ModeBattle::Click(UIName::GameView, "StartBtn");
    game.RunSeconds(1.5f);
    ExpectView(first, "after the start");

    Touch(game, ScreenSize() * 0.5f, {0.0f, 300.0f}, 10);
    game.RunSeconds(2.0f);
    const Rect own = View();
    ModeBattle::Click(UIName::GameView, "fightBtn");
    game.RunSeconds(1.5f);
    ASSERT_EQ(MapController::Instance().waveNum, 2);
    ExpectView(own, "which the player has chosen");
}

TEST_F(PlayersView, ComesBackAfterTheNoticeOfANewEnemy) {
    const Rect first = View();
    Unit& enemy = ModeBattle::Enemy(UnitType::Peasant);
    GUIManager::Instance().ShowUI<NewUnitTipView>(
        [&enemy](NewUnitTipView& page) { page.Init(*enemy.unitSheet, &enemy); });
    game.RunSeconds(0.7f);
    EXPECT_GT(Distance(View().Center(), first.Center()), 1.0f);
    GUIManager::Instance().CloseUI(UIName::NewUnitTipView);
    game.RunSeconds(0.5f);
    ExpectView(first, "after the notice");
}

TEST_F(PlayersView, IsNotTappedThroughAPageThatOpensUnderTheFinger) {
    const Vec2 place = ToScreen(Cell(6));
    Input::Push({.kind = InputKind::PointerDown, .position = place});
    game.RunFrames(1);
    GUIManager::Instance().ShowUI<NewUnitTipView>([](NewUnitTipView& page) { page.ShowExample(""); });
    game.RunFrames(2);
    Input::Push({.kind = InputKind::PointerUp, .position = place});
    game.RunSeconds(0.3f);
    EXPECT_FALSE(HasRing());
}

TEST_F(PlayersView, IsTappedByUnsteadyFingers) {
    const float pixel = ScreenSize().x / 1080.0f;
    const Rect first = View();
    for (const auto& [drift, frames, isTap] :
         {std::tuple{0.0f, 2, true}, {38.0f, 8, true}, {60.0f, 8, false}, {0.0f, 15, false}}) {
        for (const Vec2 way : {Vec2{1.0f, 0.0f}, Vec2{-0.6f, 0.8f}}) {
            Touch(game, ToScreen(Cell(6)), way * drift * pixel, frames);
            game.RunSeconds(0.3f);
            EXPECT_EQ(HasRing(), isTap) << drift << " pixels in " << frames << " frames";
            CloseRing(0.5f);
            if (isTap) ExpectView(first, "as before the finger came down");
        }
    }
}

TEST(WideWindow, ShowsNoSpeckOfAMap) {
    const Vec2 usual = ScreenSize();
    SetScreenSize({1920.0f, 1080.0f});
    KnownBattle game(GameMode::Mission);
    game.Open();
    const auto rows = static_cast<float>(MapController::Instance().GetField().Height());
    EXPECT_LT(FindMainCamera()->VisibleRect().height, 2.0f * rows * MapConstants::TileSize);
    SetScreenSize(usual);
}

TEST_P(BattleView, ShowsGatesWayAndPortalWheneverAWaveBegins) {
    ExpectClearWays<Levels>(GameMode::Mission);
    ExpectClearWays<GoldModeLevels>(GameMode::Gold);
    ExpectClearWays<CardModeLevels>(GameMode::Card);
}

TEST_P(BattleView, ShowsTheWayOfABossWhenTheOthersHaveFoundAShorterOne) {
    constexpr int RoundThePortal = 11105;  // one wall stands between the gate and the portal
    KnownBattle game(GameMode::Mission);
    GameManager::Instance().mission = RoundThePortal;
    game.Open();
    GUIManager::Instance().CloseUI(UIName::TrapEditView);
    const std::vector<Rect> ring = All();
    const Field& field = MapController::Instance().GetField();
    const Tile& portal = *field.FindPortalTile();
    field.GetTile(portal.Row() + 2, portal.Col())->ChangeTileType(TileType::Floor, true);
    game.RunSeconds(0.3f);
    ASSERT_LT(All().size(), ring.size());
    ModeBattle::Click(UIName::GameView, "StartBtn");
    game.RunSeconds(0.8f);
    EXPECT_EQ(Hidden(ring), "");
}

TEST_P(BattleView, OfAnEndlessRunShowsThePortalAfterEachPieceAndNoGateBehindThePage) {
    constexpr int MostPieces = 11;
    KnownBattle game(GameMode::Challenge);
    const auto expectNoCoveredGate = [](const char* when) {
        const Rect gate = Gate().front();
        if (FindMainCamera()->VisibleRect().Contains(gate.Center())) {
            EXPECT_EQ(Hidden({gate}), "") << when;
        }
    };
    for (std::size_t choice = 0; choice < 3; ++choice) {
        GameRandom().Seed(3);  // brings pieces that hardly fit
        game.Open();
        ChallengeMode& mode = ChallengeMode::Current();
        for (int piece = 1; piece <= MostPieces; ++piece) {
            SCOPED_TRACE(piece);
            mode.ShowMapCellPopup();
            mode.SelectPiece(choice);
            game.RunSeconds(0.1f);
            expectNoCoveredGate("while it is tried out");
            if (piece == 1) {
                const Rect tried = mode.mcc.WaitingBox();
                EXPECT_EQ(Hidden({{tried.x, tried.Center().y, tried.width, 0.1f}}), "") << "its middle";
            }
            mode.ConfirmPiece();
            mode.CloseWishingPool();
            game.RunSeconds(0.5f);
            if (piece == 1) {
                EXPECT_EQ(Hidden(All()), "");
                ModeBattle::Click(UIName::GameView, "StartBtn");
                // On a tablet the next wave's preview may touch the portal for its five seconds.
                game.RunSeconds(GetParam() > 1500.0f ? 0.5f : 6.0f);
                ASSERT_TRUE(GameManager::Instance().GameRunning());
            }
            expectNoCoveredGate("when it is kept");
            if (piece <= 3) {
                EXPECT_EQ(Hidden(Gate()), "");
            }
            EXPECT_EQ(Hidden(Portal()), "");
            const Rect view = FindMainCamera()->VisibleRect();
            for (const Tile* cell : Way()) {
                const Vec2 place = cell->LocalPosition();
                EXPECT_TRUE(place.y > view.Top() || view.Contains(place)) << "its end is cut off aside";
            }
        }
        MapController& battle = MapController::Instance();
        battle.cameraMove->Zoom(-100.0f);
        game.RunFrames(1);
        const Field& field = battle.GetField();
        for (const Tile* corner : {field.GetTile(0, 0), field.GetTile(field.Height() - 1, field.Width() - 1)})
            EXPECT_TRUE(FindMainCamera()->VisibleRect().Contains(corner->LocalPosition()))
                << "fingers show all";
    }
}

INSTANTIATE_TEST_SUITE_P(Screens, BattleView, testing::Values(1440.0f, 1920.0f, 2520.0f));
