#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "data/ReportNames.h"

struct ShowRewardData;

namespace DTLogEvent {

/// Is sent once at each start of the game.
void LogUser_info();
/// Reports that the player can see an offer to watch an advert.
void Logad_in_view(Source scene);
void Logresource_get(Source resource, Source source, double amount, const Details& details = {});
void Logresource_spend(Source resource, Source source, double amount, const Details& details = {});
/// `detail` is the level, on pages that show one.
void Logui_enter(Source page, std::string_view detail = {});
/// Reports that the player has claimed an item of the battle pass; `track` is a `bp_type`.
void Logbattlepass(const std::vector<ShowRewardData>& rewards, Source track, int itemLevel);
void Logbattlepass(Source track, int itemLevel, const std::string& bp_item);
/// `attribute_content` is the number of the bonus picked at a level-up, or "All".
void Logaccount_attribute(const std::string& attribute_content);

// The first two report nothing outside of the campaign.
void Loglevel_start(int roleId);
void Loglevel_ing(Source action, const Details& details);
void Loglevel_finish(Source result, int stars);

/// Must be called after the run has been counted in `endlessPlayCount`.
void Logendless_challenge_start();
// These two report nothing outside of the endless challenge.
void Logendless_challenge_ing(Source action, const Details& details);
void Logendless_challenge_end(Source situation, int wave, int chestLevel = -1);
void Logextra_mode_end(Source dungeon, int hard, bool isWin, bool isQuick, int stars);

/// Gives a line for each trap that has a level and a count of cards: "3-12-40".
std::string CardLines();

}  // namespace DTLogEvent
