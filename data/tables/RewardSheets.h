#pragma once

#include <string>
#include <vector>

#include "data/tables/Sheet.h"

/// A draw. The candidates are three parallel lists and their weights.
struct RewardSheet {
    int id = 0;
    std::string desc;
    int canNew = 0;
    int isFixed = 0;
    int loopCount = 0;
    int extractType = 0;          // 0: nothing comes twice
    int count = 0;                // number shown in previews
    std::vector<int> rdTypeList;  // kinds, keys and amounts of the candidates
    std::vector<int> rdValueKey;
    std::vector<int> rdValueList;
    std::vector<float> rdRate;  // their weights
    int object1 = 0;
    std::vector<int> num1;
    int weight1 = 0;
    int object2 = 0;
    std::vector<int> num2;
    int weight2 = 0;
    int object3 = 0;
    std::vector<int> num3;
    int weight3 = 0;
    int object4 = 0;
    std::vector<int> num4;
    int weight4 = 0;
    int object5 = 0;
    std::vector<int> num5;
    int weight5 = 0;
    int object6 = 0;
    std::vector<int> num6;
    int weight6 = 0;
    int object7 = 0;
    std::vector<int> num7;
    int weight7 = 0;
    int object8 = 0;
    std::vector<int> num8;
    int weight8 = 0;
    int object9 = 0;
    std::vector<int> num9;
    int weight9 = 0;
    int object10 = 0;
    std::vector<int> num10;
    int weight10 = 0;
    int object11 = 0;
    std::vector<int> num11;
    int weight11 = 0;
    int object12 = 0;
    std::vector<int> num12;
    int weight12 = 0;
    int object13 = 0;
    std::vector<int> num13;
    int weight13 = 0;
    int object14 = 0;
    std::vector<int> num14;
    int weight14 = 0;
    int object15 = 0;
    std::vector<int> num15;
    int weight15 = 0;
    int object16 = 0;
    std::vector<int> num16;
    int weight16 = 0;
    int object17 = 0;
    std::vector<int> num17;
    int weight17 = 0;
    int object18 = 0;
    std::vector<int> num18;
    int weight18 = 0;
    int object19 = 0;
    std::vector<int> num19;
    int weight19 = 0;
};

template <class Visitor>
void Describe(Visitor& visitor, RewardSheet& row) {
    visitor("id", row.id);
    visitor("desc", row.desc);
    visitor("canNew", row.canNew);
    visitor("isFixed", row.isFixed);
    visitor("loopCount", row.loopCount);
    visitor("extractType", row.extractType);
    visitor("count", row.count);
    visitor("rdTypeList", row.rdTypeList);
    visitor("rdValueKey", row.rdValueKey);
    visitor("rdValueList", row.rdValueList);
    visitor("rdRate", row.rdRate);
    visitor("object1", row.object1);
    visitor("num1", row.num1);
    visitor("weight1", row.weight1);
    visitor("object2", row.object2);
    visitor("num2", row.num2);
    visitor("weight2", row.weight2);
    visitor("object3", row.object3);
    visitor("num3", row.num3);
    visitor("weight3", row.weight3);
    visitor("object4", row.object4);
    visitor("num4", row.num4);
    visitor("weight4", row.weight4);
    visitor("object5", row.object5);
    visitor("num5", row.num5);
    visitor("weight5", row.weight5);
    visitor("object6", row.object6);
    visitor("num6", row.num6);
    visitor("weight6", row.weight6);
    visitor("object7", row.object7);
    visitor("num7", row.num7);
    visitor("weight7", row.weight7);
    visitor("object8", row.object8);
    visitor("num8", row.num8);
    visitor("weight8", row.weight8);
    visitor("object9", row.object9);
    visitor("num9", row.num9);
    visitor("weight9", row.weight9);
    visitor("object10", row.object10);
    visitor("num10", row.num10);
    visitor("weight10", row.weight10);
    visitor("object11", row.object11);
    visitor("num11", row.num11);
    visitor("weight11", row.weight11);
    visitor("object12", row.object12);
    visitor("num12", row.num12);
    visitor("weight12", row.weight12);
    visitor("object13", row.object13);
    visitor("num13", row.num13);
    visitor("weight13", row.weight13);
    visitor("object14", row.object14);
    visitor("num14", row.num14);
    visitor("weight14", row.weight14);
    visitor("object15", row.object15);
    visitor("num15", row.num15);
    visitor("weight15", row.weight15);
    visitor("object16", row.object16);
    visitor("num16", row.num16);
    visitor("weight16", row.weight16);
    visitor("object17", row.object17);
    visitor("num17", row.num17);
    visitor("weight17", row.weight17);
    visitor("object18", row.object18);
    visitor("num18", row.num18);
    visitor("weight18", row.weight18);
    visitor("object19", row.object19);
    visitor("num19", row.num19);
    visitor("weight19", row.weight19);
}

namespace TabulonGenerated {

/// What a tap on a reward tells.
struct RewardNodeDesc {
    int id = 0;
    int rewardType = 0;  // `ShowRewardType`
    std::string title, title_en, title_ja;
    std::string desc, desc_en, desc_ja;
    int weight = 0;  // order in the list of a chest
};

template <class Visitor>
void Describe(Visitor& visitor, RewardNodeDesc& row) {
    visitor("id", row.id);
    visitor("rewardType", row.rewardType);
    visitor("title", row.title);
    visitor("title_en", row.title_en);
    visitor("title_ja", row.title_ja);
    visitor("desc", row.desc);
    visitor("desc_en", row.desc_en);
    visitor("desc_ja", row.desc_ja);
    visitor("weight", row.weight);
}

}  // namespace TabulonGenerated

/// What comes in while the player is away.
struct AFKGains {
    int id = 0;
    int gold = 0;                 // a unit of time
    int XP = 0;                   // a unit of time
    int desc = 0;                 // `RewardSheet` id of the random pack
    std::vector<int> rdTypeList;  // kinds, keys and amounts
    std::vector<int> rdValueKey;
    std::vector<int> rdValueList;
};

template <class Visitor>
void Describe(Visitor& visitor, AFKGains& row) {
    visitor("id", row.id);
    visitor("gold", row.gold);
    visitor("XP", row.XP);
    visitor("desc", row.desc);
    visitor("rdTypeList", row.rdTypeList);
    visitor("rdValueKey", row.rdValueKey);
    visitor("rdValueList", row.rdValueList);
}

REGISTER_SHEET(RewardSheet);
REGISTER_SHEET(TabulonGenerated::RewardNodeDesc);
REGISTER_SHEET(AFKGains);
