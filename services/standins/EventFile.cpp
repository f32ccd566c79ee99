#include "services/standins/EventFile.h"

#include "engine/base/EnumNames.h"
#include "engine/base/Json.h"
#include "services/platform/Params.h"
#include "services/platform/Platform.h"

template <>
inline constexpr auto EnumNames<Sink> = std::to_array<EnumName<Sink>>({{Sink::CloudAnalytics, "cloud"},
                                                                       {Sink::ProductAnalytics, "product"},
                                                                       {Sink::Engagement, "engagement"},
                                                                       {Sink::Attribution, "attribution"},
                                                                       {Sink::InstallAttribution, "install"},
                                                                       {Sink::CrashReports, "crashes"},
                                                                       {Sink::PushMessages, "push"}});

bool EventFile::IsListening() const {
    return Params::Instance().writesEventFile && !Platform::folder.empty();
}

void EventFile::Track(Sink sink, std::string_view event, const EventParameters& parameters) {
    if (!IsListening()) return;
    const bool holdsOpenId = event == "isVpn";
    Write(sink, "\"event\":" + ToJsonText(event) +
                    ",\"with\":" + (holdsOpenId ? "{}" : ParametersAsJson(parameters)));
}

void EventFile::Set(Sink sink, std::string_view setting, const EventParameters&) {
    if (IsListening()) Write(sink, "\"set\":" + ToJsonText(setting));
}

void EventFile::Write(Sink sink, const std::string& members) {
    const std::filesystem::path path = Platform::folder / "events.jsonl";
    if (!file.is_open()) file.open(path, std::ios::app | std::ios::ate);
    file << "{\"to\":\"" << NameOf(sink) << "\"," << members << "}" << std::endl;
    if (file.tellp() < MostBytes) return;
    file.close();
    std::error_code ignored;
    std::filesystem::rename(path, Platform::folder / "events.old.jsonl", ignored);
}
