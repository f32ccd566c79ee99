#pragma once

#include <cstdint>
#include <string>
#include <variant>
#include <vector>

struct DICLogEvent;
using EventParameters = std::vector<DICLogEvent>;

/// One parameter of an analytics event.
struct DICLogEvent {
    using Value = std::variant<std::string, std::int64_t, double, bool, std::vector<EventParameters>>;

    std::string logKey;
    Value logValue;

    /// The value; a list of records as JSON.
    std::string Text() const;
};

/// One JSON object, in the parameters' order.
std::string ParametersAsJson(const EventParameters& parameters);
