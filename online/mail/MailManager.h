#pragma once

#include <array>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "core/Singleton.h"
#include "data/rewards/ShowRewardData.h"

struct MailConfig {
    std::string id;
    float version = 0.0f;
    std::string language;
    std::string device;
    std::vector<std::string> titles;  // by `MailManager::LanguageCodeList`, as the messages
    std::vector<std::string> messages;
    int day = 0;  // how many days it lives
    std::vector<ShowRewardData> items;
    bool isVideo = false;
    bool isReceived = false;
    bool isDelete = false;
};

/// The player's mail box.
class MailManager final : public Singleton<MailManager> {
public:
    static constexpr std::array<std::string_view, 3> LanguageCodeList{"en", "zh-CN", "ja"};

    void Init();
    /// False when the box has not taken it: the sender keeps what it held. The sender saves.
    bool SendMail(const MailConfig& mail);
    void Save();
    /// Fetches what the service has for everybody; `cancel` when it doesn't come.
    void LoadData(std::function<void()> done, std::function<void()> cancel);
    /// `LoadData` has got them in this run.
    bool HasRemoteMails() const;

    enum class Redemption { Redeemed, RedeemedBefore, NoSuchCode };
    /// Shows the first mail that waits for this gift code, from now on for as long as it would have lived.
    Redemption CheckCDKEY(const std::string& code);
};
