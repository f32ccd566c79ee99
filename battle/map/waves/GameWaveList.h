#pragma once

#include <vector>

#include "data/GameTypes.h"
#include "engine/base/CallBack.h"
#include "engine/base/Registration.h"
#include "engine/scene/Object.h"

class SpawnController;

/// The clock of a battle's waves. Each comes by itself, 20 seconds after the last unit of the one before, or
/// earlier when the player calls it. Early calls pay and make the next waves angry. The clock runs in game
/// time and draws nothing; the battle's page has one and shows what it says:
///
///     waveList->Init();                                      // once `MapController::waveMax` is known
///     waveList->onRage += {this, &GameView::OnWaveGold};     // shows an early call
///     waveList->DoPlay();                                    // the start button
///     waveList->CallNextWave();                              // the next-wave button
///     counter->SetText(waveList->WaveText());                // "3/12", each frame
///     bar->fill = waveList->WaveShare();
class GameWaveList final : public Component {
public:
    /// One kind of a wave's units; the bosses come last.
    struct PreviewItem {
        UnitType type;
        int count;
        bool isBoss;
    };

    void Init();
    /// Sends the first wave.
    void DoPlay();
    /// Called by the next-wave button.
    void CallNextWave();
    /// Sends the next wave after `seconds`; refused while one is being called. `isSpeed`: it counts as early.
    void PlayNext(float seconds, bool isSpeed);
    void PlaySpeedNextWave() { PlayNext(EarlyCallSeconds, true); }

    // The fight button: held for a second, it calls wave after wave until it is stopped.
    void ShowBar();
    void HideBar();
    void OnStopClick();
    bool IsRaging() const { return isRaging; }
    bool IsPressed() const { return isPressed; }
    /// Returns how far the button is pressed, 0 to 1.
    float PressShare() const;

    // What the page shows
    /// Returns the number of the last wave that has come, such as "3/12"; "1/12" before the first.
    std::string WaveText() const;
    /// Seconds from one wave to the next, and how many of them have passed.
    float WaveTime() const { return waveTime; }
    float WaveTimeCount() const { return waveTimeCount; }
    /// Returns how far the next wave has come, 0 to 1.
    float WaveShare() const;
    /// Returns the same for its marker, which an early call hurries on from where it is.
    float MarchShare() const;
    /// What is left of the rage, 1 to 0, and its look, 0 to 5.
    float RageShare() const;
    int RageLook() const;
    /// Returns what a wave brings; `waveNumber` counts from 1.
    static std::vector<PreviewItem> GetPreview(int waveNumber);

    CallBack<> onRage;       // an early call has been paid
    CallBack<> onMarch;      // the next wave is on its way, called or by itself
    CallBack<> OnWaveStart;  // a wave has begun; its number is in `MapController::waveNum`
    bool needRage = false;   // even when the press was refused: a late call still angers the next wave

    static inline int s_PreWave = 0;  // waves of this battle that came early

    void OnFrame() override;

private:
    static constexpr float EarlyCallSeconds = 0.5f;

    enum class Step { None, March, Bounce };

    void PlayNextWave(bool isSpeed);
    void OnArrival();
    void DoSpawn();
    void DoRage();
    void ReportEarlyRelease() const;
    void RunRage(float seconds);
    void RunRaging(float seconds);

    Step step = Step::None;
    float stepSeconds = 0.0f;   // left of the step
    bool isPlayAnim = false;    // a wave is being called, or has just come: no other may be
    bool isSpeed = false;       // once true, every later wave counts as early
    float nextWaveTime = 0.0f;  // in which all units of the last wave appear
    float waveTime = 0.0f;
    float waveTimeCount = 0.0f;
    float marchFrom = 0.0f;  // share of the way at which this march began
    float rageSeconds = 0.0f;
    bool isPressed = false;
    float pressSeconds = 0.0f;
    bool isRaging = false;
    float ragingTimeCount = 1.0f;

    FIELDS(GameWaveList);
};
REGISTER_COMPONENT(GameWaveList);
