#include "battle/modes/AbandonedBattle.h"

#include <string>

#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "engine/system/Preferences.h"
#include "services/facade/SocialManager.h"

namespace {

constexpr const char* LevelKey = "LastGameLevel";
constexpr const char* StepKey = "GameTimeStep";  // raised by the battle, back at 0 with its result
constexpr int SecondsPerStep = 5;
constexpr int NoLevel = 1;

}  // namespace

void AbandonedBattle::Begin(const Levels& level) {
    Preferences::SetInt(LevelKey, level.id);
}

void AbandonedBattle::Report() {
    const int steps = Preferences::GetInt(StepKey);
    const int levelId = Preferences::GetInt(LevelKey, NoLevel);
    if (steps == 0 || levelId == NoLevel) return;
    Preferences::SetInt(StepKey, 0);
    const Levels* level = DataManager::Instance().GetData<Levels>(levelId);
    if (!level) return;
    const std::string name = "Level" + std::to_string(level->id) + "_Difficultytype" +
                             std::to_string(level->LevelDifficulty) + "_ChapterID" +
                             std::to_string(level->Chapter);
    SocialManager& social = SocialManager::Instance();
    social.LogEvent("Game_Level", name + "_Times_Error");
    social.LogEvent("Game_Level",
                    name + "_Duration_Error_GameTimeStep" + std::to_string(steps * SecondsPerStep));
}
