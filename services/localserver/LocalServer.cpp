#include "services/localserver/LocalServer.h"

#include <charconv>

#include "engine/base/Json.h"
#include "engine/system/Preferences.h"
#include "services/localserver/LocalRankings.h"
#include "services/localserver/LocalSettings.h"

namespace {

constexpr auto StorageKey = "LOCAL_SERVER_STORAGE";

/// Gives the decoded value of a field in a form such as "a=1&b=x%20y"; an empty text when it is missing.
std::string FormField(const std::string& form, const std::string& name) {
    const std::size_t found = ("&" + form).find("&" + name + "=");
    if (found == std::string::npos) return {};
    std::string value;
    for (std::size_t i = found + name.size() + 1; i < form.size() && form[i] != '&'; ++i) {
        auto byte = static_cast<unsigned char>(form[i]);
        if (byte == '%' && i + 2 < form.size()) {
            std::from_chars(&form[i + 1], &form[i + 1] + 2, byte, 16);
            i += 2;
        }
        value += static_cast<char>(byte);
    }
    return value;
}

/// Gives nullopt for a path that none of the game's servers has.
std::optional<Json> Route(std::string_view path, const std::string& body) {
    constexpr std::string_view settings = "/events/selectinfo?appid=", ranking = "/vendrel/ranking/";
    if (path.starts_with(ranking)) return LocalRankings::Answer(path.substr(ranking.size()), ParseJson(body));
    if (path.starts_with(settings)) {
        const std::optional<Json> record = LocalSettings::Find(path.substr(settings.size()));
        if (record) return Json{{"content", {{"bannerConfig", *record}}}};
    }
    if (path == "/vendrel/setStorage") {
        Preferences::SetText(StorageKey, FormField(body, "data"));
        return Json{{"code", 200}};
    }
    if (path == "/vendrel/getStorage")
        return Json{{"code", 200}, {"message", {{"data", Preferences::GetText(StorageKey)}}}};
    return std::nullopt;
}

}  // namespace

HttpReply LocalServer::Answer(const HttpRequest& request) {
    try {
        const std::string path = request.url.substr(std::string_view(Address).size());
        const std::optional<Json> answer = Route(path, request.body.value_or(""));
        return answer ? HttpReply{200, answer->dump()} : HttpReply{404, "", "nothing at " + path};
    } catch (const std::exception& problem) {
        return {500, "", problem.what()};
    }
}
