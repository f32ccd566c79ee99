#pragma once

struct TrapCharacter;

/// What a trait adds to a trap's damage with time: a share in each step, up to a limit. The trap decides
/// which time counts.
class GrowingDamage {
public:
    void Learn(const TrapCharacter& row);
    void Grow(float elapsed);
    void Reset() { share = 0.0f; }

    bool IsFull() const { return share >= most; }
    /// Returns what the trap's damage is multiplied by.
    float Factor() const { return 1.0f + share; }

private:
    float share = 0.0f;  // of the trap's damage
    float step = 0.0f;
    float most = 0.0f;
    float secondsPerStep = 0.0f;
    float seconds = 0.0f;  // since the last step
};
