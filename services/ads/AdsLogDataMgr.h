#pragma once

#include <string>

struct Ads_LogEventData;

/// The milestones of a player's progress that marketing asks for, each told once in the life of a save. Which
/// they are stands in the remote settings; without those only the counting goes on.
namespace AdsLogDataMgr {

/// The remote settings have come: chooses the bands of the player's country and counts the day.
void Init();
void LoginDayByFirst();
/// Another second has been played.
void CaclGameTime();
/// A level of the campaign is won.
void AddGamePassLevel();
/// Sends every name once, so that a new account with the analytics learns them.
void Ads_AllAdsLogEvent();

std::string GetCountryCode();
Ads_LogEventData& Ads_data();

}  // namespace AdsLogDataMgr
