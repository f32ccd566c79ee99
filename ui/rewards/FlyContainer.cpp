#include "ui/rewards/FlyContainer.h"

#include <algorithm>

#include "core/EventCenter.h"
#include "core/Tools.h"
#include "core/sound/SoundContainer.h"
#include "core/sound/SoundManager.h"
#include "data/rewards/RewardDraws.h"
#include "engine/base/Log.h"
#include "engine/sound/SoundClip.h"
#include "menu/TopPanel.h"
#include "ui/UIEvent.h"
#include "ui/rewards/RewardPicture.h"

namespace {

constexpr float REPEATINTERVAL = 0.04f;  // seconds between two pieces
constexpr float TIMEPERCENT = 0.75f;     // the next jingle begins after this share of one
constexpr int MaxFlySoundNum = 3;        // jingles that may play already when another begins

}  // namespace

void FlyContainer::OnCreate() {
    BaseWindow::OnCreate();
    MAXPARTICLENUM = Tools::RandomNum(10, 20);
}

void FlyContainer::FlyRewards(const std::vector<ShowRewardData>& rewards) {
    constexpr float flightSeconds = 0.75f;  // how long the first piece flies
    TopPanel* const bar = TopPanel::Find();
    for (ShowRewardData& reward : Tools::FormatRewards(SumForDisplay(rewards))) {
        if (bar) bar->CountUp(reward, flightSeconds);
        reward.rdValue = std::min(reward.rdValue, MAXPARTICLENUM);
        if (!Fly(reward)) return;
    }
}

bool FlyContainer::Fly(ShowRewardData& reward) {
    const ShowRewardType type = reward.rewardType;
    if (type == ShowRewardType::ChestKey && (reward.rdKey < 51 || reward.rdKey > 53)) {
        LogError("ChestKey Key Error");
        return false;
    }
    if (type == ShowRewardType::EquipmentBluePrint && (reward.rdKey < 55 || reward.rdKey > 60)) {
        LogError("Equipment Key Error");
        return false;
    }
    if (type == ShowRewardType::MonopolyDice)
        EventCenter::Broadcast(UIEvent::MonopolyShop_GainDiceShowClose, reward);
    if (type == ShowRewardType::NoobSevenDaysVitality)
        EventCenter::Broadcast(UIEvent::NoobSevenDays_GainVitalityShowClose, reward);
    const std::string_view name = NameOf(type);
    if (Object* counter = name.empty() ? nullptr : targets->FindChild(name)) {
        PlayFly(*counter, reward);
        AddSound(reward);
    }
    return true;
}

void FlyContainer::PlayFly(ParticleSystem& flight, const ShowRewardData& reward) {
    flight.Stop();
    flight.Clear();
    flight.sprite = FindSprite(GetRewardPicture(reward, "a flight").sprite);
    flight.bursts = {{0.0f, 1, reward.rdValue, REPEATINTERVAL}};
    flight.duration = REPEATINTERVAL * static_cast<float>(reward.rdValue + 1);
    flight.Play();
}

void FlyContainer::PlayFly(Object& counter, const ShowRewardData& reward) {
    ParticleSystem& flight = GetIdleFlight();
    flight.target = counter;
    PlayFly(flight, reward);
}

ParticleSystem& FlyContainer::GetIdleFlight() {
    for (std::size_t i = 0; i < flights->ChildCount(); ++i) {
        auto& flight = flights->Child(i).Get<ParticleSystem>();
        if (!flight.IsAlive()) return flight;
    }
    return flights->Child(0).Clone(&*flights).Get<ParticleSystem>();
}

void FlyContainer::AddSound(const ShowRewardData& reward) {
    const AudioItem* jingle = SoundContainer::Game().GetItem(SoundDefine::Fly_Gold);
    const SoundClip* clip = jingle ? jingle->GetAudio(0) : nullptr;
    if (!clip || clip->Seconds() <= 0.0f || NowFlySoundNum > MaxFlySoundNum) return;
    PlayFlySound(REPEATINTERVAL * static_cast<float>(reward.rdValue), clip->Seconds() * TIMEPERCENT);
}

Routine FlyContainer::PlayFlySound(float seconds, float between) {
    ++NowFlySoundNum;
    for (float left = seconds; left >= 0.0f; left -= between) {
        SoundManager::Instance().PlayUISound(SoundDefine::Fly_Gold, 0, 0.2f);
        co_await RealSeconds(std::min(left, between));
    }
    --NowFlySoundNum;
}
