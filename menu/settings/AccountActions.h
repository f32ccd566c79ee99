#pragma once

#include <functional>

/// What the settings do with the account and its copy in the cloud. Each waits behind the wait page and ends
/// in a tip, a question or a new start, whatever becomes of the page that asked.
namespace AccountActions {

/// Signs in; then uploads where the cloud has no save, and offers the one that it has.
void Bind(std::function<void()> onAnswer);
void Release(std::function<void()> onReleased);
void Upload();
void Download();
/// A new player in the old one's place, in the cloud too, who goes straight into the tutorial's battle.
void Delete();
void CopyId();
/// Opens the place where players meet; false, and the player is told, when it can't.
bool JoinCommunity();

}  // namespace AccountActions
