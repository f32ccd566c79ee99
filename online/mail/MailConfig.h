#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "data/rewards/ShowRewardData.h"

/// One mail. The box, the service's list and the features that send mails all use this form.
struct MailConfig {
    std::string id;        // the time of writing, in milliseconds since 1970
    float version = 0.8f;  // the oldest game version that takes it from the service
    std::string language = "en";
    std::string device = "Android";
    std::vector<std::string> titles;  // one for each of `MailManager::LanguageCodeList`, like the messages
    std::vector<std::string> messages;
    int day = 30;  // lifetime: days, or minutes for a video mail
    std::vector<ShowRewardData> items;
    bool isVideo = false;     // claimed by watching an ad
    bool isReceived = false;  // claimed or, without rewards, opened
    bool isDelete = false;    // deleted, but kept until it expires, or the service would bring it again
    std::string cdkey;        // a gift code that must be entered before the mail is listed
    std::string cdKeyBake;    // the same code, kept after it was entered
    bool isOfCard = false;    // the player's record has it, too: `CardLetter`
    int expiredOnLogin = 0;   // the player's `loginDayCount` when it was first found expired; 0 until then

    /// The time that the id stands for; 0 when the id is not a number.
    std::int64_t WrittenAt() const;
    /// Measured by the local clock, as the lifetime of ordinary mail is.
    double AgeInDays() const;
    /// In the same unit as `day`; negative after the mail has expired.
    double TimeLeft() const;
    bool IsExpired() const { return TimeLeft() <= 0.0; }
    bool IsListed() const { return !isDelete && cdkey.empty() && !IsExpired(); }
    /// The title in the player's language, or in English when the mail has no other; cut when it is overlong.
    std::string Title() const;
    std::string Message() const;

    FIELDS(MailConfig, id, version, language, device, titles, messages, day, items, isVideo, isReceived,
           isDelete, cdkey, cdKeyBake, isOfCard, expiredOnLogin);
};
