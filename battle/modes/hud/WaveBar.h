#pragma once

#include "battle/map/waves/GameWaveList.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/ui/Button.h"
#include "engine/ui/Shape.h"
#include "engine/ui/Slider.h"
#include "ui/pages/BaseWindow.h"

/// Shows the clock of the waves: their markers slide along a rail to its end, where they begin, and a tap on
/// one tells who will come. The rail burns with the enemies' rage. The button below, held, calls wave after
/// wave.
class WaveBar final : public BaseWindow {
public:
    /// Once the battle knows its waves.
    void Init(GameWaveList& waves);
    /// Hides it when it is that wave's already. `wave` from 1.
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
    int shownRageLevel = -1;
    int previewNum = 0;         // 0: none is shown
    float previewTimer = 0.0f;  // real seconds left

    Ref<Object> list;  // of the markers, the next to arrive first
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
