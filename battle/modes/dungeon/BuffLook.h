#pragma once

#include <string>
#include <string_view>

class Object;

/// How the buffs of dungeons and endless runs look, on a `BuffCell` or a `BuffCard`.
namespace BuffLook {

/// `frame`: "cell" or "pick"; `grade` from 0; `path` as in the buff's row.
void Show(Object& node, std::string_view frame, int grade, const std::string& path);

// By the buckets of `BuffRoulette`
int GradeOf(int bucket);
/// Clover for the ordinary ones, a horseshoe for the special.
std::string SignOf(int bucket);

}  // namespace BuffLook
