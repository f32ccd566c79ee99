#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/rewards/ShowRewardData.h"

/// One mail: in the box, in the service's list, and as features post it.
struct MailConfig {
    std::string id;        // also when it was written: milliseconds since 1970
    float version = 0.8f;  // older games don't take it from the service
    std::string language = "en";
    std::string device = "Android";
    std::vector<std::string> titles;  // by `MailManager::LanguageCodeList`, as the messages
    std::vector<std::string> messages;
    int day = 30;  // how long it lives: days, for a video mail minutes
    std::vector<ShowRewardData> items;
    bool isVideo = false;     // claimed by watching an ad
    bool isReceived = false;  // claimed or, without rewards, opened
    bool isDelete = false;    // it stays in the box until it expires, or the service would bring it again
    std::string cdkey;        // the gift code that it still waits for
    std::string cdKeyBake;    // that code, also after it was entered

    /// 0 for an id that is no number.
    std::int64_t WrittenAt() const;
    /// By the local clock, which the days of ordinary mail follow.
    double AgeInDays() const;
    /// In the unit of `day`; negative once it is over.
    double TimeLeft() const;
    bool IsExpired() const { return TimeLeft() <= 0.0; }
    bool IsListed() const { return !isDelete && cdkey.empty(); }
    /// In the player's language; in English where the mail lacks that.
    std::string Title() const;
    std::string Message() const;

    FIELDS(MailConfig, id, version, language, device, titles, messages, day, items, isVideo, isReceived,
           isDelete, cdkey, cdKeyBake);
};
