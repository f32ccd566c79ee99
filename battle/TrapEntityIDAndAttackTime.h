#pragma once

/// Tells which attack of which trap a hit belongs to, for the achievements.
struct TrapEntityIDAndAttackTime {
    int trapId = 0;        // its row in the trap table
    int trapEntityId = 0;  // the id of this one trap
    int attackTime = 0;    // how often it has attacked so far
};
