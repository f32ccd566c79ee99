#pragma once

#include <string>

struct Ads_LogEventData;

/// The milestones of a player's progress that marketing asks for. Each is reported once in the life of a
/// save. The remote settings say which milestones there are; without them the game only counts.
namespace AdsLogDataMgr {

/// Is called when the remote settings have arrived: chooses the bands of the player's country and counts the
/// day.
void Init();
void LoginDayByFirst();
/// Is called after each second of play.
void CaclGameTime();
/// Is called when a level of the campaign is won.
void AddGamePassLevel();
/// Sends every event name once, so that a new analytics account learns them all.
void Ads_AllAdsLogEvent();

std::string GetCountryCode();
Ads_LogEventData& Ads_data();

}  // namespace AdsLogDataMgr
