#include "battle/map/MapConstants.h"

// The lists of "unitSetting" are tiers: Peasant, Adventurer, Warrior, Bat | JungleWarrior, Knight, Pastor,
// Thief, Berserker, Marksman, Druid | Bandit, Wizard, Mechs, SeniorWarrior, SpecializedWorker, Aircraft |
// Barbarian, BlackKnight, MasterThief | at all difficulties: Grubber, Dwarf, Drummer, Builder, Pioneer, Ram,
// Rider
const std::string_view MapConstants::ConfigText = R"({
    "unitSetting": [
        [2001, 2007, 2008, 2021],
        [2024, 2003, 2006, 2002, 2026, 2013, 2017],
        [2027, 2010, 2016, 2014, 2018, 2004],
        [2019, 2028, 2009],
        [2022, 2012, 2020, 2023, 2025, 2029, 2015]
    ],
    "difficultyFactorList": [2.0, 4.0, 6.0],
    "unitTypeMin": {"id": 2005, "wavaDF": 12.0, "numLimit": 10, "numMin": 4, "numMax": 12, "isFill": false},
    "unitTypeMax": {"id": 2008, "wavaDF": 10.0, "numLimit": 10, "numMin": 0, "numMax": 0, "isFill": true},
    "allowedElitistUnit": [
        {"id": 2022, "wavaDF": 8.0, "numMin": 5, "numMax": 15, "probability": 20.0},
        {"id": 2012, "wavaDF": 1.0, "numMin": 5, "numMax": 15, "probability": 25.0},
        {"id": 2015, "wavaDF": 10.0, "numMin": 5, "numMax": 15, "probability": 16.0},
        {"id": 2023, "wavaDF": 10.0, "numMin": 5, "numMax": 15, "probability": 16.0},
        {"id": 2025, "wavaDF": 8.0, "numMin": 5, "numMax": 15, "probability": 33.0},
        {"id": 2029, "wavaDF": 8.0, "numMin": 1, "numMax": 5, "probability": 33.0},
        {"id": 2020, "wavaDF": 8.0, "numMin": 5, "numMax": 15, "probability": 20.0}
    ]
})";
