#include "online/mail/MailConfig.h"

#include <algorithm>
#include <charconv>

#include "core/Tools.h"
#include "core/time/TimerSvc.h"
#include "engine/draw/TextMarkup.h"
#include "engine/system/Languages.h"
#include "online/mail/MailManager.h"

namespace {

std::string InCurrentLanguage(const std::vector<std::string>& texts) {
    const auto& codes = MailManager::LanguageCodeList;
    const auto place =
        static_cast<std::size_t>(std::ranges::find(codes, Languages::Current()) - codes.begin());
    if (place < std::min(texts.size(), codes.size())) return texts[place];
    return texts.empty() ? "" : texts.front();
}

}  // namespace

std::int64_t MailConfig::WrittenAt() const {
    std::int64_t milliseconds = 0;
    const char* const end = id.data() + id.size();
    return std::from_chars(id.data(), end, milliseconds).ptr == end ? milliseconds : 0;
}

double MailConfig::AgeInDays() const {
    return (TimerSvc::serverTime - static_cast<double>(WrittenAt())) / TimerSvc::DayMilliseconds;
}

double MailConfig::TimeLeft() const {
    if (!isVideo) return day - std::max(AgeInDays(), 0.0);  // negative after the clock was ahead
    constexpr double Minute = 60'000.0;
    return day - (static_cast<double>(Tools::GetTimestamp()) - static_cast<double>(WrittenAt())) / Minute;
}

std::string MailConfig::Title() const {
    constexpr int LongestTitle = 64;  // two lines of the smallest letters
    std::string title = InCurrentLanguage(titles);
    std::size_t end = 0;
    for (int i = 0; i < LongestTitle && end < title.size(); ++i)
        end += ReadCharacter(std::string_view(title).substr(end)).bytes;
    if (end < title.size()) title.replace(end, title.npos, "…");
    return title;
}

std::string MailConfig::Message() const {
    return InCurrentLanguage(messages);
}
