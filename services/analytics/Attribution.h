#pragma once

#include <string>

#include "services/platform/DICLogEvent.h"

/// The two services that find out which advertisement brought a player. One is told of milestones and
/// purchases, and each of these events has a token of its own; the other service is only started.
namespace Attribution {

void Start();
/// Gives the token of that event; an empty text when the settings have none.
std::string TokenOf(const std::string& event);
void LogCallbackEvent(const EventParameters& arguments, const std::string& eventToken);
void LogIAPRevenue(const std::string& orderId, const std::string& itemId, double price,
                   const std::string& code);
void SetOfflineMode(bool isOffline);

}  // namespace Attribution
