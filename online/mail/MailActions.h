#pragma once

#include <string>

#include "data/rewards/Deal.h"

struct MailConfig;

/// What the player does with his mail. A mail's mark and its rewards are one write.
namespace MailActions {

/// One without rewards counts as received from now on.
void Open(const std::string& id);
Receipt Claim(const std::string& id);
/// All but the video mails, their rewards merged.
Receipt ClaimAll();
/// After the ad. Takes the mail itself, which may have expired while the ad ran.
Receipt ClaimVideo(const MailConfig& offered);
void Delete(const std::string& id);
void DeleteAllReceived();

}  // namespace MailActions
