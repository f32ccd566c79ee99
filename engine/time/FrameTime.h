#pragma once

#include <cstdint>

/// The running frame's clock. Game seconds stand still while the game is paused and run faster at higher
/// speed; real seconds always run (a frame counts for at most 0.25 of them).
struct FrameTime {
    static constexpr double LongestFrame = 0.25;

    float delta = 0.0f;
    float realDelta = 0.0f;
    double now = 0.0;
    double realNow = 0.0;
    std::int64_t frame = 0;
    /// Game seconds of one fixed step.
    float fixedDelta = 0.02f;

    float Scale() const { return scale; }
    /// From the next frame on: 0 pauses, 1 is plain speed.
    void SetScale(float newScale) { scale = newScale < 0.0f ? 0.0f : newScale; }

    /// Before everything else, so that who waits for the next frame since a touch really gets the next.
    void BeginFrame() { ++frame; }
    /// Moves the clocks on to the running frame, `realSeconds` after the last one.
    void Advance(double realSeconds);
    /// Whether the running frame still owes a fixed step; counts it as done. 50 a game second; in slow motion
    /// 50 a real one, so that it stays smooth. None while paused.
    bool TakeFixedStep();
    /// The next one comes a whole step from now.
    void RestartSteps() { owedSteps = 0.0; }
    /// How far the time has gone from the last fixed step towards the next: 0 to 1.
    float SinceFixedStep() const { return static_cast<float>(owedSteps); }

private:
    float scale = 1.0f;
    double owedSteps = 0.0;
};

FrameTime& Time();
