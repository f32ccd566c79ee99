#pragma once

#include <cstdint>

#include "engine/base/EnumNames.h"

/// What opens to the player as the campaign advances. The number is its row of the sheet `Function`, and is
/// stored: a new feature takes a free one.
enum class Feature : std::int32_t {
    None = 0,
    Campaign = 201,
    Cards,
    Shop,
    Talents,
    Heroes,
    FlashSale,  // and the gifts of the day, the week and the month
    NewcomerPacks,
    Offers,
    DailyMissions = 210,
    BattlePass,
    PiggyBank = 213,
    IdleRewards,
    SignIn,
    GoldDungeon,
    GrowthFund,
    CardDungeon,
    Blessings,
    Rankings = 221,
    EndlessChallenge,
    Board,
    SevenDays,
    Equipment,
    AdvancedPacks,
    VeteranPacks,
    MonthlyCard
};
ENUM_NAMES(Feature, None, Campaign, Cards, Shop, Talents, Heroes, FlashSale, NewcomerPacks, Offers,
           DailyMissions, BattlePass, PiggyBank, IdleRewards, SignIn, GoldDungeon, GrowthFund, CardDungeon,
           Blessings, Rankings, EndlessChallenge, Board, SevenDays, Equipment, AdvancedPacks, VeteranPacks,
           MonthlyCard);
