#pragma once

#include <string>
#include <string_view>

class Object;

/// How the effects of dungeons and endless runs look, on a `BuffCell` or a `BuffCard`.
namespace BuffLook {

/// `path` as in the effect's row.
void Show(Object& node, const std::string& frame, const std::string& path);

// The lucky ring's; both take a bucket of `BuffRoulette`

/// Returns the frame of that kind ("cell" or "pick"): of the effect's quality, or that of all hindrances.
std::string FrameOf(std::string_view kind, int bucket);
/// Returns a clover for what helps, a thundercloud for what hinders.
std::string SignOf(int bucket);

}  // namespace BuffLook
