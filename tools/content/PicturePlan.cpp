#include "tools/content/PicturePlan.h"

#include <fnmatch.h>

#include <algorithm>
#include <stdexcept>

#include "engine/base/Json.h"

namespace {

/// Matches a name against a pattern, in which `*` stands for any text without a slash.
bool Fits(const std::string& pattern, const std::string& name) {
    return fnmatch(pattern.c_str(), name.c_str(), FNM_PATHNAME) == 0;
}

template <class Value>
void ReadSource(const std::vector<SourceFile>& sources, std::string_view address, Value& value) {
    const auto file =
        std::find_if(sources.begin(), sources.end(), [&](const auto& f) { return f.address == address; });
    if (file == sources.end()) throw std::runtime_error(std::string(address) + " is missing");
    try {
        ReadJson(Json::parse(file->text), value);
    } catch (const std::exception& problem) {
        throw std::runtime_error(std::string(address) + ": " + problem.what());
    }
}

}  // namespace

PicturePlan::PicturePlan(const std::vector<SourceFile>& sources) {
    ReadSource(sources, "art/plan.json", *this);
    ReadSource(sources, "art/interface/kit.json", borders);
}

float PicturePlan::ScaleOf(const std::string& picture) const {
    for (const Group& group : groups) {
        for (const std::string& pattern : group.pictures) {
            if (Fits(pattern, picture)) return group.scale;
        }
    }
    return 1.0f;
}

void PicturePlan::Complete(Drawing& drawing) const {
    constexpr std::string_view Kit = "interface/kit/";
    drawing.scale = ScaleOf(drawing.name);
    for (const Pivot& pivot : pivots) {
        if (!drawing.pivot && pivot.at.size() == 2 && Fits(pivot.pictures, drawing.name)) {
            drawing.pivot = Vec2{pivot.at[0], pivot.at[1]};
        }
    }
    if (!drawing.name.starts_with(Kit)) return;
    if (const Borders* found = borders.Find(drawing.name.substr(Kit.size()))) {
        drawing.left = found->left;
        drawing.right = found->right;
        drawing.top = found->top;
        drawing.bottom = found->bottom;
    }
}
