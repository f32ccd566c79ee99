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
    int unlock = 0;      // line of the tree: a higher number than before starts a new one
    int levelLimit = 0;  // below 0: none
    std::string arg1desc;
    float arg1 = 0.0f;  // at level 1
    std::string arg2desc;
    float arg2 = 0.0f;  // more for each further level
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
};

template <class Visitor>
void Describe(Visitor& visitor, Talent& row) {
    visitor("id", row.id);
    visitor("name", row.name);
    visitor("name_en", row.name_en);
    visitor("name_ja", row.name_ja);
    visitor("desc", row.desc);
    visitor("desc_en", row.desc_en);
    visitor("desc_ja", row.desc_ja);
    visitor("path", row.path);
    visitor("unlock", row.unlock);
    visitor("levelLimit", row.levelLimit);
    visitor("arg1desc", row.arg1desc);
    visitor("arg1", row.arg1);
    visitor("arg2desc", row.arg2desc);
    visitor("arg2", row.arg2);
    visitor("arg3desc", row.arg3desc);
    visitor("arg3", row.arg3);
    visitor("arg4desc", row.arg4desc);
    visitor("arg4", row.arg4);
    visitor("arg5desc", row.arg5desc);
    visitor("arg5", row.arg5);
    visitor("arg6desc", row.arg6desc);
    visitor("arg6", row.arg6);
    visitor("arg7desc", row.arg7desc);
    visitor("arg7", row.arg7);
    visitor("arg8desc", row.arg8desc);
    visitor("arg8", row.arg8);
}

}  // namespace TabulonGenerated

/// The price of the next talent; the row at position n serves whoever has learnt n.
struct TalentStudy {
    int id = 0;
    int sp = 0;
    int gem = 0;
};

template <class Visitor>
void Describe(Visitor& visitor, TalentStudy& row) {
    visitor("id", row.id);
    visitor("sp", row.sp);
    visitor("gem", row.gem);
}

/// What an account level gives.
struct PlayerLevel {
    int id = 0;
    int level = 0;
    int diamondBonus = 0;  // gems
    int talentPointBonus = 0;
    int qualityBonus = 0;
    int quantityBonus = 0;
    int goldBonus = 0;
};

template <class Visitor>
void Describe(Visitor& visitor, PlayerLevel& row) {
    visitor("id", row.id);
    visitor("level", row.level);
    visitor("diamondBonus", row.diamondBonus);
    visitor("talentPointBonus", row.talentPointBonus);
    visitor("qualityBonus", row.qualityBonus);
    visitor("quantityBonus", row.quantityBonus);
    visitor("goldBonus", row.goldBonus);
}

REGISTER_SHEET(TabulonGenerated::Talent);
REGISTER_SHEET(TalentStudy);
REGISTER_SHEET(PlayerLevel);
