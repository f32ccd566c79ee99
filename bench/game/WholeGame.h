#pragma once

#include <string_view>

#include "data/UIName.h"
#include "engine/scene/Scene.h"

class Window;

/// The game of a long-time player, from its start to the end of a benchmark.
class WholeGame {
public:
    static constexpr std::string_view Tabs[] = {"ShopView",       "CardPanel",  "RolePanelNew",
                                                "RoleEquipPanel", "TalentView", "ChallengeMenu"};
    static constexpr UIName PagesOfLevels[] = {
        UIName::GameView,       UIName::TrapEditView, UIName::BuildingPopup, UIName::DirectionSelectPopup,
        UIName::NewUnitTipView, UIName::RebornPopup,  UIName::GameOverView};
    static constexpr UIName PagesOfEndlessRuns[] = {UIName::MapCellPopup, UIName::WishingPoolPanel,
                                                    UIName::ChallengeModeBuffPopup, UIName::CMGameOver};

    /// Writes the player's save. When `window` is null, nothing is drawn.
    explicit WholeGame(Window* window);
    ~WholeGame();

    /// Runs from the loading page to the first frame of the home window.
    void Start();
    /// Closes everything that has opened over the home window, and shows its middle tab.
    void ClearHome();

    void RunFrame();
    void Draw();
    /// Draws only the last frame, because software graphics are slow.
    void RunAndDraw(int frames);
    /// Throws when the page doesn't open.
    void RunUntilOpen(UIName page);
    static bool IsOpen(UIName page);
    /// Does nothing when the page isn't open.
    static void Press(UIName page, std::string_view button);
    static bool OpensOverHome(UIName page);
    /// Opens the page and runs the two frames that it needs.
    void ShowWithExample(UIName page);

private:
    void End();

    Window* window;
    Scene scene;
};
