#pragma once

#include <cstdint>

/// The clock of the running frame. Game seconds stand still while the game is paused and run faster at higher
/// speed. Real seconds always run, but a frame counts for at most 0.25 of them.
struct FrameTime {
    static constexpr double LongestFrame = 0.25;

    float delta = 0.0f;
    float realDelta = 0.0f;
    double now = 0.0;
    double realNow = 0.0;
    std::int64_t frame = 0;
    /// The length of one fixed step, in game seconds.
    float fixedDelta = 0.02f;

    float Scale() const { return scale; }
    /// Sets the game's speed from the next frame on: 0 pauses, 1 is normal.
    void SetScale(float newScale) { scale = newScale < 0.0f ? 0.0f : newScale; }

    /// Counts the frame. This comes before everything else, so that a sequence that begins with a touch and
    /// waits for the next frame really gets the next one.
    void BeginFrame() { ++frame; }
    /// Moves the clocks on to the running frame, `realSeconds` after the last one.
    void Advance(double realSeconds);
    /// Returns whether the running frame still has to do a fixed step, and counts it as done. There are 50 in
    /// a game second; in slow motion 50 in a real one, so that it stays smooth; none while paused.
    bool TakeFixedStep();
    /// Lets the next fixed step come a whole step from now.
    void RestartSteps() { owedSteps = 0.0; }
    /// Returns how far the time has gone from the last fixed step towards the next: 0 to 1.
    float SinceFixedStep() const { return static_cast<float>(owedSteps); }

private:
    float scale = 1.0f;
    double owedSteps = 0.0;
};

FrameTime& Time();
