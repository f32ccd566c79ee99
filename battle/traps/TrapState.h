#pragma once

/// What a trap does at present. Most kinds go through them in this order; only silence comes from outside.
enum class TrapState {
    Idle,         // looks out for enemies
    AttackReady,  // has seen an enemy and winds up
    Attack,
    CoolDown,
    Reload,
    Silence  // an enemy's skill has switched it off
};
