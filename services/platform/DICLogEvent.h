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

    /// Gives the value as text; a list of records becomes JSON.
    std::string Text() const;
};

/// Writes the parameters as one JSON object, in their order.
std::string ParametersAsJson(const EventParameters& parameters);
