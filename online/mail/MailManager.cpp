#include "online/mail/MailManager.h"

#include <algorithm>
#include <charconv>
#include <set>

#include "core/remote/Version.h"
#include "data/save/PlayerData.h"
#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "online/mail/MailRemoteSettings.h"
#include "services/platform/StoredRecord.h"
#include "ui/badges/RedDotSystem.h"
#include "ui/rewards/RewardPicture.h"

namespace {

constexpr auto BoxKey = "MAIL_DATA";
constexpr int DaysOfGrace = 7;  // days of play between a mail's end and its removal

/// The version of this game as a `float`, like the versions in the mails; 0 when it is not a decimal number.
float OwnVersion() {
    float version = 0.0f;
    const char* const end = GameVersion.data() + GameVersion.size();
    return std::from_chars(GameVersion.data(), end, version).ptr == end ? version : 0.0f;
}

/// Removes rewards that can't be granted: an unknown item would stay in the save for good, and a huge number
/// of random ones would take too long to draw.
void DropSenselessRewards(MailConfig& mail) {
    constexpr int MostOfAReward = 10'000'000;
    const std::size_t dropped = std::erase_if(mail.items, [](const ShowRewardData& reward) {
        const bool isAmountFine = reward.rdValue >= 1 && reward.rdValue <= MostOfAReward;
        return (reward.IsCounted() && !isAmountFine) || !IsKnownReward(reward);
    });
    if (dropped > 0) LogWarning("mail " + mail.id + ": rewards that can't be granted were left out");
}

/// Returns whether removing the mail at once could cost the player its rewards, or bring them twice: the
/// service would send a claimed mail again.
bool OutlivesItsTime(const MailConfig& mail) {
    return !mail.items.empty() && !mail.isVideo && mail.cdkey.empty();
}

/// Lists a mail whose gift code was entered. The days before that don't count towards its lifetime.
void Reveal(MailConfig& mail) {
    mail.cdkey.clear();
    mail.day = Saturate32(std::int64_t{mail.day} + std::max(Truncate(mail.AgeInDays()), 0));
}

}  // namespace

void MailManager::LoadData(std::function<void()> done, std::function<void()> cancel) {
    data = ReadStoredRecord<MailDataStruct>(BoxKey);
    MatchMailDataTime();
    RedDotSystem::Instance().UpdateRedDotState("Menu_MailButton");
    (void)FetchRemoteMails(std::move(done), std::move(cancel));
}

void MailManager::BeginAnew() {
    data = {};
    Save();
    LoadData();
}

Task<> MailManager::FetchRemoteMails(std::function<void()> done, std::function<void()> cancel) {
    auto remote = co_await MailRemoteSettings::Ask();
    if (remote) InitMailData(std::move(remote->mails));
    MatchDayData();
    if (const auto& told = remote ? done : cancel) told();
}

/// Adds the service's new mails. Those that are in the box already stay as the player has left them.
void MailManager::InitMailData(std::vector<MailConfig> remoteMails) {
    constexpr std::size_t MostMails = 10'000;  // the box is written as a whole
    hasRemoteMails = true;
    remoteMails.resize(std::min(remoteMails.size(), MostMails));
    std::set<std::string> known;
    for (const MailConfig& mail : data.mailDatas)
        known.insert(mail.id);
    for (MailConfig& mail : remoteMails) {
        if (mail.version > OwnVersion() || mail.IsExpired() || !known.insert(mail.id).second) continue;
        DropSenselessRewards(mail);
        SendMail(std::move(mail));
    }
    Save();
}

void MailManager::MatchDayData() {
    const std::int64_t today = PlayerData::Instance().data.lastDayTime;
    if (std::exchange(data.lastDayTime, today) == today) return;
    data.videoCount = 0;
    data.videoTime = 0.0f;
}

void MailManager::Save() {
    WriteStoredRecord(BoxKey, data);
    RedDotSystem::Instance().UpdateRedDotState("Menu_MailButton");
}

MailConfig* MailManager::FindMail(std::string_view id) {
    const auto found = std::ranges::find(data.mailDatas, id, &MailConfig::id);
    return found == data.mailDatas.end() ? nullptr : &*found;
}

void MailManager::MatchMailDataTime() {
    PlayerDataStruct& save = PlayerData::Instance().data;
    std::erase_if(data.mailDatas, [&save, logins = save.loginDayCount](MailConfig& mail) {
        if (!mail.IsExpired()) {
            mail.expiredOnLogin = 0;
            return false;
        }
        if (mail.expiredOnLogin == 0) mail.expiredOnLogin = logins;
        if (OutlivesItsTime(mail) && logins < mail.expiredOnLogin + DaysOfGrace) return false;
        save.cardLetters.Remove(mail.id);
        return true;
    });
}

void MailManager::SortMailData() {
    std::ranges::stable_sort(data.mailDatas, [](const MailConfig& a, const MailConfig& b) {
        return a.isReceived != b.isReceived ? b.isReceived : a.WrittenAt() > b.WrittenAt();
    });
}

// ---- Gift codes

MailManager::Redemption MailManager::CheckCDKEY(const std::string& code) {
    const auto mail = std::ranges::find_if(
        data.mailDatas, [&](const MailConfig& each) { return !each.isDelete && each.cdKeyBake == code; });
    if (mail == data.mailDatas.end()) return Redemption::NoSuchCode;
    if (mail->cdkey != code) return Redemption::RedeemedBefore;
    Reveal(*mail);
    Save();
    return Redemption::Redeemed;
}

bool MailManager::RedeemAll(const std::string& code) {
    bool isAnyRedeemed = false;
    for (MailConfig& mail : data.mailDatas) {
        if (code.empty() || mail.isDelete || mail.cdkey != code) continue;
        Reveal(mail);
        isAnyRedeemed = true;
    }
    if (isAnyRedeemed) Save();
    return isAnyRedeemed;
}
