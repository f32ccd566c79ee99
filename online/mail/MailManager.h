#pragma once

#include <array>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "core/Singleton.h"
#include "engine/time/Tasks.h"
#include "online/mail/MailConfig.h"

/// The player's mail box: what the service has for everybody, the offers of `VideoMailControler`, and what
/// features post. It is stored beside the save. What the player does with it stands in `MailActions`.
class MailManager final : public Singleton<MailManager> {
public:
    static constexpr std::array<std::string_view, 3> LanguageCodeList{"en", "zh-CN", "ja"};

    struct MailDataStruct {
        std::int64_t lastDayTime = 0;  // the day that `videoCount` is of
        std::vector<MailConfig> mailDatas;
        int videoCount = 0;      // video mails made today
        float videoTime = 0.0f;  // seconds of this run at which the wait for the next one began

        FIELDS(MailDataStruct, lastDayTime, mailDatas, videoCount, videoTime);
    };
    MailDataStruct data;

    void Init() { LoadData(); }
    /// Reads the box at once, then fetches the service's mails; `cancel` when they don't come.
    void LoadData(std::function<void()> done = {}, std::function<void()> cancel = {});
    /// `LoadData` has got them in this run.
    bool HasRemoteMails() const { return hasRemoteMails; }
    /// The sender saves: the box first, then the player with `SaveNow`, so that both are one write.
    void SendMail(MailConfig mail) { data.mailDatas.push_back(std::move(mail)); }
    /// Also refreshes the badge.
    void Save();

    MailConfig* FindMail(std::string_view id);
    /// Takes out what has expired.
    void MatchMailDataTime();
    /// What waits first, then the newer.
    void SortMailData();

    enum class Redemption { Redeemed, RedeemedBefore, NoSuchCode };
    /// The settings' way: only the first mail that was issued with this gift code.
    Redemption CheckCDKEY(const std::string& code);
    /// The mail box's way: every mail that waits for it. False when none does.
    bool RedeemAll(const std::string& code);

private:
    Task<> FetchRemoteMails(std::function<void()> done, std::function<void()> cancel);
    void InitMailData(std::vector<MailConfig> remoteMails);
    void MatchDayData();

    bool hasRemoteMails = false;
};
