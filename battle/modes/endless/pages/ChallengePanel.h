#pragma once

#include "battle/modes/endless/pages/MapCellButton.h"
#include "battle/modes/hud/ModePanel.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"

class ChallengeMode;

/// What the endless challenge adds to the battle's page: the run's level, the way to the wishing pool, the
/// buffs during a pause, and the two buttons below a new map piece.
class ChallengePanel final : public ModePanel {
public:
    void InitUI(GameView& gameView) override;
    void OnFrame() override;

private:
    void ChallengeBarActive(bool isShown) { challengeBarBg->SetActive(isShown); }
    void ShowLevel();
    void ShowPieceButtons();
    void RemindOfPool();

    ChallengeMode* mode = nullptr;
    Ref<GameView> view;
    int shownLevel = 0;
    float emptyBagSeconds = 0.0f;

    Ref<Object> challengeBarBg;
    Ref<Slider> challengeBar;
    Ref<Text> challengeBarText;
    Ref<Button> shopBtn;
    Ref<Object> challengeBuffView;
    Ref<MapCellButton> redButton;
    Ref<MapCellButton> greenButton;

    FIELDS(ChallengePanel, challengeBarBg, challengeBar, challengeBarText, shopBtn, challengeBuffView,
           redButton, greenButton);
};
REGISTER_COMPONENT(ChallengePanel);
