#include "data/formulas/VideoBuff.h"

#include <array>

namespace {

constexpr std::array Values{&VideoBuff::_videoBuff_ResultGoldMultiplier,
                            &VideoBuff::_videoBuff_TrapBuildCostMultiplier,
                            &VideoBuff::_videoBuff_RoleSkillCdMultiplier,
                            &VideoBuff::_videoBuff_TrapATKMultiplier, &VideoBuff::_videoBuff_InitalRoleHpAdd};

}  // namespace

void VideoBuff::AddBuff(int buffType, float value) {
    if (buffType >= 1 && buffType <= static_cast<int>(Values.size())) *Values[buffType - 1] = value;
}

void VideoBuff::Reset() {
    for (float* value : Values)
        *value = 0.0f;
}
