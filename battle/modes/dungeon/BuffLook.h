#pragma once

#include <string>
#include <string_view>

class Object;

/// How the buffs of dungeons and endless runs look, on a `BuffCell` or a `BuffCard`.
namespace BuffLook {

/// `frame`: "cell" or "pick"; `grade` counts from 0; `path` as in the buff's row.
void Show(Object& node, std::string_view frame, int grade, const std::string& path);

// Both take a bucket of `BuffRoulette`
int GradeOf(int bucket);
/// Returns the picture of a bucket: clover for ordinary buffs, a horseshoe for special ones.
std::string SignOf(int bucket);

}  // namespace BuffLook
