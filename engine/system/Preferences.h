#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>

/// Small values that outlast the program, by key. Reading and writing touch memory only; a thread writes the
/// changes of a frame to the file in one transaction, frame after frame in order, so a crash loses at most
/// the running frame and the one before, and never leaves half a frame.
namespace Preferences {

/// Reads the file, or begins a new one. A broken one is kept beside it under another name, and the copy that
/// the last start made takes its place. Until this is called, and with an empty path, everything stays in
/// memory.
void Open(const std::string& path);
/// False when the file is there but can't be opened, as on a full disk: nothing set now outlasts the program.
bool IsUsable();
/// Not usable because another running program has the file.
bool IsTaken();
/// The disk refuses what was set. It is kept, and tried again every few seconds and with every `Flush`.
bool IsFailing();
/// Tries the same file again, and forgets what was set without it.
void Reopen();
/// Where the file lies: the place for whatever else the program keeps.
std::filesystem::path Folder();
/// Writes everything and forgets it.
void Close();

bool Has(std::string_view key);
/// The fallback also answers for a value of the other kind.
std::int32_t GetInt(std::string_view key, std::int32_t fallback = 0);
std::string GetText(std::string_view key, std::string_view fallback = {});
void SetInt(std::string_view key, std::int32_t value);
void SetText(std::string_view key, std::string value);
void Remove(std::string_view key);
void RemoveAll();

/// Returns when every change so far is safe on disk. False when the disk refused, with an error in the log.
bool Flush();
/// For the frame loop: hands the changes of this frame to the writing thread.
void EndFrame();

}  // namespace Preferences
