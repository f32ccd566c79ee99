#pragma once

#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "tools/content/Atlas.h"
#include "tools/content/Files.h"

/// Which pictures share textures, how fine they are drawn, and where their pivots lie: `art/atlases.json`,
/// with the nine-slice borders of `art/interface/kit.json`.
class AtlasPlan {
public:
    /// Throws std::exception with the file that is wrong.
    explicit AtlasPlan(const std::vector<SourceFile>& sources);

    std::vector<AtlasGroup> Sort(std::vector<Drawing> drawings) const;

private:
    struct Group {
        std::string name;
        float scale = 1.0f;
        bool isAlone = false;  // each picture has a texture of its own
        std::vector<std::string> pictures;

        template <class Visitor>
        friend void Describe(Visitor& visitor, Group& group) {
            visitor("name", group.name);
            visitor("scale", group.scale);
            visitor("alone", group.isAlone);
            visitor("pictures", group.pictures);
        }
    };
    struct Pivot {
        std::string pictures;
        std::vector<float> at;

        template <class Visitor>
        friend void Describe(Visitor& visitor, Pivot& pivot) {
            visitor("pictures", pivot.pictures);
            visitor("at", pivot.at);
        }
    };
    struct Borders {
        float left = 0.0f, right = 0.0f, top = 0.0f, bottom = 0.0f;

        template <class Visitor>
        friend void Describe(Visitor& visitor, Borders& borders) {
            visitor("left", borders.left);
            visitor("right", borders.right);
            visitor("top", borders.top);
            visitor("bottom", borders.bottom);
        }
    };

    template <class Visitor>
    friend void Describe(Visitor& visitor, AtlasPlan& plan) {
        visitor("groups", plan.groups);
        visitor("pivots", plan.pivots);
    }

    const Group& GroupOf(const std::string& picture) const;
    void Complete(Drawing& drawing) const;

    std::vector<Group> groups;
    std::vector<Pivot> pivots;
    OrderedMap<std::string, Borders> borders;
};
