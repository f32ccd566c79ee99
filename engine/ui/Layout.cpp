#include "engine/ui/Layout.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "engine/base/Numbers.h"
#include "engine/base/WorkList.h"
#include "engine/ui/Widget.h"

namespace {

std::vector<LayoutController*>& Controllers() {
    static std::vector<LayoutController*> controllers;
    return controllers;
}

int DepthOf(const Object& object) {
    int depth = 0;
    for (const Object* above = object.Parent(); above; above = above->Parent())
        ++depth;
    return depth;
}

float Length(const RectTransform& rect, int axis) {
    return axis == 0 ? rect.Width() : rect.Height();
}
float Along(Vec2 lengths, int axis) {
    return axis == 0 ? lengths.x : lengths.y;
}
float Before(const Padding& padding, int axis) {
    return axis == 0 ? padding.left : padding.top;
}
float Both(const Padding& padding, int axis) {
    return axis == 0 ? padding.left + padding.right : padding.top + padding.bottom;
}

/// Returns 0 for children at the left or upper end, 0.5 for the middle, 1 for the other end.
float ShareOf(ChildAlign align, int axis) {
    const int place = static_cast<int>(align);
    return static_cast<float>(axis == 0 ? place % 3 : place / 3) * 0.5f;
}

void Place(RectTransform& rect, int axis, float start, float length) {
    rect.SetInset(axis == 0 ? RectEdge::Left : RectEdge::Top, start, length);
}

class ChildrenToPlace : public WorkList<RectTransform*> {
public:
    explicit ChildrenToPlace(const Object& object) {
        for (std::size_t i = 0; i < object.ChildCount(); ++i) {
            const Object& child = object.Child(i);
            const auto* element = child.Find<LayoutElement>();
            if (child.IsActiveSelf() && child.Rect() && !(element && element->isIgnored))
                push_back(child.Rect());
        }
    }
};

float LeastLength(const RectTransform& child, int axis) {
    const auto* element = child.GetObject().Find<LayoutElement>();
    if (!element) return 0.0f;
    return element->keepsSize ? Length(child, axis) : Along(element->minSize, axis);
}

/// Shortens the lengths by `excess` in all. Each gives in proportion to how far it is above its least length.
void Shrink(std::vector<float>& lengths, const ChildrenToPlace& children, int axis, float excess) {
    WorkList<float> least;
    for (const RectTransform* child : children)
        least.push_back(LeastLength(*child, axis));
    float spare = 0.0f;
    for (std::size_t i = 0; i < lengths.size(); ++i)
        spare += std::max(0.0f, lengths[i] - least[i]);
    const float share = spare > 0.0f ? std::min(1.0f, excess / spare) : 0.0f;
    for (std::size_t i = 0; i < lengths.size(); ++i)
        lengths[i] -= std::max(0.0f, lengths[i] - least[i]) * share;
}

}  // namespace

void LayoutController::OnEnable() {
    Controllers().push_back(this);
}

void LayoutController::OnDisable() {
    std::erase(Controllers(), this);
}

void SettleLayouts() {
    struct Turn {
        int depth;
        bool arranges;
        std::size_t came;
        LayoutController* controller;

        bool operator<(const Turn& other) const {
            return std::tuple(depth, arranges, came) < std::tuple(other.depth, other.arranges, other.came);
        }
    };
    WorkList<Turn> turns;
    for (LayoutController* controller : Controllers()) {
        const bool arranges = !dynamic_cast<ContentFitter*>(controller);
        turns.push_back({DepthOf(controller->GetObject()), arranges, turns.size(), controller});
    }
    std::sort(turns.begin(), turns.end());
    for (const int axis : {0, 1}) {
        for (const Turn& turn : turns)
            turn.controller->Settle(axis);
    }
}

float PreferredLengthOf(const Object& object, int axis) {
    const RectTransform* rect = object.Rect();
    if (!rect) return 0.0f;
    const auto* element = object.Find<LayoutElement>();
    if (element && element->keepsSize) return Length(*rect, axis);
    const float least = element ? Along(element->minSize, axis) : 0.0f;
    if (element && Along(element->preferredSize, axis) >= 0.0f) {
        return std::max(least, Along(element->preferredSize, axis));
    }
    float wish = 0.0f;
    for (const auto& component : object.Components()) {
        if (const auto* layout = dynamic_cast<const LayoutController*>(component.get())) {
            if (const auto length = layout->PreferredLength(axis)) return std::max(least, *length);
        } else if (const auto* widget = dynamic_cast<const Widget*>(component.get())) {
            wish = std::max(wish,
                            axis == 0 ? widget->PreferredSize().x : widget->PreferredHeight(rect->Width()));
        }
    }
    return std::max(least, wish > 0.0f ? wish : Length(*rect, axis));
}

// ---- Rows and columns

