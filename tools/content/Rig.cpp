#include "tools/content/Rig.h"

#include <algorithm>
#include <array>
#include <map>
#include <mutex>
#include <set>
#include <stdexcept>

#include "tools/content/DrawingCutter.h"
#include "tools/content/Parallel.h"

namespace {

constexpr std::string_view Root = "root";
constexpr float PieceMargin = 32.0f;  // a piece that moves may leave the canvas

/// What the three formats of rig.json say about a figure, brought into one form. All places are in the
/// drawing's coordinates.
struct RigPlan {
    struct Look {
        std::string skin;
        std::string file;  // "figures/Knight": path from the art folder, without ending
    };

    std::string name;  // "figures/Knight"
    std::vector<Look> looks;
    Vec2 origin;
    // Bones with their parents; only those that the drawing's groups don't tell.
    std::vector<std::pair<std::string, std::string>> parents;
    std::map<std::string, Vec2> pivots;
    std::set<std::string> movable;
    std::set<std::string> hidden;
    Json extras = Json::object();  // everything that isn't in the drawing itself
};

using Sources = std::map<std::string, const SourceFile*>;

Vec2 PointFrom(const Json& json) {
    return {json.at(0).get<float>(), json.at(1).get<float>()};
}

Json PlaceJson(Vec2 place) {
    return Json::array({ToJson(place.x), ToJson(place.y)});
}

/// Converts from the drawing's axes, with y down and clockwise degrees, to those of the game.
Json TurnedPose(const Json& pose, float unit = 1.0f) {
    struct Axis {
        std::string_view from, to;
        float factor;
    };
    const auto axes = std::to_array<Axis>({{"dx", "x", unit},
                                           {"dy", "y", -unit},
                                           {"turn", "turn", -1.0f},
                                           {"sx", "scaleX", 1.0f},
                                           {"sy", "scaleY", 1.0f},
                                           {"show", "show", 1.0f}});
    Json turned = Json::object();
    for (const Axis& axis : axes) {
        if (pose.contains(axis.from))
            turned[std::string(axis.to)] = ToJson(pose[axis.from].get<float>() * axis.factor + 0.0f);
    }
    return turned;
}

// ---- figures

std::vector<RigPlan> PlanFigures(const Json& rig) {
    std::vector<RigPlan> plans;
    for (const auto& [name, unit] : rig.at("units").items()) {
        RigPlan& plan = plans.emplace_back();
        plan.name = "figures/" + name;
        plan.looks = {{"default", plan.name}};
        plan.origin = PointFrom(rig.at("feet"));
        for (const auto& [bone, parent] : rig.at("parent").items()) {
            plan.movable.insert(bone);
            plan.parents.emplace_back(bone, parent.is_null() ? std::string(Root) : parent.get<std::string>());
        }
        for (const Json* pivots : {&rig.at("pivot"), &unit.at("pivot")}) {
            for (const auto& [bone, place] : pivots->items())
                plan.pivots[bone] = PointFrom(place);
        }
        plan.extras["kind"] = unit.at("group");
        plan.extras["top"] = ToJson(plan.origin.y - unit.at("top").get<float>());
        if (unit.value("hover", false)) plan.extras["hover"] = true;
    }
    return plans;
}

// ---- traps

Json PoseFromList(const Json& names, const Json& values) {
    Json pose = Json::object();
    for (std::size_t i = 0; i < names.size(); ++i)
        pose[names.at(i).get<std::string>()] = values.at(i);
    return TurnedPose(pose);
}

/// Finds all drawings of a trap, such as "traps/Dart_1".
std::vector<RigPlan::Look> LooksOf(const std::string& name, const Sources& drawings) {
    std::vector<RigPlan::Look> looks;
    for (auto i = drawings.lower_bound(name + '_'); i != drawings.end() && i->first.starts_with(name + '_');
         ++i) {
        looks.push_back({i->first.substr(name.size() + 1), i->first});
    }
    return looks;
}

std::vector<RigPlan> PlanTraps(const Json& rig, const Sources& drawings) {
    constexpr Vec2 CellMiddle{64.0f, 64.0f};
    std::vector<RigPlan> plans;
    for (const auto& [name, trap] : rig.at("traps").items()) {
        RigPlan& plan = plans.emplace_back();
        plan.name = "traps/" + name;
        plan.looks = LooksOf(plan.name, drawings);
        plan.origin = CellMiddle;
        for (const std::string bone : rig.at("order")) {
            plan.movable.insert(bone);
            plan.parents.emplace_back(bone, Root);
            plan.pivots[bone] = PointFrom(rig.at("plate"));
        }
        for (const std::string part : trap.at("alone"))
            plan.movable.insert(part);
        plan.pivots["arm"] = PointFrom(trap.at("pivot"));
        for (const std::string pose : {"rest", "windup", "attack"}) {
            plan.extras["poses"][pose] = PoseFromList(rig.at("pose"), trap.at(pose));
        }
    }
    return plans;
}

// ---- treasure

Json TurnedClips(const Json& clips, float unit) {
    Json turned = Json::object();
    for (const auto& [name, clip] : clips.items()) {
        Json& result = turned[name];
        result = {{"loop", clip.at("loop")},
                  {"length", clip.at("length")},
                  {"events", clip.value("event", Json::object())}};
        for (const auto& [bone, keys] : clip.at("keys").items()) {
            Json& list = result["keys"][bone] = Json::array();
            for (const Json& key : keys)
                list.push_back({key.at(0), TurnedPose(key.at(1), unit)});
        }
    }
    return turned;
}

std::vector<RigPlan> PlanTreasure(const Json& rigs) {
    constexpr std::string_view All = "all";
    std::vector<RigPlan> plans;
    for (const auto& [name, rig] : rigs.items()) {
        RigPlan& plan = plans.emplace_back();
        plan.name = "treasure/" + name;
        for (const std::string file : rig.at("files")) {
            const std::filesystem::path path = "treasure/" + file;
            const std::string skin = rig.at("files").size() == 1 ? "default" : path.stem().string();
            plan.looks.push_back({skin, (path.parent_path() / path.stem()).generic_string()});
        }
        // The rig measures in pixels of its picture, which may be finer than the drawing's coordinates.
        const float unit = rig.value("unit", 1.0f);
        for (const auto& [bone, place] : rig.at("pivot").items())
            plan.pivots[bone] = PointFrom(place) * unit;
        plan.origin = plan.pivots.at(std::string(All));
        plan.parents.emplace_back(All, Root);
        for (const std::string bone : rig.at("order")) {
            plan.movable.insert(bone);
            plan.parents.emplace_back(bone, bone == "shadow" ? Root : All);
        }
        for (const auto& [bone, rest] : rig.at("rest").items()) {
            if (rest.value("show", 1.0f) == 0.0f) plan.hidden.insert(bone);
        }
        plan.extras["clips"] = TurnedClips(rig.at("clips"), unit);
        if (rig.contains("figure")) {
            // The feet of a figure are at 80, 176 of its 160 x 192 drawing; the rig tells where its upper
            // left corner goes.
            const Vec2 feet = PointFrom(rig.at("figure")) + Vec2{80.0f, 176.0f} - plan.origin;
            plan.extras["seat"] = {{"at", PlaceJson({feet.x, -feet.y})},
                                   {"behind", rig.at("between").at(0)},
                                   {"before", rig.at("between").at(1)}};
        }
    }
    return plans;
}

// ---- From the plan to the rig

/// Gives the middle of everything painted, in the drawing's coordinates.
Vec2 MiddleOf(const CutDrawing::Piece& piece) {
    const SpriteIndex::Entry entry =
        Rasterise({.name = {}, .file = {}, .svg = piece.svg, .pivot = Vec2{}}).entry;
    const Vec2 middle = entry.drawn + Vec2{float(entry.width), float(entry.height)} * 0.5f - entry.pivot;
    return {middle.x, -middle.y};
}

std::string AddressOf(const RigPlan& plan) {
    return "rigs/" + plan.name + ".json";
}

class RigBuilder {
public:
    RigBuilder(const RigPlan& plan, const Sources& drawings) : plan(plan), drawings(drawings) {}

