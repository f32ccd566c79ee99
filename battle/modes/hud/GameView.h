#pragma once

#include <cstdint>

#include "battle/modes/hud/NewUnitNotices.h"
#include "battle/modes/hud/WaveBar.h"
#include "core/state/PauseHold.h"
#include "engine/time/Tasks.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "ui/cards/TrapDescPopup.h"
#include "ui/pages/BaseWindow.h"

class GameModeBase;
class ModePanel;

/// What lies over the battlefield during a battle: hearts, waves, blood stones and the clock; speed, pause
/// and the next wave.
class GameView final : public BaseWindow {
public:
    /// Begins or ends the player's own pause.
    void DoGamePause();
    /// Closes explanations when the player touches the map.
    void OnScreenTouch();
    void OpenTrapEditView();
    /// Offers to call the next wave, when the field is empty and more waves will come.
    void ShowNextWavePopup();
    void HideNextWavePopup();

    // For the tutorial, whose rows hand the first two a text that they ignore.
    Button& ShowNextWavePopupInGuide(std::string_view) const { return *fightBtn; }
    /// Calls the next wave and makes every trap ready for it.
    void DoNextWavePopupInGuide(std::string_view);
    Button& FightBtn() const { return *fightBtn; }
    Button& TrapEditBtn() const { return *trapEditBtn; }
    /// Returns null while that skill can't be cast.
    Object* Skill1Btn() const;
    OPERATIONS(GameView, ShowNextWavePopupInGuide, DoNextWavePopupInGuide, FightBtn, TrapEditBtn, Skill1Btn);

    // For the panels of modes
    void HideLoadout();
    void ShowCenterMenu(bool isShown) { CenterMenu->SetActive(isShown); }
    Text& GoldNum() const { return *goldNum; }
    Text& TimeText() const { return *timeText; }

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

    /// Returns the number that a counter shows next on its way to `target`: a tenth of the gap in 10 ms, at
    /// least 1.
    static std::int64_t CountTowards(std::int64_t shown, std::int64_t target, float realSeconds);

private:
    Routine InitWaveList();
    /// Shows the traps that the player has taken along.
    void InitTrapList();
    void OnTrapBtnClick();
    void OnTrapItemClick(const Object& item, const TrapSheet& row);
    void InitMode(const GameModeBase& mode);
    void RefreshValues();
    void ShowHearts();
    void FlashBorder();
    void ShowWaves();
    void ShowClock();
    void OnStartBtnClick();
    void OnNextWaveClick();
    void OnSpeedBtnClick();
    Routine CoolFightButton();
    void FlyGold();
    void ShowSpeed();
    void OpenSettings();
    void PauseWhenLeft();
    void ShowPause();
    /// Called when the loadout can't change any more.
    void OnHideBuildTrap();
    void OnBeforeFirstBuildTrap();

    Ref<Object> topUI;
    Ref<Text> heartNum;
    Ref<Text> waveNum;
    Ref<RectTransform> heartBar;
    Ref<RectTransform> waveBar;
    Ref<Text> goldNum;
    Ref<Text> timeText;
    Ref<Object> namePlate;
    Ref<Text> nameText;
    Ref<Object> hurtRedBorder;
    Ref<Object> CenterMenu;
    Ref<Button> StartBtn;
    Ref<Button> trapEditBtn;
    Ref<Object> bottomUI;
    Ref<Button> fightBtn;
    Ref<WaveBar> waveRail;
    Ref<Object> wavePopup;
    Ref<Object> wavePopupBlock;  // stays a moment longer, so that a second tap doesn't reach the map
    Ref<Button> nextWaveButton;
    Ref<Slider> wavePopupBar;
    Ref<Object> handAnim;
    Ref<Button> speedBtn;
    Ref<Text> speedText;
    Ref<Button> pauseBtn;
    Ref<Object> pauseOn;   // shown while the battle runs
    Ref<Object> pauseOff;  // while it is paused
    Ref<Object> pauseText;
    Ref<Button> settingBtn;
    Ref<Button> trapBtn;
    Ref<Object> trapList;
    Ref<TrapDescPopup> descPanel;
    Ref<Object> uiGoldFly;
    Ref<GameWaveList> waveList;

    Ref<ModePanel> modePanel;
    const Object* lastTrapItem = nullptr;
    int lastHeart = 0;
    float valueRefreshTimeCount = 0.0f;  // real seconds
    std::int64_t curDisplayBD = 0;       // blood stones as shown
    std::int64_t shownSecond = -1;
    int handAnimCount = 0;
    bool hasLogStart = false;
    Routine fightButtonCooling;
    PauseHold settingsPause;

    FIELDS(GameView, topUI, heartNum, waveNum, goldNum, timeText, namePlate, nameText, hurtRedBorder,
           CenterMenu, StartBtn, trapEditBtn, bottomUI, fightBtn, heartBar, waveBar, waveRail, wavePopup,
           wavePopupBlock, nextWaveButton, wavePopupBar, handAnim, speedBtn, speedText, pauseBtn, pauseOn,
           pauseOff, pauseText, settingBtn, trapBtn, trapList, descPanel, uiGoldFly, waveList);
};
REGISTER_COMPONENT(GameView);
