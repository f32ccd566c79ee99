#pragma once

#include <cstdint>
#include <fstream>

#include "services/platform/EventSinks.h"

/// Writes each event as a line of JSON into events.jsonl beside the save, when the setting `writesEventFile`
/// asks for it. A full file is renamed to events.old.jsonl. Of the settings that services receive only the
/// names are written, because the values hold keys and ids.
class EventFile final : public EventSinks {
public:
    static constexpr std::int64_t MostBytes = 1 << 20;

    bool IsListening() const override;
    void Track(Sink sink, std::string_view event, const EventParameters& parameters) override;
    void Set(Sink sink, std::string_view setting, const EventParameters& values) override;
    void AskDeviceId(Sink, std::function<void(std::string)> answer) override { answer("stand-in"); }

private:
    void Write(Sink sink, const std::string& members);

    std::ofstream file;
};
