#pragma once

#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "tools/content/Drawing.h"
#include "tools/content/Files.h"

/// Decides how finely pictures are drawn and where their pivots are, from `art/plan.json` and the nine-slice
/// borders in `art/interface/kit.json`.
class PicturePlan {
public:
    /// Throws std::exception with the name of the file that is wrong.
    explicit PicturePlan(const std::vector<SourceFile>& sources);

    void Complete(Drawing& drawing) const;

private:
    struct Group {
        float scale = 1.0f;
        std::vector<std::string> pictures;

        template <class Visitor>
        friend void Describe(Visitor& visitor, Group& group) {
            visitor("scale", group.scale);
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
    friend void Describe(Visitor& visitor, PicturePlan& plan) {
        visitor("groups", plan.groups);
        visitor("pivots", plan.pivots);
    }

    float ScaleOf(const std::string& picture) const;

    std::vector<Group> groups;
    std::vector<Pivot> pivots;
    OrderedMap<std::string, Borders> borders;
};
