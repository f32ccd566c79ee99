#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/tables/Sheet.h"

/// A thing that stands on the map and may be broken.
struct DecorationSheet {
    int id = 0;
    std::string DecorationName;
    std::string path;  // skin of the puppet
    float HP = 0.0f;
    int Deathrattle = 0;  // `NeutralUnitDeathrattle` id
    float param1 = 0.0f;
    std::string param1Description;
};

template <class Visitor>
void Describe(Visitor& visitor, DecorationSheet& row) {
    visitor("id", row.id);
    visitor("DecorationName", row.DecorationName);
    visitor("path", row.path);
    visitor("HP", row.HP);
    visitor("Deathrattle", row.Deathrattle);
    visitor("param1", row.param1);
    visitor("param1Description", row.param1Description);
}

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
    float param1 = 0.0f;  // for 4: how likely a vault is, 0 to 1
    std::string param1Description;
};

template <class Visitor>
void Describe(Visitor& visitor, NeutralUnitDeathrattle& row) {
    visitor("id", row.id);
    visitor("type", row.type);
    visitor("DeathrattleName", row.DeathrattleName);
    visitor("path", row.path);
    visitor("DeathrattleDescription", row.DeathrattleDescription);
    visitor("Attack", row.Attack);
    visitor("areaOfEffectType", row.areaOfEffectType);
    visitor("EffectReleaseRange", row.EffectReleaseRange);
    visitor("summonMonsterID", row.summonMonsterID);
    visitor("numberOfSummonedMonsters", row.numberOfSummonedMonsters);
    visitor("goldDrop", row.goldDrop);
    visitor("ExplosionAffectedUnits", row.ExplosionAffectedUnits);
    visitor("param1", row.param1);
    visitor("param1Description", row.param1Description);
}

/// A mine cart. Its id is 9001 + its kind: gold, bomb, plain.
struct NeutralUnit {
    int id = 0;
    std::string neutralName;
    std::string path;
    float HP = 0.0f;
    float attack = 0.0f;
    float speed = 0.0f;  // units a second
    int MinHorizontalForce = 0;
    int MaxHorizontalForce = 0;  // how far it throws whom it hits
    int MinVerticalForce = 0;
    int MaxVerticalForce = 0;
    int collisionDropGold = 0;  // blood stones
    std::int64_t EXP = 0;
    int deathrattle = 0;
    float param1 = 0.0f;
    std::string param1Description;
};

template <class Visitor>
void Describe(Visitor& visitor, NeutralUnit& row) {
    visitor("id", row.id);
    visitor("neutralName", row.neutralName);
    visitor("path", row.path);
    visitor("HP", row.HP);
    visitor("attack", row.attack);
    visitor("speed", row.speed);
    visitor("MinHorizontalForce", row.MinHorizontalForce);
    visitor("MaxHorizontalForce", row.MaxHorizontalForce);
    visitor("MinVerticalForce", row.MinVerticalForce);
    visitor("MaxVerticalForce", row.MaxVerticalForce);
    visitor("collisionDropGold", row.collisionDropGold);
    visitor("EXP", row.EXP);
    visitor("deathrattle", row.deathrattle);
    visitor("param1", row.param1);
    visitor("param1Description", row.param1Description);
}

/// The kinds of tile. Nothing reads it yet.
struct TileSheet {
    int id = 0;
    std::string type;
    int isPassable = 0;
    int isHole = 0;
};

template <class Visitor>
void Describe(Visitor& visitor, TileSheet& row) {
    visitor("id", row.id);
    visitor("type", row.type);
    visitor("isPassable", row.isPassable);
    visitor("isHole", row.isHole);
}

/// Doors of hand-written waves. Nothing reads it yet.
struct WavaSheet {
    int id = 0;
    std::string door1;
    std::string door2;
    std::string door3;
};

template <class Visitor>
void Describe(Visitor& visitor, WavaSheet& row) {
    visitor("id", row.id);
    visitor("door1", row.door1);
    visitor("door2", row.door2);
    visitor("door3", row.door3);
}

REGISTER_SHEET(DecorationSheet);
REGISTER_SHEET(NeutralUnitDeathrattle);
REGISTER_SHEET(NeutralUnit);
REGISTER_SHEET(TileSheet);
REGISTER_SHEET(WavaSheet);
