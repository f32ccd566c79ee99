#pragma once

#include <string>
#include <string_view>

/// Receives the messages of the phone's plugin, on the game's thread.
namespace SDKListener {

/// Passes the message on; drops an answer to a question that nobody has asked.
void Receive(std::string_view message, const std::string& text = {});
/// Is called when the player returns to the game. An ad that doesn't answer within two seconds after that is
/// given up.
void OnForeground();

}  // namespace SDKListener
