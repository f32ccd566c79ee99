#pragma once

#include <functional>
#include <optional>
#include <string>

/// The copy of the save in the user's document. It may be the only good one, made on another device. So the
/// game only replaces it unasked when there was none, or after the player has chosen to upload or download.
/// All functions that need a signed-in user sign in first.
namespace CloudCopy {

/// Answers with an empty text when there is no copy, with nullopt when the cloud could not be asked.
void Read(std::function<void(std::optional<std::string>)> answer);
/// Uploads because the player asked for it.
void Upload(std::function<void(bool)> done);
/// Uploads at the game's own occasions, unless the copy may come from another device.
void UploadIfOurs();
/// Replaces the save by that copy and keeps the old save under "PLAYER_DATA_REPLACED". Returns false and
/// changes nothing when the copy is no save.
bool Adopt(const std::string& copy);
/// Deletes the save that was kept, because the player deletes the account.
void ForgetReplaced();
/// Is called when somebody signs in: from then on the copy in the cloud may come from another device.
void Distrust();

}  // namespace CloudCopy
