#include "tools/content/AtlasPlan.h"

#include <fnmatch.h>

#include <algorithm>
#include <map>
#include <stdexcept>

#include "engine/base/Json.h"

namespace {

/// `*` stands for any part of one folder's or file's name.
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

AtlasPlan::AtlasPlan(const std::vector<SourceFile>& sources) {
    ReadSource(sources, "art/atlases.json", *this);
    ReadSource(sources, "art/interface/kit.json", borders);
}

std::vector<AtlasGroup> AtlasPlan::Sort(std::vector<Drawing> drawings) const {
    std::map<std::string, AtlasGroup> sorted;
    for (Drawing& drawing : drawings) {
        const Group& group = GroupOf(drawing.name);
        drawing.scale = group.scale;
        Complete(drawing);
        std::string name = group.name;
        if (group.isAlone) {
            name = drawing.name;
            std::replace(name.begin(), name.end(), '/', '-');
        }
        AtlasGroup& atlas = sorted[name];
        atlas.name = name;
        atlas.drawings.push_back(std::move(drawing));
    }
    std::vector<AtlasGroup> result;
    for (auto& [name, group] : sorted)
        result.push_back(std::move(group));
    return result;
}

const AtlasPlan::Group& AtlasPlan::GroupOf(const std::string& picture) const {
    for (const Group& group : groups) {
        for (const std::string& pattern : group.pictures) {
            if (Fits(pattern, picture)) return group;
        }
    }
    static const Group Others{.name = "others", .scale = 1.0f, .isAlone = false, .pictures = {}};
    return Others;
}

void AtlasPlan::Complete(Drawing& drawing) const {
    constexpr std::string_view Kit = "interface/kit/";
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
