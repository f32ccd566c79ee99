#include "tools/content/DrawingCutter.h"

#include <algorithm>
#include <map>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>

namespace {

class DrawingCutter {
public:
    DrawingCutter(const std::string& svg, const std::set<std::string>& movable) : movable(movable) {
        const pugi::xml_parse_result result = document.load_buffer(svg.data(), svg.size());
        if (!result)
            throw std::runtime_error(std::string(result.description()) + " at character " +
                                     std::to_string(result.offset));
    }

    CutDrawing Cut() {
        Sort(document.document_element(), "root");
        for (std::size_t i = 0; i < cut.pieces.size(); ++i) {
            pugi::xml_document piece;
            Keep(document.document_element(), piece, int(i));
            std::ostringstream text;
            piece.print(text, "", pugi::format_raw | pugi::format_no_declaration);
            cut.pieces[i].svg = text.str();
        }
        return std::move(cut);
    }

private:
    /// Gives the name of the element when it is a movable group, else an empty text.
    std::string GroupOf(pugi::xml_node node) const {
        for (const char* attribute : {"id", "data-part"}) {
            const std::string name = node.attribute(attribute).value();
            if (movable.contains(name)) return name;
        }
        return {};
    }

    bool HoldsGroup(pugi::xml_node node) const {
        return !node.find_node([&](pugi::xml_node inner) { return !GroupOf(inner).empty(); }).empty();
    }

    /// Assigns each element that moves as a whole to the piece of its bone.
    void Sort(pugi::xml_node node, const std::string& bone) {
        for (const pugi::xml_node child : node.children()) {
            const std::string group = GroupOf(child);
            if (std::string_view(child.name()) == "defs" || child.type() != pugi::node_element) continue;
            if (!group.empty()) {
                Sort(child, BoneFor(group, bone));
            } else if (HoldsGroup(child)) {
                Sort(child, bone);
            } else {
                pieceOf[child] = PieceFor(bone);
            }
        }
    }

    /// Gives the bone of a group. When a group occurs again inside another parent, it gets a bone of its own.
    std::string BoneFor(const std::string& group, const std::string& parent) {
        std::string bone = group;
        for (int count = 2;; ++count) {
            const auto known =
                std::ranges::find(cut.groups, bone, &std::pair<std::string, std::string>::first);
            if (known == cut.groups.end()) break;
            if (known->second == parent) return bone;
            bone = group + '_' + std::to_string(count);
        }
        cut.groups.emplace_back(bone, parent);
        return bone;
    }

    int PieceFor(const std::string& bone) {
        if (cut.pieces.empty() || cut.pieces.back().bone != bone) {
            const int count = ++pieceCounts[bone];
            cut.pieces.push_back({count == 1 ? bone : bone + '_' + std::to_string(count), bone, {}});
        }
        return int(cut.pieces.size()) - 1;
    }

    /// Copies the elements that belong to the piece, together with the groups around them.
    void Keep(pugi::xml_node node, pugi::xml_node into, int piece) const {
        if (const auto owner = pieceOf.find(node); owner != pieceOf.end()) {
            if (owner->second == piece) into.append_copy(node);
            return;
        }
        if (std::string_view(node.name()) == "defs") {
            into.append_copy(node);
            return;
        }
        if (node.type() != pugi::node_element) return;
        pugi::xml_node copy = into.append_child(node.name());
        for (const pugi::xml_attribute attribute : node.attributes())
            copy.append_copy(attribute);
        // Parts that only show during an animation are drawn with an opacity of 0. It is removed here,
        // because the rig hides them.
        if (!GroupOf(node).empty()) copy.remove_attribute("opacity");
        for (const pugi::xml_node child : node.children())
            Keep(child, copy, piece);
    }

    const std::set<std::string>& movable;
    pugi::xml_document document;
    CutDrawing cut;
    std::map<pugi::xml_node, int> pieceOf;
    std::map<std::string, int> pieceCounts;
};

}  // namespace

CutDrawing Cut(const std::string& svg, const std::set<std::string>& movable) {
    return DrawingCutter(svg, movable).Cut();
}
