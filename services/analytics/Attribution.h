#pragma once

#include <string>

#include "services/platform/DICLogEvent.h"

/// The two services that find out which advertisement brought a player. One hears of milestones and
/// purchases, each event under a token of its own; the other is only started.
namespace Attribution {

void Start();
/// The token of that event; empty when the settings have none.
std::string TokenOf(const std::string& event);
void LogCallbackEvent(const EventParameters& arguments, const std::string& eventToken);
void LogIAPRevenue(const std::string& orderId, const std::string& itemId, double price,
                   const std::string& code);
void SetOfflineMode(bool isOffline);

}  // namespace Attribution
