#pragma once

#include <functional>
#include <optional>
#include <string>

/// The copy of the save in the user's document. It may be the only good one, from another device: the game
/// writes over it by itself only when there was none, or after the player has chosen to upload or download.
/// Each of these signs in first when nobody is.
namespace CloudCopy {

/// Empty when there is no copy, nothing when the cloud could not be asked.
void Read(std::function<void(std::optional<std::string>)> answer);
/// The player's wish.
void Upload(std::function<void(bool)> done);
/// At the game's own occasions.
void UploadIfOurs();
/// Takes that copy in the place of the save, which is kept under "PLAYER_DATA_REPLACED". False, and no
/// change, when it is no save.
bool Adopt(const std::string& copy);
/// The account is deleted: the kept save goes too.
void ForgetReplaced();
/// Somebody signs in: what lies in the cloud is not known to be this game's.
void Distrust();

}  // namespace CloudCopy