    Rig Build() {
        Rig rig{.address = AddressOf(plan), .json = {}, .pieces = {}};
        for (const RigPlan::Look& look : plan.looks)
            AddLook(look, rig);
        rig.json = plan.extras;
        for (const auto& [bone, parent] : plan.parents) {
            if (parents.contains(bone)) AddBone(bone);
        }
        for (const auto& [bone, parent] : parents)
            AddBone(bone);
        rig.json["bones"] = std::move(bones);
        rig.json["slots"] = Json::array();
        for (const auto& [slot, bone] : slots) {
            Json& json = rig.json["slots"].emplace_back(Json{{"name", slot}, {"bone", bone}});
            if (plan.hidden.contains(bone)) json["show"] = 0;
        }
        rig.json["skins"] = std::move(skins);
        return rig;
    }

private:
    void AddLook(const RigPlan::Look& look, Rig& rig) {
        const auto source = drawings.find(look.file);
        if (source == drawings.end()) throw std::runtime_error("there is no drawing " + look.file + ".svg");
        const CutDrawing cut = Cut(source->second->text, plan.movable);
        for (const auto& [bone, parent] : cut.groups)
            parents.emplace(bone, parent);
        auto place = slots.begin();
        for (const CutDrawing::Piece& piece : cut.pieces) {
            place = SlotAfter(place, piece);
            if (!plan.pivots.contains(piece.bone)) {
                plan.pivots[piece.bone] = MiddleOf(piece);
            }
            const std::string name = look.file + '/' + piece.slot;
            skins[look.skin][piece.slot] = name;
            rig.pieces.push_back({.name = name,
                                  .file = source->second->address,
                                  .svg = piece.svg,
                                  .margin = PieceMargin,
                                  .pivot = plan.pivots.at(piece.bone)});
        }
    }

