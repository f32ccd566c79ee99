#pragma once

#include <string>
#include <vector>

struct ChallengeBuff;

/// The experience of an endless run, and its buffs: for each level the player picks one of three.
class ChallengeBuffs {
public:
    /// The sum of all picked buffs with one effect.
    struct EffectBuff {
        const ChallengeBuff* first;  // for its effect, picture and text
        float value;
        int quality;  // the best of them
    };

    void AddExp(int exp) { expProgress += static_cast<float>(exp); }
    /// Raises the level by one if the experience is enough; returns whether it was.
    bool MatchLevel();
    int Level() const { return challengeLevel; }
    float ExpMax() const { return expMax; }
    float ExpShare() const;

    bool IsOwed() const { return picks < challengeLevel - 1; }
    /// Draws a new offer, with one redraw.
    void Draw();
    const std::vector<const ChallengeBuff*>& Offer() const { return getBuffs; }
    int RedrawsLeft() const { return refreshCount; }
    bool Redraw();
    /// Takes a buff of the offer, and draws the next offer when another one is owed.
    void Pick(std::size_t index);

    const std::vector<EffectBuff>& Effects() const { return effectBuffs; }
    /// Returns the buff's description with that amount in it.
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
