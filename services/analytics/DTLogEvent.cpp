#include "services/analytics/DTLogEvent.h"

#include "data/save/PlayerData.h"
#include "services/facade/SocialManager.h"

namespace {

void Send(std::string_view event, const char* sourceName, DTLogEvent::Source resource,
          DTLogEvent::Source source, const char* amountName, double amount,
          const DTLogEvent::Details& details) {
    std::string joined;
    for (const std::string& detail : details)
        joined += (joined.empty() ? "" : "-") + detail;
    SocialManager::Instance().LogEvent_DIC(event, {{"resource_type", std::string(resource.name)},
                                                   {sourceName, std::string(source.name)},
                                                   {amountName, amount},
                                                   {"detailInfo", joined}});
}

}  // namespace

void DTLogEvent::Logresource_get(Source resource, Source source, double amount, const Details& details) {
    Send("resource_get", "get_source", resource, source, "get_amount", amount, details);
}

void DTLogEvent::Logresource_spend(Source resource, Source source, double amount, const Details& details) {
    Send("resource_spend", "spend_source", resource, source, "spend_amount", amount, details);
}

void DTLogEvent::Logui_enter(Source page, std::string_view detail) {
    SocialManager::Instance().LogEvent_DIC(
        "ui_enter", {{"page_type", std::string(page.name)}, {"detail", std::string(detail)}});
}

void DTLogEvent::Logad_in_view(Source scene) {
    const PlayerDataStruct& data = PlayerData::Instance().data;
    SocialManager::Instance().LogEvent_DIC("ad_in_view", {{"rewardadscene", std::string(scene.name)},
                                                          {"gold", data.gold},
                                                          {"gem", data.gem},
                                                          {"power", std::int64_t{data.power}}});
}
