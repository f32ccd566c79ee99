/*
 * Holds the table of preview scenes for traps and hero skills and looks up a row by its key.
 * VideoPlayPanel keeps the pointer that it gets and lets the row steer the whole scene: which
 * picture flies, which effect appears on the enemies, what the blow does to them, how far it
 * reaches and whether it meets one enemy or several. The table is constant and lives as long as
 * the program, so a caller neither frees a row nor has to copy it.
 */
#include "ui/cards/PreviewScript.h"

#include <algorithm>

namespace {

// The values stand in the order of the struct's members: trap, shot, effect, blow, reach,
// meetsAll. A new member between these would shift them in every row. The rows stop before
// `partner` and `round`, which keep their defaults: no partner, and 1.3 seconds to a round. For
// example, "Push" has no shot, so its blow lands right after the wind-up and pushes back every
// enemy near the trap, while "Dart" first sends a picture across and then hurts only the first
// enemy in reach. For a Block row the panel ignores the reach.
constexpr PreviewScript PreviewScripts[] = {
    {"Dart", "objects/projectiles/dart", "objects/effects/burst", PreviewBlow::Hurt, PreviewReach::Far,
     false},
    {"Push", "", "objects/effects/burst", PreviewBlow::Push, PreviewReach::Near, true},
    {"Spike", "", "objects/effects/burst", PreviewBlow::Hurt, PreviewReach::Underfoot, true},
    {"Inferno", "objects/effects/flame_1", "objects/effects/flame_2", PreviewBlow::Burn, PreviewReach::Near,
     true},
    {"Barricade", "", "objects/effects/wood_chip", PreviewBlow::Block, PreviewReach::Underfoot, false},
    {"Tar", "", "objects/effects/tar_burst", PreviewBlow::Slow, PreviewReach::Underfoot, true},
    {"Harpoon", "objects/projectiles/harpoon_1", "objects/effects/burst", PreviewBlow::Pull,
     PreviewReach::Far, false},
    {"Grind", "", "objects/effects/stone_chip", PreviewBlow::Hurt, PreviewReach::Underfoot, true},
    {"Lightning", "objects/projectiles/lightning_orb", "objects/effects/lightning_bolt_1", PreviewBlow::Hold,
     PreviewReach::Far, true},
    {"Bola", "objects/projectiles/bola_1", "objects/effects/stun_stars", PreviewBlow::Slow, PreviewReach::Far,
     true},
    {"SpawnerDemon", "figures/Demon", "objects/effects/burst", PreviewBlow::Hold, PreviewReach::Far, false},
    {"Bolt", "objects/projectiles/bolt_1", "objects/effects/burst", PreviewBlow::Hurt, PreviewReach::Far,
     false},
    {"Chakram", "objects/projectiles/chakram_1", "objects/effects/slash_arc_tint", PreviewBlow::Hurt,
     PreviewReach::Far, true},
    {"Wind", "objects/projectiles/frost_gust", "objects/effects/snowflake_tint", PreviewBlow::Slow,
     PreviewReach::Far, true},
    {"Spring", "", "objects/effects/smoke_puff_tint_0", PreviewBlow::Fling, PreviewReach::Underfoot, false},
    {"Blackhole", "", "objects/effects/hex_swirl_tint", PreviewBlow::Pull, PreviewReach::Far, true},
    {"Hex", "objects/effects/hex_swirl_tint", "objects/effects/smoke_puff_tint_1", PreviewBlow::Frog,
     PreviewReach::Far, false},
    {"Rocket", "objects/projectiles/rocket", "objects/effects/flame_2", PreviewBlow::Burn, PreviewReach::Far,
     true},
    {"Spin", "", "objects/effects/slash_arc_tint", PreviewBlow::Hurt, PreviewReach::Underfoot, true},
    {"Axe", "objects/projectiles/axe_1", "objects/effects/slash_arc_tint", PreviewBlow::Hurt,
     PreviewReach::Near, true},
    {"Teleporter", "", "objects/effects/ring_wave_tint", PreviewBlow::Send, PreviewReach::Underfoot, true},
    {"SpawnerMagicRobot", "figures/MagicRobot", "objects/effects/heart", PreviewBlow::Hurt, PreviewReach::Far,
     false},
    {"Spider", "objects/projectiles/web_ball", "objects/projectiles/web_net", PreviewBlow::Hold,
     PreviewReach::Far, false},
    {"Barrel", "objects/projectiles/barrel_1_0", "objects/effects/wood_chip", PreviewBlow::Push,
     PreviewReach::Far, true},
    {"Furnace", "objects/effects/flame_0", "objects/effects/flame_2", PreviewBlow::Burn, PreviewReach::Far,
     true},
    {"Joker", "", "objects/effects/stun_stars", PreviewBlow::Hold, PreviewReach::Near, true},
    {"ShockWave", "objects/projectiles/shock_ring", "objects/effects/ring_wave_tint", PreviewBlow::Fling,
     PreviewReach::Near, true},
    {"Laser", "objects/projectiles/laser_end_tint", "objects/effects/burst", PreviewBlow::Burn,
     PreviewReach::Far, true},
    {"SnowMan", "", "objects/effects/blood_stone", PreviewBlow::Hurt, PreviewReach::Far, false},
    // The heroes' skills that act on enemies
    {"1101", "objects/projectiles/bomb_frozen", "objects/effects/ice_block", PreviewBlow::Hold, PreviewReach::Far, true},
    {"1102", "objects/projectiles/bomb_delayed", "objects/effects/burst", PreviewBlow::Push, PreviewReach::Far, true},
    {"1104", "objects/projectiles/bomb_decoy", "objects/effects/burst", PreviewBlow::Pull, PreviewReach::Far, true},
    {"1121", "objects/projectiles/portal_disc", "objects/effects/hex_swirl_tint", PreviewBlow::Send, PreviewReach::Far, false},
    {"1122", "objects/projectiles/potion_armour", "objects/effects/shield_crack", PreviewBlow::Burn, PreviewReach::Far, true},
    {"1124", "objects/projectiles/imp_hatch", "objects/effects/burst", PreviewBlow::Hold, PreviewReach::Far, false},
    {"1141", "objects/projectiles/beast_trap", "objects/effects/burst", PreviewBlow::Hurt, PreviewReach::Far, false},
    {"1142", "objects/projectiles/arrow_volley", "objects/effects/stun_stars", PreviewBlow::Hold, PreviewReach::Far, true},
    {"1144", "objects/projectiles/arrow_volley", "objects/effects/burst", PreviewBlow::Hurt, PreviewReach::Far, true},
    {"1164", "objects/projectiles/lightning_orb", "objects/effects/lightning_bolt_1", PreviewBlow::Hold, PreviewReach::Far, true},
    {"1181", "objects/projectiles/potion_charm", "objects/effects/heart", PreviewBlow::Hold, PreviewReach::Far, true},
    {"1182", "objects/projectiles/curse_doll", "objects/effects/skull_puff", PreviewBlow::Hurt, PreviewReach::Far, true},
    {"1184", "objects/projectiles/sickle", "objects/effects/slash_arc_tint", PreviewBlow::Hurt, PreviewReach::Far, true},
    {"1201", "objects/projectiles/auto_fort", "objects/effects/burst", PreviewBlow::Hurt, PreviewReach::Far, true},
    {"1202", "objects/effects/poison_cloud", "objects/effects/stun_stars", PreviewBlow::Hold, PreviewReach::Far, true},
    {"1204", "objects/projectiles/saucer", "objects/effects/ufo_beam", PreviewBlow::Fling, PreviewReach::Far, true},
    {"1221", "objects/projectiles/hamster_bomb", "objects/effects/burst", PreviewBlow::Hurt, PreviewReach::Far, false},
    {"1222", "objects/projectiles/bleed_wheel", "objects/effects/broken_heart", PreviewBlow::Burn, PreviewReach::Far, true},
    {"1224", "objects/projectiles/seed_shell", "objects/effects/burst", PreviewBlow::Hurt, PreviewReach::Far, false},
    {"1241", "objects/projectiles/carol_bell", "objects/effects/music_note_tint", PreviewBlow::Hold, PreviewReach::Far, true},
    {"1242", "objects/projectiles/ice_fog", "objects/effects/snowflake_tint", PreviewBlow::Hold, PreviewReach::Far, true},
    {"1244", "objects/projectiles/sleigh", "objects/effects/snowflake_tint", PreviewBlow::Push, PreviewReach::Far, true},
};

}  // namespace

// The key must equal the `path` in the trap or skill sheet letter for letter, as VideoPlayPanel
// uses the same name for both lookups; "dart" would not find "Dart". An unknown or empty name
// gives null. VideoPlayPanel takes that as a failed cast: after CastTrap it still tries CastSkill,
// and then logs an error.
const PreviewScript* PreviewScript::Find(std::string_view trap) {
    // Goes through the rows from the top and stops at the first match, so a second row with the
    // same key would never be used. The search is linear, which suits its use in VideoPlayPanel:
    // it runs when a scene is chosen, not in each frame.
    const auto found = std::ranges::find(PreviewScripts, trap, &PreviewScript::trap);
    // The table is a plain array, so the iterator is itself a pointer to the row and can be
    // returned as it is. The end position must become null, because it points behind the last row
    // and must not be read.
    return found == std::end(PreviewScripts) ? nullptr : found;
}
