#pragma once

#include <string>
#include <vector>

#include "data/tables/Sheet.h"

/// An achievement; each further layer asks for more.
struct Achievement {
    int id = 0;
    std::string name, name_en, name_ja;
    std::string desc, desc_en, desc_ja;
    std::vector<int> rdTypeList;  // kinds, keys and amounts
    std::vector<int> rdValueKey;
    std::vector<int> rdValueList;
    int progressJudgement = 0;           // 1: shown as done or not done, without a count
    float completeJudgmentValue = 0.0f;  // target
    int equalDifference = 0;             // added to the target for each further layer
    int LoopCount = 0;                   // further layers
    int logicType = 0;                   // `LogicType`
    int moreDataType = 0;
    std::vector<int> moreData;  // its meaning is up to `logicType`
    int groupType = 0;          // page

    FIELDS(Achievement, id, name, name_en, name_ja, desc, desc_en, desc_ja, rdTypeList, rdValueKey,
           rdValueList, progressJudgement, completeJudgmentValue, equalDifference, LoopCount, logicType,
           moreDataType, moreData, groupType);
};

/// The reward of a whole page of achievements.
struct AchievementTypeReward {
    int id = 0;
    std::vector<int> rdTypeList;  // kinds, keys and amounts
    std::vector<int> rdValueKey;
    std::vector<int> rdValueList;
    int groupType = 0;  // page

    FIELDS(AchievementTypeReward, id, rdTypeList, rdValueKey, rdValueList, groupType);
};

/// A task of the day or the week.
struct DailyTasks {
    int id = 0;
    int missionType = 0;  // `DailyMissionType`
    std::string desc, desc_en, desc_ja;
    int way = 0;  // the page that its button opens, -2 for no button
    int destination = 0;
    std::vector<int> rdTypeList;  // kinds, keys and amounts
    std::vector<int> rdKeyList;
    std::vector<int> rdValueKey;
    int weight = 0;        // chance
    int passExp = 0;       // battle pass experience
    int missionGroup = 0;  // `MissionGroup`
    int passWeight = 0;    // chance when `weight` is 0
    int dailyType = 0;

    FIELDS(DailyTasks, id, missionType, desc, desc_en, desc_ja, way, destination, rdTypeList, rdKeyList,
           rdValueKey, weight, passExp, missionGroup, passWeight, dailyType);
};

/// The rewards for the points collected in a day.
struct ActivityReward {
    int id = 0;
    int activityType = 0;
    std::string rdType;  // a list in braces for each reward: "{0, 1}, {2}"
    std::string rdKeyList;
    std::string rdQuantity;

    FIELDS(ActivityReward, id, activityType, rdType, rdKeyList, rdQuantity);
};

/// A task of the main line of missions.
struct MissionTasks {
    int id = 0;
    std::string desc, desc_en, desc_ja;
    int missionType = 0;
    int isFixed = 0;
    int skipPanel = 0;
    int passLevel = 0;  // `Levels` id
    int starNum = 0;
    int showTarget = 0;
    int taskParam1 = 0;
    std::string taskParam1Description;
    int taskParam2 = 0;
    std::string taskParam2Description;
    int goldNum = 0;
    int diamondNum = 0;
    int rewardChestId = 0;  // `ShopSheet` id
    int chestKey = 0;       // `Consumables` id

    FIELDS(MissionTasks, id, desc, desc_en, desc_ja, missionType, isFixed, skipPanel, passLevel, starNum,
           showTarget, taskParam1, taskParam1Description, taskParam2, taskParam2Description, goldNum,
           diamondNum, rewardChestId, chestKey);
};

/// A reward for the number of all stars together.
struct CollectStars {
    int id = 0;
    int star = 0;
    int gem = 0;
    int gold = 0;
    int power = 0;
    int chest = 0;     // `ShopSheet` id
    int chestKey = 0;  // `Consumables` id

    FIELDS(CollectStars, id, star, gem, gold, power, chest, chestKey);
};

/// The star chest of a chapter and difficulty.
struct CollectChapterStars {
    int id = 0;
    int chapterId = 0;
    int chapterDifficulty = 0;
    int chest = 0;  // `ShopSheet` id

    FIELDS(CollectChapterStars, id, chapterId, chapterDifficulty, chest);
};

/// The reward for one day of signing in.
struct SignIn {
    int id = 0;
    int rank = 0;  // the higher, the more festive the day looks
    int gold = 0;
    int gem = 0;
    int power = 0;
    int sp = 0;
    int chest = 0;
    int trap = 0;
    int trapNum = 0;
    int chestKey = 0;
    int chestKeyNum = 0;
    std::vector<int> rdTypeList;  // kinds, keys and amounts
    std::vector<int> rdValueKey;
    std::vector<int> rdValueList;

    FIELDS(SignIn, id, rank, gold, gem, power, sp, chest, trap, trapNum, chestKey, chestKeyNum, rdTypeList,
           rdValueKey, rdValueList);
};

REGISTER_SHEET(Achievement);
REGISTER_SHEET(AchievementTypeReward);
REGISTER_SHEET(DailyTasks);
REGISTER_SHEET(ActivityReward);
REGISTER_SHEET(MissionTasks);
REGISTER_SHEET(CollectStars);
REGISTER_SHEET(CollectChapterStars);
REGISTER_SHEET(SignIn);
