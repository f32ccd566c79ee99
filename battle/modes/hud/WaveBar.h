#pragma once

#include "battle/map/waves/GameWaveList.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/ui/Button.h"
#include "engine/ui/Shape.h"
#include "engine/ui/Slider.h"
#include "ui/pages/BaseWindow.h"

/// Shows the clock of the waves. Their markers slide along a rail, and a wave begins when its marker reaches
/// the end. A tap on a marker tells which enemies will come. The rail burns with the enemies' rage. Holding
/// the button below calls wave after wave.
class WaveBar final : public BaseWindow {
public:
    /// Must be called once the battle knows its waves. While `callButton` is shown, which stands above the
    /// rail, the preview stands above both.
    void Init(GameWaveList& waves, Object& callButton);
    /// Shows which enemies a wave brings, or hides them when they are already shown. `wave` counts from 1.
    void ShowPreview(int wave);

    void OnFrame() override;

private:
    void OnWaveStart();
    void NumberMarkers();
    void PlaceMarkers();
    void MatchRage();
    void ShowFightButton();
    void FollowPreview();
    void HidePreview();
    void OnMarkerClick(int place);

    Ref<GameWaveList> waveList;
    Ref<Object> callButton;
    int shownRageLevel = -1;
    int previewNum = 0;         // the wave that is shown; 0 for none
    float previewTimer = 0.0f;  // real seconds left
    float previewY = 0.0f;      // its usual height

    Ref<Object> list;  // the markers; the next one to arrive comes first
    Ref<Object> end;
    Ref<ParticleSystem> hitEffect;
    Ref<Object> topFire;
    Ref<Shape> border;
    Ref<Shape> rageBar;
    Ref<Object> preview;
    Ref<Object> previewUnits;
    Ref<Object> previewTail;
    Ref<Button> fightBtn;
    Ref<Button> stopBtn;
    Ref<Slider> timeBar;
    Ref<Slider> pressBar;

    FIELDS(WaveBar, list, end, hitEffect, topFire, border, rageBar, preview, previewUnits, previewTail,
           fightBtn, stopBtn, timeBar, pressBar);
};
REGISTER_COMPONENT(WaveBar);
