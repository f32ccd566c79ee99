#include "battle/modes/rules/AbandonedBattle.h"

#include "battle/modes/rules/BattleReports.h"
#include "data/tables/DataManager.h"
#include "data/tables/LevelSheets.h"
#include "engine/system/Preferences.h"
#include "services/facade/SocialManager.h"

namespace {

constexpr const char* LevelKey = "LastGameLevel";
constexpr const char* StepKey = "GameTimeStep";
constexpr int NoLevel = 1;

}  // namespace

void AbandonedBattle::Begin(const Levels& level) {
    Preferences::SetInt(LevelKey, level.id);
}

void AbandonedBattle::Mark(int steps) {
    Preferences::SetInt(StepKey, steps);
}

void AbandonedBattle::End() {
    Mark(0);
}

void AbandonedBattle::Report() {
    const int steps = Preferences::GetInt(StepKey);
    const int levelId = Preferences::GetInt(LevelKey, NoLevel);
    if (steps == 0 || levelId == NoLevel) return;
    End();
    const Levels* level = DataManager::Instance().GetData<Levels>(levelId);
    if (!level) return;
    const std::string name = ReportNameOf(*level);
    SocialManager& social = SocialManager::Instance();
    social.LogEvent("Game_Level", name + "_Times_Error");
    social.LogEvent("Game_Level",
                    name + "_Duration_Error_GameTimeStep" + std::to_string(steps * StepSeconds));
}
