#include "menu/Stamina.h"

#include <algorithm>

#include "data/formulas/Globality.h"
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
    if (!player.CostGem(Globality::BuyPowerGem, DTLogEvent::gem_spend_source::buyPower))
        return Purchase::TooFewGems;
    player.AddPower(Globality::AddGemPower, DTLogEvent::power_get_source::costGem);
    ++player.data.powerGemCount;
    player.Save();
    return Purchase::Done;
}

bool Stamina::CanWatchVideo() {
    return PlayerData::Instance().data.powerVideoCount < Globality::AddVideoPowerTimes;
}

void Stamina::GrantForVideo() {
    PlayerData& player = PlayerData::Instance();
    player.AddPower(Globality::AddVideoPower, DTLogEvent::power_get_source::video);
    ++player.data.powerVideoCount;
    player.Save();
}
