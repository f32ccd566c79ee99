#pragma once

#include <string>

#include "data/rewards/Deal.h"

struct MailConfig;

/// What the player does with their mail. A mail is marked and its rewards are granted in one write.
namespace MailActions {

/// Marks a mail without rewards as received; one with rewards is marked when they are claimed.
void Open(const std::string& id);
Receipt Claim(const std::string& id);
bool IsAnythingClaimable();
/// Claims every mail except the video mails, and adds up equal rewards.
Receipt ClaimAll();
/// Claims a video mail after its ad. Takes the mail itself, which may have left the box while the ad ran.
Receipt ClaimVideo(const MailConfig& offered);
void Delete(const std::string& id);
void DeleteAllReceived();
/// Lists the mail of a gift code, and tells the player what came of it.
void Redeem(const std::string& code);

}  // namespace MailActions
