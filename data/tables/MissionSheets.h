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
    int progressJudgement = 0;           // 1: yes or no
    float completeJudgmentValue = 0.0f;  // target
    int equalDifference = 0;             // more for each further layer
    int LoopCount = 0;                   // further layers
    int logicType = 0;                   // `LogicType`
    int moreDataType = 0;
    std::vector<int> moreData;  // told by the logic
    int groupType = 0;          // page
};

template <class Visitor>
void Describe(Visitor& visitor, Achievement& row) {
    visitor("id", row.id);
    visitor("name", row.name);
    visitor("name_en", row.name_en);
    visitor("name_ja", row.name_ja);
    visitor("desc", row.desc);
    visitor("desc_en", row.desc_en);
    visitor("desc_ja", row.desc_ja);
    visitor("rdTypeList", row.rdTypeList);
    visitor("rdValueKey", row.rdValueKey);
    visitor("rdValueList", row.rdValueList);
    visitor("progressJudgement", row.progressJudgement);
    visitor("completeJudgmentValue", row.completeJudgmentValue);
    visitor("equalDifference", row.equalDifference);
    visitor("LoopCount", row.LoopCount);
    visitor("logicType", row.logicType);
    visitor("moreDataType", row.moreDataType);
    visitor("moreData", row.moreData);
    visitor("groupType", row.groupType);
}

/// The reward of a whole page of achievements.
struct AchievementTypeReward {
    int id = 0;
    std::vector<int> rdTypeList;  // kinds, keys and amounts
    std::vector<int> rdValueKey;
    std::vector<int> rdValueList;
    int groupType = 0;  // page
};

template <class Visitor>
void Describe(Visitor& visitor, AchievementTypeReward& row) {
    visitor("id", row.id);
    visitor("rdTypeList", row.rdTypeList);
    visitor("rdValueKey", row.rdValueKey);
    visitor("rdValueList", row.rdValueList);
    visitor("groupType", row.groupType);
}

/// A task of the day or the week.
struct DailyTasks {
    int id = 0;
    int missionType = 0;  // `DailyMissionType`
    std::string desc, desc_en, desc_ja;
    int way = 0;  // where its button leads, -2 for no button
    int destination = 0;
    std::vector<int> rdTypeList;  // kinds, keys and amounts
    std::vector<int> rdKeyList;
    std::vector<int> rdValueKey;
    int weight = 0;        // chance
    int passExp = 0;       // battle pass experience
    int missionGroup = 0;  // 0 daily, 3 weekly, 1 apart
    int passWeight = 0;    // chance in other groups
    int dailyType = 0;
};

template <class Visitor>
void Describe(Visitor& visitor, DailyTasks& row) {
    visitor("id", row.id);
    visitor("missionType", row.missionType);
    visitor("desc", row.desc);
    visitor("desc_en", row.desc_en);
    visitor("desc_ja", row.desc_ja);
    visitor("way", row.way);
    visitor("destination", row.destination);
    visitor("rdTypeList", row.rdTypeList);
    visitor("rdKeyList", row.rdKeyList);
    visitor("rdValueKey", row.rdValueKey);
    visitor("weight", row.weight);
    visitor("passExp", row.passExp);
    visitor("missionGroup", row.missionGroup);
    visitor("passWeight", row.passWeight);
    visitor("dailyType", row.dailyType);
}

/// The rewards for the points of the day.
struct ActivityReward {
    int id = 0;
    int activityType = 0;
    std::string rdType;  // lists in braces, one a reward: "{0, 1}, {2}"
    std::string rdKeyList;
    std::string rdQuantity;
};

template <class Visitor>
void Describe(Visitor& visitor, ActivityReward& row) {
    visitor("id", row.id);
    visitor("activityType", row.activityType);
    visitor("rdType", row.rdType);
    visitor("rdKeyList", row.rdKeyList);
    visitor("rdQuantity", row.rdQuantity);
}

/// A task of the main line.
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
};

template <class Visitor>
void Describe(Visitor& visitor, MissionTasks& row) {
    visitor("id", row.id);
    visitor("desc", row.desc);
    visitor("desc_en", row.desc_en);
    visitor("desc_ja", row.desc_ja);
    visitor("missionType", row.missionType);
    visitor("isFixed", row.isFixed);
    visitor("skipPanel", row.skipPanel);
    visitor("passLevel", row.passLevel);
    visitor("starNum", row.starNum);
    visitor("showTarget", row.showTarget);
    visitor("taskParam1", row.taskParam1);
    visitor("taskParam1Description", row.taskParam1Description);
    visitor("taskParam2", row.taskParam2);
    visitor("taskParam2Description", row.taskParam2Description);
    visitor("goldNum", row.goldNum);
    visitor("diamondNum", row.diamondNum);
    visitor("rewardChestId", row.rewardChestId);
    visitor("chestKey", row.chestKey);
}

/// A reward for the sum of all stars.
struct CollectStars {
    int id = 0;
    int star = 0;
    int gem = 0;
    int gold = 0;
    int power = 0;
    int chest = 0;     // `ShopSheet` id
    int chestKey = 0;  // `Consumables` id
};

template <class Visitor>
void Describe(Visitor& visitor, CollectStars& row) {
    visitor("id", row.id);
    visitor("star", row.star);
    visitor("gem", row.gem);
    visitor("gold", row.gold);
    visitor("power", row.power);
    visitor("chest", row.chest);
    visitor("chestKey", row.chestKey);
}

/// The star chest of a chapter and difficulty.
struct CollectChapterStars {
    int id = 0;
    int chapterId = 0;
    int chapterDifficulty = 0;
    int chest = 0;  // `ShopSheet` id
};

template <class Visitor>
void Describe(Visitor& visitor, CollectChapterStars& row) {
    visitor("id", row.id);
    visitor("chapterId", row.chapterId);
    visitor("chapterDifficulty", row.chapterDifficulty);
    visitor("chest", row.chest);
}

/// The reward of a day of signing in.
struct SignIn {
    int id = 0;
    int rank = 0;  // how festive it looks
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
};

template <class Visitor>
void Describe(Visitor& visitor, SignIn& row) {
    visitor("id", row.id);
    visitor("rank", row.rank);
    visitor("gold", row.gold);
    visitor("gem", row.gem);
    visitor("power", row.power);
    visitor("sp", row.sp);
    visitor("chest", row.chest);
    visitor("trap", row.trap);
    visitor("trapNum", row.trapNum);
    visitor("chestKey", row.chestKey);
    visitor("chestKeyNum", row.chestKeyNum);
    visitor("rdTypeList", row.rdTypeList);
    visitor("rdValueKey", row.rdValueKey);
    visitor("rdValueList", row.rdValueList);
}

REGISTER_SHEET(Achievement);
REGISTER_SHEET(AchievementTypeReward);
REGISTER_SHEET(DailyTasks);
REGISTER_SHEET(ActivityReward);
REGISTER_SHEET(MissionTasks);
REGISTER_SHEET(CollectStars);
REGISTER_SHEET(CollectChapterStars);
REGISTER_SHEET(SignIn);
