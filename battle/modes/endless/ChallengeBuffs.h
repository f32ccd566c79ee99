#pragma once

#include <string>
#include <vector>

struct ChallengeBuff;

/// The experience of an endless run, and the buffs that its levels bring: one of three for each.
class ChallengeBuffs {
public:
    /// All that was picked of one effect.
    struct EffectBuff {
        const ChallengeBuff* first;  // its effect, picture and text
        float value;
        int quality;  // the best
    };

    void AddExp(int exp) { expProgress += static_cast<float>(exp); }
    /// One level at most; true when there was one.
    bool MatchLevel();
    int Level() const { return challengeLevel; }
    float ExpMax() const { return expMax; }
    float ExpShare() const;

    bool IsOwed() const { return picks < challengeLevel - 1; }
    /// A new offer, with one redraw.
    void Draw();
    const std::vector<const ChallengeBuff*>& Offer() const { return getBuffs; }
    int RedrawsLeft() const { return refreshCount; }
    bool Redraw();
    /// Draws the next offer when another one is owed.
    void Pick(std::size_t index);

    const std::vector<EffectBuff>& Effects() const { return effectBuffs; }
    /// The row's text with that amount in it.
    static std::string MatchDesc(const ChallengeBuff& buff, float value);

private:
    void AddBuff(const ChallengeBuff& buff);

    float expMax = 10.0f;
    float expProgress = 0.0f;
    int challengeLevel = 1;
    int picks = 0;
    int refreshCount = 0;
    std::vector<const ChallengeBuff*> getBuffs;
    std::vector<EffectBuff> effectBuffs;
};
