#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/tables/Sheet.h"

/// A thing that stands on the map; some can be broken.
struct DecorationSheet {
    int id = 0;
    std::string DecorationName;
    std::string path;  // skin of the puppet
    float HP = 0.0f;
    int Deathrattle = 0;  // `NeutralUnitDeathrattle` id
    float param1 = 0.0f;
    std::string param1Description;

    FIELDS(DecorationSheet, id, DecorationName, path, HP, Deathrattle, param1, param1Description);
};

/// What happens when such a thing breaks.
struct NeutralUnitDeathrattle {
    int id = 0;
    int type = 0;                 // 2 vault with blood stones, 3 tomb with units, 4 one of both
    std::string DeathrattleName;  // shown in the map editor
    std::string path;
    std::string DeathrattleDescription;
    float Attack = 0.0f;
    int areaOfEffectType = 0;
    float EffectReleaseRange = 0.0f;
    std::vector<int> summonMonsterID;           // none or {0}: any unit of the level but bosses
    std::vector<int> numberOfSummonedMonsters;  // {least, most + 1}
    std::vector<int> goldDrop;                  // {least, most + 1}
    int ExplosionAffectedUnits = 0;
    float param1 = 0.0f;  // for type 4: the chance of a vault, 0 to 1
    std::string param1Description;

    FIELDS(NeutralUnitDeathrattle, id, type, DeathrattleName, path, DeathrattleDescription, Attack,
           areaOfEffectType, EffectReleaseRange, summonMonsterID, numberOfSummonedMonsters, goldDrop,
           ExplosionAffectedUnits, param1, param1Description);
};

/// A mine cart. Its id is 9001 + its kind: gold, bomb, plain.
struct NeutralUnit {
    int id = 0;
    std::string neutralName;
    std::string path;
    float HP = 0.0f;  // how many units it can hit before it breaks
    float attack = 0.0f;
    float speed = 0.0f;  // units per second
    int MinHorizontalForce = 0;
    int MaxHorizontalForce = 0;
    int MinVerticalForce = 0;
    int MaxVerticalForce = 0;   // how far it throws the units that it hits; 2 is about a tile
    int collisionDropGold = 0;  // blood stones
    std::int64_t EXP = 0;
    int deathrattle = 0;
    float param1 = 0.0f;
    std::string param1Description;

    FIELDS(NeutralUnit, id, neutralName, path, HP, attack, speed, MinHorizontalForce, MaxHorizontalForce,
           MinVerticalForce, MaxVerticalForce, collisionDropGold, EXP, deathrattle, param1,
           param1Description);
};

/// The kinds of tile. Nothing reads it yet.
struct TileSheet {
    int id = 0;
    std::string type;
    int isPassable = 0;
    int isHole = 0;

    FIELDS(TileSheet, id, type, isPassable, isHole);
};

/// Doors of hand-written waves. Nothing reads it yet.
struct WavaSheet {
    int id = 0;
    std::string door1;
    std::string door2;
    std::string door3;

    FIELDS(WavaSheet, id, door1, door2, door3);
};

REGISTER_SHEET(DecorationSheet);
REGISTER_SHEET(NeutralUnitDeathrattle);
REGISTER_SHEET(NeutralUnit);
REGISTER_SHEET(TileSheet);
REGISTER_SHEET(WavaSheet);
