#include "online/mail/MailActions.h"

#include <algorithm>

#include "data/rewards/RewardDraws.h"
#include "data/save/PlayerData.h"
#include "online/mail/MailManager.h"
#include "services/facade/SocialManager.h"
#include "ui/pages/GUIManager.h"

namespace {

bool IsClaimable(const MailConfig& mail) {
    return !mail.isReceived && !mail.isVideo && !mail.items.empty() && mail.cdkey.empty() &&
           !mail.IsExpired();
}

void ReportClaim(const std::string& prefix, const std::string& parameter, const std::string& value) {
    SocialManager::Instance().LogEvent("Game_Mail", prefix + value);
    SocialManager::Instance().LogEvent_DIC("game_mail", {{parameter, value}});
}

void MarkClaimed(MailConfig& mail) {
    mail.isReceived = true;
    if (CardLetter* const letter = PlayerData::Instance().data.cardLetters.Find(mail.id))
        letter->isClaimed = true;
    ReportClaim("Getmail_", "getmail", mail.id);
}

}  // namespace

void MailActions::Open(const std::string& id) {
    MailConfig* mail = MailManager::Instance().FindMail(id);
    if (!mail || !mail->items.empty()) return;
    mail->isReceived = true;
    MailManager::Instance().Save();
}

Receipt MailActions::Claim(const std::string& id) {
    MailManager& box = MailManager::Instance();
    MailConfig* mail = box.FindMail(id);
    if (!mail || !IsClaimable(*mail)) return {};
    return Settle({.rewards = mail->items, .mark = [&] {
                       MarkClaimed(*mail);
                       box.Save();
                   }});
}

bool MailActions::IsAnythingClaimable() {
    return std::ranges::any_of(MailManager::Instance().data.mailDatas, IsClaimable);
}

Receipt MailActions::ClaimAll() {
    MailManager& box = MailManager::Instance();
    std::vector<ShowRewardData> rewards;
    for (const MailConfig& mail : box.data.mailDatas) {
        if (IsClaimable(mail)) std::ranges::copy(mail.items, std::back_inserter(rewards));
    }
    if (rewards.empty()) return {};
    return Settle({.rewards = Tools::FormatRewards(rewards), .mark = [&] {
                       for (MailConfig& mail : box.data.mailDatas) {
                           if (IsClaimable(mail)) MarkClaimed(mail);
                       }
                       box.Save();
                   }});
}

Receipt MailActions::ClaimVideo(const MailConfig& offered) {
    MailManager& box = MailManager::Instance();
    if (!box.FindMail(offered.id)) box.SendMail(offered);
    MailConfig& mail = *box.FindMail(offered.id);
    if (mail.isReceived) return {};
    return Settle({.rewards = mail.items, .mark = [&] {
                       mail.isReceived = mail.isDelete = true;
                       box.Save();
                       ReportClaim("ADmail_", "ad_mail", std::to_string(box.data.videoCount));
                   }});
}

void MailActions::Delete(const std::string& id) {
    if (MailConfig* mail = MailManager::Instance().FindMail(id)) mail->isDelete = true;
    MailManager::Instance().Save();
}

void MailActions::DeleteAllReceived() {
    for (MailConfig& mail : MailManager::Instance().data.mailDatas)
        mail.isDelete = mail.isDelete || mail.isReceived;
    MailManager::Instance().Save();
}

void MailActions::Redeem(const std::string& code) {
    using enum MailManager::Redemption;
    const MailManager::Redemption result = MailManager::Instance().CheckCDKEY(code);
    GUIManager::Instance().ShowTipViewByI2(result == Redeemed         ? "Tip_Exchange_Succeed"
                                           : result == RedeemedBefore ? "Tip_Exchange_Got"
                                                                      : "Tip_Exchange_Failed");
}
