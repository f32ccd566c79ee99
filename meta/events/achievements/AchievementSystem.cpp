#include "meta/events/achievements/AchievementSystem.h"

void AchievementSystem::Init() {}
void AchievementSystem::CheckAchievements(LogicType, const Report&) {}
void AchievementSystem::AccomplishAchievemnt(int) {}
void AchievementSystem::ReportCount(Counter, int) {}
void AchievementSystem::ReportTrapEffect(TrapLogicEffect, int, int, const Unit&) {}
void AchievementSystem::UpdateUnitDieStruct(int, int, UnitDeathReason) {}
void AchievementSystem::UpdateTrapKillStruct(int, int, int) {}
void AchievementSystem::UpdateTrapFeatureLearnStructStruct(int, int, int) {}
void AchievementSystem::AddUnitPushTempValue(int, PushSource, const TrapEntityIDAndAttackTime*) {}
void AchievementSystem::UpdateInnerFightEndStruct(int, int, int, int, int, bool) {}
void AchievementSystem::ResetAllInnerTempData() {}
