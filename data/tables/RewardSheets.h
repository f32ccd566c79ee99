#pragma once

#include <string>
#include <vector>

#include "data/tables/Sheet.h"

/// A random draw. The candidates are in three parallel lists, with a list of their weights.
struct RewardSheet {
    int id = 0;
    std::string desc;
    int canNew = 0;
    int isFixed = 0;
    int loopCount = 0;
    int extractType = 0;          // 0: nothing is drawn twice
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

    FIELDS(RewardSheet, id, desc, canNew, isFixed, loopCount, extractType, count, rdTypeList, rdValueKey,
           rdValueList, rdRate, object1, num1, weight1, object2, num2, weight2, object3, num3, weight3,
           object4, num4, weight4, object5, num5, weight5, object6, num6, weight6, object7, num7, weight7,
           object8, num8, weight8, object9, num9, weight9, object10, num10, weight10, object11, num11,
           weight11, object12, num12, weight12, object13, num13, weight13, object14, num14, weight14,
           object15, num15, weight15, object16, num16, weight16, object17, num17, weight17, object18, num18,
           weight18, object19, num19, weight19);
};

namespace TabulonGenerated {

/// The text that explains a reward after a tap.
struct RewardNodeDesc {
    int id = 0;
    int rewardType = 0;  // `ShowRewardType`
    std::string title, title_en, title_ja;
    std::string desc, desc_en, desc_ja;
    int weight = 0;  // order in the list of a chest

    FIELDS(RewardNodeDesc, id, rewardType, title, title_en, title_ja, desc, desc_en, desc_ja, weight);
};

}  // namespace TabulonGenerated

/// What the player earns while away.
struct AFKGains {
    int id = 0;
    int gold = 0;                 // per unit of time
    int XP = 0;                   // per unit of time
    int desc = 0;                 // `RewardSheet` id of the random pack
    std::vector<int> rdTypeList;  // kinds, keys and amounts
    std::vector<int> rdValueKey;
    std::vector<int> rdValueList;

    FIELDS(AFKGains, id, gold, XP, desc, rdTypeList, rdValueKey, rdValueList);
};

REGISTER_SHEET(RewardSheet);
REGISTER_SHEET(TabulonGenerated::RewardNodeDesc);
REGISTER_SHEET(AFKGains);
