#pragma once

#include <functional>

/// What the settings do with the account and its copy in the cloud. While the cloud is asked, the wait page
/// is shown. Then follows a tip, a question or a restart, even if the page that asked is closed by then.
namespace AccountActions {

/// Signs the player in. Uploads the save when the cloud has none, and otherwise offers the cloud's save.
void Bind(std::function<void()> onAnswer);
/// Signs the player out, with this device's game in the cloud.
void Release(std::function<void()> onReleased);
/// Replaces the cloud's save by this device's. Asks first when something was done there that is missing here.
void Upload();
/// Replaces the save by the cloud's. Asks first when something was done here that is missing there.
void Download();
/// Replaces the account by a new one, in the cloud too, and begins the tutorial's battle.
void Delete();
void CopyId();
/// Opens the players' community. When that fails it tells the player and returns false.
bool JoinCommunity();
/// Starts all managers again, after another save has replaced the old one.
void ResetAllManager();

}  // namespace AccountActions
