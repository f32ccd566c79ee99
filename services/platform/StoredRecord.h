#pragma once

#include <string>
#include <string_view>

#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/system/Preferences.h"

/// Reads a record that the preferences keep as JSON; gives a new one when there is none. A record that can't
/// be read is moved to another key.
template <class Record>
Record ReadStoredRecord(std::string_view key) {
    try {
        if (const std::string text = Preferences::GetText(key); !text.empty()) return FromJson<Record>(text);
    } catch (const std::exception&) {
        LogError(std::string(key) + " can't be read");
        Preferences::SetText(std::string(key) + "_UNREADABLE", Preferences::GetText(key));
        Preferences::Remove(key);
    }
    return {};
}

template <class Record>
void WriteStoredRecord(std::string_view key, const Record& record) {
    Preferences::SetText(key, ToJsonText(record));
}
