#pragma once

#include <optional>

#include "engine/base/Registration.h"
#include "engine/ui/RectTransform.h"

// Settles the layouts of all active objects: elements that find their own size and place. The frame loop
// calls this once a frame, before drawing. Call it yourself when you need the result earlier.

void SettleLayouts();
/// Returns the length that an element asks for along an axis (0 across, 1 up): that of its LayoutElement, its
/// layout, its text or its picture; otherwise its present size.
float PreferredLengthOf(const Object& object, int axis);

/// Base of everything that sizes or places elements.
class LayoutController : public Component {
public:
    using Needs = RectTransform;

    /// Sets sizes and places along an axis. First all widths are settled, then all heights, which may depend
    /// on them; parents come before their children.
    virtual void Settle(int axis) = 0;
    /// Returns the length that all its children take together; nothing when it doesn't know.
    virtual std::optional<float> PreferredLength(int /*axis*/) const { return std::nullopt; }

    void OnEnable() override;
    void OnDisable() override;
};

/// The space between a layout's edges and its children.
struct Padding {
    float left = 0.0f;
    float top = 0.0f;
    float right = 0.0f;
    float bottom = 0.0f;
    bool operator==(const Padding&) const = default;
};
template <>
struct FieldText<Padding> : CopiedPlainly<Padding> {
    static std::string Write(const Padding& padding);
    /// Templates write "left, top, right, bottom", or one number for all four.
    static bool Read(std::string_view text, Padding& padding, const FieldContext& context);
};

enum class ChildAlign { TopLeft, Top, TopRight, Left, Middle, Right, BottomLeft, Bottom, BottomRight };
template <>
inline constexpr auto EnumNames<ChildAlign> =
    std::to_array<EnumName<ChildAlign>>({{ChildAlign::TopLeft, "top left"},
                                         {ChildAlign::Top, "top"},
                                         {ChildAlign::TopRight, "top right"},
                                         {ChildAlign::Left, "left"},
                                         {ChildAlign::Middle, "middle"},
                                         {ChildAlign::Right, "right"},
                                         {ChildAlign::BottomLeft, "bottom left"},
                                         {ChildAlign::Bottom, "bottom"},
                                         {ChildAlign::BottomRight, "bottom right"}});

/// Places the children in a row or a column.
class LineLayout : public LayoutController {
public:
    Padding padding;
    float spacing = 0.0f;
    ChildAlign align = ChildAlign::TopLeft;
    /// Gives the children the sizes that they ask for, or less when there is no room, but not less than their
    /// `minSize`. When false, they keep their own.
    bool sizesChildren = false;
    /// Stretches the children to the full height of a row or width of a column.
    bool fillsAcross = false;
    /// Shares the room that is left among the children. With `sizesChildren` this goes by what they ask for;
    /// else by their present sizes, and one that appears later finds the room taken.
    bool fillsAlong = false;
    bool isReversed = false;

    void Settle(int axis) override;
    std::optional<float> PreferredLength(int axis) const override;

protected:
    explicit LineLayout(int along) : along(along) {}

private:
    int along;

    FIELDS(LineLayout, padding, spacing, align, sizesChildren, fillsAcross, fillsAlong, isReversed);
};

class HorizontalLayout final : public LineLayout {
public:
    HorizontalLayout() : LineLayout(0) {}
};

class VerticalLayout final : public LineLayout {
public:
    VerticalLayout() : LineLayout(1) {}
};

/// Places children of one size in lines. A last line that isn't full also follows `align`.
class GridLayout final : public LayoutController {
public:
    Padding padding;
    Vec2 cellSize{172.0f, 180.0f};
    Vec2 spacing{20.0f, 20.0f};
    ChildAlign align = ChildAlign::TopLeft;
    /// How many children a line has; 0 is as many as fit.
    int columns = 0;

    void Settle(int axis) override;
    std::optional<float> PreferredLength(int axis) const override;

private:
    int ColumnCount() const;

    FIELDS(GridLayout, padding, cellSize, spacing, align, columns);
};
REGISTER_COMPONENT(GridLayout);

/// Makes its object as large as its content asks for. On an object that also has a layout, it is settled
/// before that.
class ContentFitter final : public LayoutController {
public:
    bool fitsWidth = false;
    bool fitsHeight = true;

    void Settle(int axis) override;

    FIELDS(ContentFitter, fitsWidth, fitsHeight);
};
REGISTER_COMPONENT(ContentFitter);

/// What an element asks of the layout around it.
class LayoutElement final : public Component {
public:
    bool isIgnored = false;
    /// Keeps the element's size, whatever its content asks for.
    bool keepsSize = false;
    /// The size to ask for. Where it is negative, the content decides.
    Vec2 preferredSize{-1.0f, -1.0f};
    Vec2 minSize;

    FIELDS(LayoutElement, isIgnored, keepsSize, preferredSize, minSize);
};
REGISTER_COMPONENT(LayoutElement);
REGISTER_COMPONENT(HorizontalLayout);
REGISTER_COMPONENT(VerticalLayout);
