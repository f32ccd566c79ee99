#include "menu/Stamina.h"

#include <algorithm>

#include "data/formulas/Globality.h"
#include "data/rewards/Deal.h"
#include "data/save/PlayerData.h"

namespace {

constexpr std::int64_t PointMilliseconds = std::int64_t{Globality::PowerRefreshTime} * 60'000;

}  // namespace

std::int64_t Stamina::Recover(std::int64_t now) {
    PlayerData& player = PlayerData::Instance();
    PlayerDataStruct& data = player.data;
    const int most = player.GetPlayerMaxPower();
    // The timer stands still while stamina is full. Starts it again when a monthly card has raised the
    // maximum.
    if (data.power < most && data.powerTime == 0) data.powerTime = now;
    while (data.power < most && now - data.powerTime >= PointMilliseconds) {
        data.powerTime += PointMilliseconds;  // time beyond this point counts for the next one
        player.AddPower(std::min(Globality::PowerOnceAddCount, most - data.power),
                        DTLogEvent::power_get_source::natureRecover);
    }
    if (data.power >= most) data.powerTime = 0;
    return data.powerTime == 0 ? 0 : data.powerTime + PointMilliseconds - now;
}

Stamina::Purchase Stamina::BuyWithGems() {
    PlayerData& player = PlayerData::Instance();
    if (player.data.powerGemCount >= Globality::AddGemPowerTimes) return Purchase::NoneLeftToday;
    const Receipt receipt = Settle(
        {.source = DTLogEvent::power_get_source::costGem,
         .rewards = {{ShowRewardType::Power, -1, Globality::AddGemPower}},
         .charge =
             [&] { return player.CostGem(Globality::BuyPowerGem, DTLogEvent::gem_spend_source::buyPower); },
         .mark = [&] { ++player.data.powerGemCount; }});
    return receipt ? Purchase::Done : Purchase::TooFewGems;
}

bool Stamina::CanWatchVideo() {
    return PlayerData::Instance().data.powerVideoCount < Globality::AddVideoPowerTimes;
}

void Stamina::GrantForVideo() {
    Settle({.source = DTLogEvent::power_get_source::video,
            .rewards = {{ShowRewardType::Power, -1, Globality::AddVideoPower}},
            .mark = [] { ++PlayerData::Instance().data.powerVideoCount; }});
}
