#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "services/platform/DICLogEvent.h"

enum class Sink {
    CloudAnalytics,
    ProductAnalytics,
    Engagement,
    Attribution,
    InstallAttribution,
    CrashReports,
    PushMessages
};

/// The services that only receive: analytics and the like.
class EventSinks {
public:
    virtual ~EventSinks() = default;

    /// Is false when no service wants events, so that they need not be put together.
    virtual bool IsListening() const = 0;
    virtual void Track(Sink sink, std::string_view event, const EventParameters& parameters) = 0;
    /// Starts a service, or tells it a setting that is valid from now on.
    virtual void Set(Sink sink, std::string_view setting, const EventParameters& values) = 0;
    /// Asks for the id by which that service knows this device.
    virtual void AskDeviceId(Sink sink, std::function<void(std::string)> answer) = 0;
};
