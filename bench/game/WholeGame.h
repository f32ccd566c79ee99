#pragma once

#include <string_view>

#include "engine/scene/Scene.h"
#include "ui/pages/UIName.h"

class Window;

/// The game as a long-time player has it, from its start to the end of a benchmark.
class WholeGame {
public:
    static constexpr std::string_view Tabs[] = {"ShopView",       "CardPanel",  "RolePanelNew",
                                                "RoleEquipPanel", "TalentView", "ChallengeMenu"};
    static constexpr UIName PagesOfLevels[] = {
        UIName::GameView,       UIName::TrapEditView, UIName::BuildingPopup, UIName::DirectionSelectPopup,
        UIName::NewUnitTipView, UIName::RebornPopup,  UIName::GameOverView};
    static constexpr UIName PagesOfEndlessRuns[] = {UIName::MapCellPopup, UIName::WishingPoolPanel,
                                                    UIName::ChallengeModeBuffPopup, UIName::CMGameOver};

    /// Writes his save. Without a window nothing is drawn.
    explicit WholeGame(Window* window);
    ~WholeGame();

    /// From the loading page to the first frame of the home window.
    void Start();
    /// Closes what has opened over the home window, and shows its middle tab.
    void ClearHome();

    void RunFrame();
    void Draw();
    /// Draws only the last of them: software graphics are slow.
    void RunAndDraw(int frames);
    /// Throws when it doesn't come.
    void RunUntilOpen(UIName page);
    static bool IsOpen(UIName page);
    /// Nothing when the page isn't open.
    static void Press(UIName page, std::string_view button);
    static bool OpensOverHome(UIName page);
    /// With the two frames that it takes.
    void ShowWithExample(UIName page);

private:
    void End();

    Window* window;
    Scene scene;
};
