#pragma once

/// Which attack of which trap a hit belongs to, for the achievements.
struct TrapEntityIDAndAttackTime {
    int trapId = 0;        // row of the trap table
    int trapEntityId = 0;  // this one trap
    int attackTime = 0;    // its attacks so far
};
