#pragma once

#include <algorithm>
#include <array>
#include <string_view>

#include "engine/base/Math.h"

enum class ColorGrade { White, Green, Blue, Purple, Yellow };

struct GradeItem {
    std::string_view gradeI2Term;  // the term of its name
    Color gradeColor;
};

/// The names and colours of the grades that cards and equipment have.
namespace GameGradeConfig {

inline constexpr std::array<GradeItem, 5> gradeList = {{
    {"Common_Grade_White", {0.663f, 0.686f, 0.737f}},
    {"Common_Grade_Normal", {0.384f, 0.769f, 0.416f}},
    {"Common_Grade_Elite", {0.306f, 0.616f, 0.941f}},
    {"Common_Grade_Epic", {0.647f, 0.420f, 0.941f}},
    {"Common_Grade_Legend", {0.965f, 0.725f, 0.231f}},
}};

/// Gives the grade with this number; one that is too low or too high gives the first or the last grade.
constexpr const GradeItem& GetGrade(int index) {
    return gradeList[static_cast<std::size_t>(std::clamp(index, 0, static_cast<int>(gradeList.size()) - 1))];
}
constexpr const GradeItem& GetGrade(ColorGrade grade) {
    return GetGrade(static_cast<int>(grade));
}

}  // namespace GameGradeConfig
