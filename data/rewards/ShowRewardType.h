#pragma once

#include <array>
#include <cstdint>

#include "engine/base/EnumNames.h"

/// What a reward gives. Where the reward's key has a meaning, the comment tells it.
enum class ShowRewardType : std::int32_t {
    None = -1,
    Gold = 0,
    Gem = 1,
    Card = 2,  // trap row
    Power = 3,
    TalentSP = 4,
    Chest = 5,  // shop row
    Role = 6,   // hero row
    PassExp = 7,
    RandomCard = 8,  // card grade
    AccountExp = 9,
    ChestKey = 10,  // consumables row
    ChallengeCoin = 11,
    Avatar = 12,
    AvatarFrame = 13,
    Equipment = 14,  // equipment row + 10000 x quality
    EquipmentChestJYB = 15,
    RandomEquipmentBluePrint = 16,
    EquipmentBluePrint = 17,  // 54 + equipment area
    DailyScore = 18,
    WeekScore = 19,
    CardGear = 20,  // number of its picture
    CardChip = 21,  // trap row; a card that is already owned
    VideoTicket = 22,
    MonopolyDice = 2001,
    MonopolyControlDice = 2002,
    MonopolyScore = 2003,
    MonopolyRoleClip = 2004,
    NoobSevenDaysVitality = 2005
};

ENUM_NAMES(ShowRewardType, None, Gold, Gem, Card, Power, TalentSP, Chest, Role, PassExp, RandomCard,
           AccountExp, ChestKey, ChallengeCoin, Avatar, AvatarFrame, Equipment, EquipmentChestJYB,
           RandomEquipmentBluePrint, EquipmentBluePrint, DailyScore, WeekScore, CardGear, CardChip,
           VideoTicket, MonopolyDice, MonopolyControlDice, MonopolyScore, MonopolyRoleClip,
           NoobSevenDaysVitality);