    /// Finds the piece's slot. A look may have pieces that other looks lack; their slot is inserted after the
    /// piece before.
    std::vector<std::pair<std::string, std::string>>::iterator SlotAfter(
        std::vector<std::pair<std::string, std::string>>::iterator place, const CutDrawing::Piece& piece) {
        auto found = std::find_if(slots.begin(), slots.end(),
                                  [&](const auto& slot) { return slot.first == piece.slot; });
        if (found == slots.end()) found = slots.insert(place, {piece.slot, piece.bone});
        return found + 1;
    }

    /// Adds the bone after its parents.
    void AddBone(const std::string& name) {
        if (name == Root || !added.insert(name).second) return;
        const auto planned = std::find_if(plan.parents.begin(), plan.parents.end(),
                                          [&](const auto& p) { return p.first == name; });
        const std::string parent = planned != plan.parents.end() ? planned->second : parents.at(name);
        AddBone(parent);
        const Vec2 place = plan.pivots.contains(name) ? plan.pivots.at(name) - plan.origin : Vec2{};
        bones.push_back({{"name", name}, {"parent", parent}, {"at", PlaceJson({place.x, 0.0f - place.y})}});
    }

    RigPlan plan;
    const Sources& drawings;
    std::map<std::string, std::string> parents;              // from the nested groups of the drawings
    std::vector<std::pair<std::string, std::string>> slots;  // slot and bone
    std::set<std::string> added;
    Json bones = Json::array({{{"name", Root}}});
    Json skins = Json::object();
};

/// Makes a rig that shows the whole drawings without moving parts, because one of them is broken.
Rig UncutRig(const RigPlan& plan) {
    Rig rig{.address = AddressOf(plan), .json = plan.extras, .pieces = {}};
    rig.json["bones"] = Json::array({{{"name", Root}}});
    rig.json["slots"] = Json::array({{{"name", "whole"}, {"bone", Root}}});
    for (const RigPlan::Look& look : plan.looks)
        rig.json["skins"][look.skin]["whole"] = look.file;
    return rig;
}

}  // namespace

Rigs CutRigs(const std::vector<SourceFile>& sources) {
    constexpr std::string_view Art = "art/", Svg = ".svg";
    Sources drawings;
    for (const SourceFile& file : sources) {
        if (file.address.starts_with(Art) && file.address.ends_with(Svg)) {
            drawings[file.address.substr(Art.size(), file.address.size() - Art.size() - Svg.size())] = &file;
        }
    }
    Rigs result;
    std::vector<RigPlan> plans;
    for (const SourceFile& file : sources) {
        try {
            std::vector<RigPlan> more;
            if (file.address == "art/figures/rig.json") more = PlanFigures(Json::parse(file.text));
            if (file.address == "art/traps/rig.json") more = PlanTraps(Json::parse(file.text), drawings);
            if (file.address == "art/treasure/rig.json") more = PlanTreasure(Json::parse(file.text));
            plans.insert(plans.end(), more.begin(), more.end());
        } catch (const std::exception& problem) {
            result.faults.push_back(file.address + ": " + problem.what());
        }
    }
    result.rigs.resize(plans.size());
    std::mutex faultAccess;
    InParallel(plans.size(), [&](std::size_t i) {
        try {
            result.rigs[i] = RigBuilder(plans[i], drawings).Build();
        } catch (const std::exception& problem) {
            result.rigs[i] = UncutRig(plans[i]);
            const std::lock_guard lock(faultAccess);
            result.faults.push_back(AddressOf(plans[i]) + ": " + problem.what());
        }
    });
    return result;
}