void LineLayout::Settle(int axis) {
    const ChildrenToPlace children(GetObject());
    if (children.empty()) return;
    const float inner = Length(*GetObject().Rect(), axis) - Both(padding, axis);
    WorkList<float> lengths;
    for (const RectTransform* child : children) {
        lengths.push_back(sizesChildren ? PreferredLengthOf(child->GetObject(), axis) : Length(*child, axis));
    }
    if (axis != along) {
        for (std::size_t i = 0; i < children.size(); ++i) {
            const float length = fillsAcross ? inner : lengths[i];
            Place(*children[i], axis, Before(padding, axis) + (inner - length) * ShareOf(align, axis),
                  length);
        }
        return;
    }
    float rest = inner - spacing * static_cast<float>(children.size() - 1);
    for (const float length : lengths)
        rest -= length;
    if (sizesChildren && rest < 0.0f) {
        Shrink(lengths, children, axis, -rest);
        rest = 0.0f;
    } else if (fillsAlong) {
        for (float& length : lengths)
            length = std::max(0.0f, length + rest / static_cast<float>(children.size()));
        rest = 0.0f;
    }
    float start = Before(padding, axis) + rest * ShareOf(align, axis);
    for (std::size_t i = 0; i < children.size(); ++i) {
        const std::size_t next = isReversed ? children.size() - 1 - i : i;
        Place(*children[next], axis, start, lengths[next]);
        start += lengths[next] + spacing;
    }
}

std::optional<float> LineLayout::PreferredLength(int axis) const {
    float sum = 0.0f, longest = 0.0f;
    const ChildrenToPlace children(GetObject());
    for (const RectTransform* child : children) {
        const float length =
            sizesChildren ? PreferredLengthOf(child->GetObject(), axis) : Length(*child, axis);
        sum += length;
        longest = std::max(longest, length);
    }
    if (!children.empty()) sum += spacing * static_cast<float>(children.size() - 1);
    return (axis == along ? sum : longest) + Both(padding, axis);
}

// ---- Grids

int GridLayout::ColumnCount() const {
    if (columns > 0) return columns;
    const float inner = GetObject().Rect()->Width() - Both(padding, 0);
    return std::max(1, Floor((inner + spacing.x) / std::max(1.0f, cellSize.x + spacing.x)));
}

void GridLayout::Settle(int axis) {
    const ChildrenToPlace children(GetObject());
    const int perLine = ColumnCount(), count = static_cast<int>(children.size());
    const int lines = axis == 0 ? std::min(perLine, count) : (count + perLine - 1) / perLine;
    const float size = Along(cellSize, axis), step = size + Along(spacing, axis);
    const float taken = static_cast<float>(lines) * step - Along(spacing, axis);
    const float rest = Length(*GetObject().Rect(), axis) - Both(padding, axis) - taken;
    const float start = Before(padding, axis) + rest * ShareOf(align, axis);
    const int firstOfLast = count - (count - 1) % perLine - 1;
    const float missing = static_cast<float>(perLine - (count - firstOfLast)) * step;
    for (int i = 0; i < count; ++i) {
        const int line = axis == 0 ? i % perLine : i / perLine;
        const bool isInShortLine = axis == 0 && i >= firstOfLast && firstOfLast > 0;
        const float indent = isInShortLine ? missing * ShareOf(align, axis) : 0.0f;
        Place(*children[static_cast<std::size_t>(i)], axis, start + indent + static_cast<float>(line) * step,
              size);
    }
}

std::optional<float> GridLayout::PreferredLength(int axis) const {
    const int count = static_cast<int>(ChildrenToPlace(GetObject()).size());
    const int perLine = ColumnCount();
    const int lines = axis == 0 ? std::min(perLine, count) : (count + perLine - 1) / perLine;
    const float taken = static_cast<float>(lines) * (Along(cellSize, axis) + Along(spacing, axis));
    return std::max(0.0f, taken - Along(spacing, axis)) + Both(padding, axis);
}

void ContentFitter::Settle(int axis) {
    if (axis == 0 ? !fitsWidth : !fitsHeight) return;
    RectTransform& rect = *GetObject().Rect();
    const float length = PreferredLengthOf(GetObject(), axis);
    if (length == Length(rect, axis)) return;
    axis == 0 ? rect.SetWidth(length) : rect.SetHeight(length);
}

// ---- Padding in templates

std::string FieldText<Padding>::Write(const Padding& padding) {
    return NumberText(padding.left) + ", " + NumberText(padding.top) + ", " + NumberText(padding.right) +
           ", " + NumberText(padding.bottom);
}

bool FieldText<Padding>::Read(std::string_view text, Padding& padding, const FieldContext& context) {
    std::vector<float> sides;
    if (!FieldText<std::vector<float>>::Read(text, sides, context)) return false;
    if (sides.size() == 1) sides.resize(4, sides[0]);
    if (sides.size() != 4) return false;
    padding = {sides[0], sides[1], sides[2], sides[3]};
    return true;
}
