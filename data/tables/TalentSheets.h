#pragma once

#include <string>
#include <vector>

#include "data/tables/Sheet.h"

namespace TabulonGenerated {

/// A talent. Its id is 8001 + `TalentType`.
struct Talent {
    int id = 0;
    std::string name, name_en, name_ja;
    std::string desc, desc_en, desc_ja;
    std::string path;    // icon
    int unlock = 0;      // its line of the tree opens at this `talentCost`; a higher number starts a new line
    int levelLimit = 0;  // highest level; -1: the limit for all talents
    std::string arg1desc;
    float arg1 = 0.0f;  // at level 1
    std::string arg2desc;
    float arg2 = 0.0f;  // added for each further level
    std::string arg3desc;
    std::vector<float> arg3;
    std::string arg4desc;
    float arg4 = 0.0f;
    std::string arg5desc;
    float arg5 = 0.0f;
    std::string arg6desc;
    float arg6 = 0.0f;
    std::string arg7desc;
    float arg7 = 0.0f;
    std::string arg8desc;
    float arg8 = 0.0f;

    FIELDS(Talent, id, name, name_en, name_ja, desc, desc_en, desc_ja, path, unlock, levelLimit, arg1desc,
           arg1, arg2desc, arg2, arg3desc, arg3, arg4desc, arg4, arg5desc, arg5, arg6desc, arg6, arg7desc,
           arg7, arg8desc, arg8);
};

}  // namespace TabulonGenerated

/// The price of the next talent; the row at position n is for a player who has learnt n talents.
struct TalentStudy {
    int id = 0;
    int sp = 0;
    int gem = 0;

    FIELDS(TalentStudy, id, sp, gem);
};

/// What the player gets for reaching an account level.
struct PlayerLevel {
    int id = 0;
    int level = 0;
    int diamondBonus = 0;  // gems
    int talentPointBonus = 0;
    int qualityBonus = 0;
    int quantityBonus = 0;
    int goldBonus = 0;

    FIELDS(PlayerLevel, id, level, diamondBonus, talentPointBonus, qualityBonus, quantityBonus, goldBonus);
};

REGISTER_SHEET(TabulonGenerated::Talent);
REGISTER_SHEET(TalentStudy);
REGISTER_SHEET(PlayerLevel);
