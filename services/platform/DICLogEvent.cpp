#include "services/platform/DICLogEvent.h"

#include "engine/base/Json.h"
#include "engine/base/Numbers.h"

namespace {

struct ValueAsText {
    std::string operator()(const std::string& text) const { return text; }
    std::string operator()(bool flag) const { return flag ? "true" : "false"; }
    std::string operator()(std::int64_t number) const { return std::to_string(number); }
    std::string operator()(double number) const { return NumberText(number); }
    std::string operator()(const std::vector<EventParameters>& records) const {
        std::string list;
        for (const EventParameters& record : records)
            list += (list.empty() ? "" : ",") + ParametersAsJson(record);
        return "[" + list + "]";
    }
};

}  // namespace

std::string DICLogEvent::Text() const {
    return std::visit(ValueAsText{}, logValue);
}

std::string ParametersAsJson(const EventParameters& parameters) {
    std::string members;
    for (const DICLogEvent& parameter : parameters) {
        const bool isText = std::holds_alternative<std::string>(parameter.logValue);
        members += (members.empty() ? "" : ",") + ToJsonText(parameter.logKey) + ":" +
                   (isText ? ToJsonText(parameter.Text()) : parameter.Text());
    }
    return "{" + members + "}";
}
