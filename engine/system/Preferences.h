#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>

#include "engine/time/Tasks.h"

/// Keeps small values by key, which outlast the program. Reading and writing touch memory only. A thread
/// writes the changes of each frame to the file in one transaction, in order, so a crash loses at most the
/// running frame and the one before, and never leaves half a frame.
namespace Preferences {

/// Reads the file, or begins a new one. When it is damaged or missing, the copy takes its place, and the
/// damaged file is kept under another name. Until this is called, and with an empty path, everything stays in
/// memory.
void Open(const std::string& path);
/// Returns false when the file is out of reach, as on a full disk: nothing set now outlasts the program.
bool IsUsable();
/// Returns true when the file is out of reach because another running program has it.
bool IsTaken();
/// Returns true while the disk refuses what was set. That is kept in memory, and the writing thread tries
/// again every few seconds and with every `Flush`.
bool IsFailing();
/// Returns true once after the running game has found its file deleted or damaged, and has written all values
/// into a new one.
bool TakeMended();
/// Tries the same file again, and forgets what was set without it.
void Reopen();
/// Returns the folder of the file, which is the place for whatever else the program keeps.
std::filesystem::path Folder();
/// Leaves the file to other programs. What was read stays, and whatever is set from now on is forgotten.
void LetGo();
/// Writes everything and forgets it.
void Close();

/// Makes what is set at the end of this frame the copy from which a damaged file is mended. Only who has just
/// understood the player's record calls this: what nobody can read must never replace a good copy.
void KeepCopy();
/// Reads a text from the copy, for a caller who can't understand the present one. Returns an empty text when
/// the copy has none.
std::string GetCopiedText(std::string_view key);

bool Has(std::string_view key);
/// Returns the fallback also when the value is a text.
std::int32_t GetInt(std::string_view key, std::int32_t fallback = 0);
std::string GetText(std::string_view key, std::string_view fallback = {});
void SetInt(std::string_view key, std::int32_t value);
void SetText(std::string_view key, std::string value);
void Remove(std::string_view key);
void RemoveAll();

/// Waits until every change so far is safe on disk. Returns false when the disk refused, with an error in the
/// log.
bool Flush();
/// Does the same while the frames go on.
Task<bool> FlushLater();
/// Lets `FlushLater` hold up its frame after all. For runs with a fixed frame time, which must come out the
/// same however quick the disk is.
void HoldFramesForDisk();
/// Hands the changes of this frame to the writing thread. The frame loop calls this.
void EndFrame();

}  // namespace Preferences
