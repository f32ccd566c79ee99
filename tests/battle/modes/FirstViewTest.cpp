#include <gtest/gtest.h>

#include <set>

#include "battle/map/field/Lanes.h"
#include "battle/modes/endless/ChallengeMode.h"
#include "data/formulas/ModeBuff.h"
#include "data/tables/LevelSheets.h"
#include "data/tables/ModeSheets.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Image.h"
#include "tests/battle/modes/ModeBattle.h"

namespace {

bool Overlap(const Rect& a, const Rect& b) {
    return a.x < b.Right() && b.x < a.Right() && a.y < b.Top() && b.y < a.Top();
}

/// Runs on screens that are 1080 wide and have the height of the parameter.
class FirstView : public testing::TestWithParam<float> {
protected:
    FirstView() { SetScreenSize({1080.0f, GetParam()}); }
    ~FirstView() override {
        SetScreenSize(usual);
        ModeBuff::Reset();
    }

    /// Lists the cells that are off the screen, or covered by the battle's page by more than their rim.
    static std::string Hidden(const std::vector<Tile*>& cells) {
        constexpr float Inner = 0.35f * MapConstants::TileSize;
        const auto pictures = GUIManager::Instance().GetUI(UIName::GameView)->FindAllInChildren<Image>();
        std::string hidden;
        for (const Tile* cell : cells) {
            const Rect box = {cell->LocalPosition().x - Inner, cell->LocalPosition().y - Inner, 2.0f * Inner,
                              2.0f * Inner};
            const auto cover = std::ranges::find_if(pictures, [&](const Image* picture) {
                return picture->GetObject().IsActive() && Overlap(picture->GetRect().WorldBox(), box);
            });
            if (cover == pictures.end() && FindMainCamera()->VisibleRect().Contains(box.Center())) continue;
            hidden += std::to_string(cell->Row()) + "," + std::to_string(cell->Col()) + " " +
                      (cover == pictures.end() ? "outside" : (*cover)->GetObject().name) + "; ";
        }
        return hidden;
    }
    static std::vector<Tile*> Way() { return FindLanes(MapController::Instance().GetField()); }

    template <class Sheet>
    static void ExpectClearWays(GameMode mode) {
        ModeBattle game(mode);
        std::set<std::string> maps;
        for (const Sheet& level : DataManager::Instance().GetRowDataList<Sheet>()) {
            if (!maps.insert(level.MapFile).second) continue;
            GameManager::Instance().mission = level.id;
            if (mode != GameMode::Mission)
                ModeBuff::goldModeBuffs.assign(
                    3, &DataManager::Instance().GetRowDataList<ModeBuffSheet>().front());
            game.Open();
            GUIManager::Instance().CloseUI(UIName::TrapEditView);
            game.RunSeconds(0.3f);
            EXPECT_EQ(Hidden(Way()), "") << level.MapFile;
        }
    }

    const Vec2 usual = ScreenSize();
};

}  // namespace

TEST_P(FirstView, ShowsEveryGateAndTheWholeWayOfEachLevel) {
    ExpectClearWays<Levels>(GameMode::Mission);
    ExpectClearWays<GoldModeLevels>(GameMode::Gold);
    ExpectClearWays<CardModeLevels>(GameMode::Card);
}

TEST_P(FirstView, OfAnEndlessRunShowsTheWayAfterTheFirstPieceAndTheGateAfterEach) {
    constexpr int MostPieces = 11;
    ModeBattle game(GameMode::Challenge);
    for (std::size_t choice = 0; choice < 3; ++choice) {
        game.Open();
        ChallengeMode& mode = ChallengeMode::Current();
        for (int piece = 1; piece <= MostPieces; ++piece) {
            mode.ShowMapCellPopup();
            mode.SelectPiece(choice);
            game.RunSeconds(0.1f);
            mode.ConfirmPiece();
            mode.CloseWishingPool();
            game.RunSeconds(0.5f);
            EXPECT_EQ(Hidden(piece == 1 ? Way() : std::vector{Way().front()}), "") << "piece " << piece;
        }
    }
}

INSTANTIATE_TEST_SUITE_P(Screens, FirstView, testing::Values(1440.0f, 1920.0f, 2520.0f));
