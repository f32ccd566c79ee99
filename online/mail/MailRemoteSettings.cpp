#include "online/mail/MailRemoteSettings.h"

#include "core/delog.h"
#include "data/formulas/Globality.h"

Task<std::optional<RemoteSettingsMailData>> MailRemoteSettings::Ask() {
    constexpr float PatienceSeconds = 20.0f;  // short, because the player may be waiting
    const std::string name = "RemoteSettingsMailData";
    const auto answer = co_await Fetch(std::string(Globality::RemoteMailSettingAppId), PatienceSeconds);
    if (!answer) {
        delog::ColorLog(LogColor::Red, "网络错误");
        co_return std::nullopt;
    }
    try {
        auto list = FromJson<RemoteSettingsMailData>(answer->text);
        Cache(name, answer->text);
        co_return list;
    } catch (const std::exception&) {
        LogUnreadable(name, "no list of mails");  // without the parser's message, which may quote a gift code
    }
    co_return std::nullopt;
}
