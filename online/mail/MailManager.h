#pragma once

#include <array>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Singleton.h"
#include "engine/time/Tasks.h"
#include "online/mail/MailConfig.h"

/// The player's mail box: the service's mails for everybody, the offers of `VideoMailControler`, and mails
/// that features send. It is stored beside the save. `MailActions` has what the player does with a mail.
class MailManager final : public Singleton<MailManager> {
public:
    static constexpr std::array<std::string_view, 3> LanguageCodeList{"en", "zh-CN", "ja"};

    struct MailDataStruct {
        std::int64_t lastDayTime = 0;  // the day on which `videoCount` was counted
        std::vector<MailConfig> mailDatas;
        int videoCount = 0;      // video mails sent today
        float videoTime = 0.0f;  // start of the wait for the next one, in seconds of this run

        FIELDS(MailDataStruct, lastDayTime, mailDatas, videoCount, videoTime);
    };
    MailDataStruct data;

    void Init() { LoadData(); }
    /// Reads the stored box at once, then fetches the service's mails. Calls `done` when they have come,
    /// `cancel` when they haven't.
    void LoadData(std::function<void()> done = {}, std::function<void()> cancel = {});
    /// Empties the box for a new player, to whom the service's mails come again.
    void BeginAnew();
    /// Whether the service's mails have been fetched since the game was started.
    bool HasRemoteMails() const { return hasRemoteMails; }
    /// Doesn't save. The caller saves the box first and then the player with `SaveNow`, so that both are one
    /// write.
    void SendMail(MailConfig mail) { data.mailDatas.push_back(std::move(mail)); }
    /// Stores the box and refreshes its badge.
    void Save();

    MailConfig* FindMail(std::string_view id);
    /// Removes the expired mails. Those with rewards stay hidden for some more days of play: the clock may be
    /// wrong, and come right again.
    void MatchMailDataTime();
    /// Begins the settled day: videos are offered anew.
    void MatchDayData();
    /// Puts mails that are not yet received first, and newer ones before older ones.
    void SortMailData();

    enum class Redemption { Redeemed, RedeemedBefore, NoSuchCode };
    /// Redeems a gift code in the settings: opens only the first mail that was issued with it.
    Redemption CheckCDKEY(const std::string& code);
    /// Redeems a gift code in the mail box: opens every mail that waits for it. False when there is none.
    bool RedeemAll(const std::string& code);

private:
    Task<> FetchRemoteMails(std::function<void()> done, std::function<void()> cancel);
    void InitMailData(std::vector<MailConfig> remoteMails);

    bool hasRemoteMails = false;
};
