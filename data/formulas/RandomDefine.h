#pragma once

/// The tags under which `RandomUtility` keeps lists of weights.
namespace RandomDefine {

enum : int {
    GET_DAILY_MISSION = 1,
    GET_PASS_DAILY_MISSION,
    GET_AD_DAILY_MISSION,
    GET_WISHING_POOL,
    GET_INEXISTENCE_WISHING_POOL
};

}  // namespace RandomDefine
