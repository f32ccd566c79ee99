#pragma once

/// The kinds of equipment, one for each trap but the laser and the snowman. Numbered like the items of the
/// save, not like the traps.
enum class EquipmentType {
    E_Spike,
    E_Barricade,
    E_Spider,
    E_Furnace,
    E_ShockWave,
    E_Grind,
    E_Spring,
    E_Spin,
    E_Teleporter,
    E_Tar,
    E_Blackhole,
    E_Rocket,
    E_Lightning,
    E_Dart,  // from here on the first entry shortens the cool-down; above, it strengthens the attack
    E_Push,
    E_Bola,
    E_Chakram,
    E_Harpoon,
    E_Bolt,
    E_Wind,
    E_Inferno,
    E_Hex,
    E_SpawnerMagicRobot,
    E_Barrel,
    E_Joker,
    E_SpawnerDemon,
    E_Axe,
    Count
};
