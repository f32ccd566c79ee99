#pragma once

#include <string>
#include <string_view>

/// Where the plugin's messages arrive, on the game's thread.
namespace SDKListener {

/// An answer that nobody has asked for is dropped.
void Receive(std::string_view message, const std::string& text = {});
/// The game is in front again: an ad that has not answered in two seconds never will.
void OnForeground();

}  // namespace SDKListener
