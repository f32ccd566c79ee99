#include "data/rewards/FlyContainer.h"

#include <algorithm>

#include "core/sound/SoundManager.h"
#include "data/rewards/RewardDraws.h"
#include "data/rewards/RewardPicture.h"

namespace {

constexpr int MostPieces = 15;  // however much it is
constexpr float BetweenPieces = 0.04f;

}  // namespace

void FlyContainer::FlyRewards(std::vector<ShowRewardData> rewards) {
    for (const ShowRewardData& reward : Tools::FormatRewards(rewards)) {
        Object* target = targets->FindChild(NameOf(reward.rewardType));
        if (!target) continue;
        const int pieces = std::min(reward.rdValue, MostPieces);
        ParticleSystem& flight = GetIdleFlight();
        flight.sprite = FindSprite(GetRewardPicture(reward).sprite);
        flight.target = target;
        flight.bursts = {{0.0f, 1, pieces, BetweenPieces}};
        flight.Play();
        PlayFlySound(pieces);
    }
}

ParticleSystem& FlyContainer::GetIdleFlight() {
    for (std::size_t i = 0; i < flights->ChildCount(); ++i) {
        auto& flight = *flights->Child(i).Find<ParticleSystem>();
        if (!flight.IsAlive()) return flight;
    }
    return *flights->Child(0).Clone(&*flights).Find<ParticleSystem>();
}

Routine FlyContainer::PlayFlySound(int pieces) {
    constexpr float again = 0.37f;  // before its last quarter
    for (float left = static_cast<float>(pieces) * BetweenPieces; left > 0.0f; left -= again) {
        SoundManager::Instance().PlayUISound(SoundDefine::Fly_Gold, 0, 0.2f);
        co_await RealSeconds(again);
    }
}
