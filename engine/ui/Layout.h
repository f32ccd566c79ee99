#pragma once

#include <optional>

#include "engine/base/Registration.h"
#include "engine/ui/RectTransform.h"

// Elements that find their own size and place. The layouts of all active objects are settled once a frame,
// before drawing; who needs the result earlier calls SettleLayouts.

void SettleLayouts();
/// What an element's content asks for along an axis (0 across, 1 up): its LayoutElement, its layout, its text
/// or its picture; otherwise its present size.
float PreferredLengthOf(const Object& object, int axis);

/// Something that sizes or places elements.
class LayoutController : public Component {
public:
    using Needs = RectTransform;

    /// First the widths of all, then the heights, which may depend on them; those further up in the tree come
    /// first.
    virtual void Settle(int axis) = 0;
    /// What its children take together; nothing when it doesn't know.
    virtual std::optional<float> PreferredLength(int /*axis*/) const { return std::nullopt; }

    void OnEnable() override;
    void OnDisable() override;
};

/// Padding of a layout: left, top, right, bottom.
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
    /// "left, top, right, bottom", or one number for all.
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

/// Children in a row or a column.
class LineLayout : public LayoutController {
public:
    Padding padding;
    float spacing = 0.0f;
    ChildAlign align = ChildAlign::TopLeft;
    /// Gives the children the sizes that they ask for, less when there is no room, down to their `minSize`;
    /// otherwise they keep their own.
    bool sizesChildren = false;
    /// Stretches the children over the whole width of a column or height of a row.
    bool fillsAcross = false;
    /// Shares the room that is left among the children.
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

/// Children of one size in lines; a last line that isn't full follows `align` as well.
class GridLayout final : public LayoutController {
public:
    Padding padding;
    Vec2 cellSize{172.0f, 180.0f};
    Vec2 spacing{20.0f, 20.0f};
    ChildAlign align = ChildAlign::TopLeft;
    /// 0: as many as fit.
    int columns = 0;

    void Settle(int axis) override;
    std::optional<float> PreferredLength(int axis) const override;

private:
    int ColumnCount() const;

    FIELDS(GridLayout, padding, cellSize, spacing, align, columns);
};
REGISTER_COMPONENT(GridLayout);

/// Makes its object as large as its content asks for. Goes before a layout on the same object.
class ContentFitter final : public LayoutController {
public:
    bool fitsWidth = false;
    bool fitsHeight = true;

    void Settle(int axis) override;

    FIELDS(ContentFitter, fitsWidth, fitsHeight);
};
REGISTER_COMPONENT(ContentFitter);

/// What an element wants of the layout around it.
class LayoutElement final : public Component {
public:
    bool isIgnored = false;
    /// Keeps the size that it has, whatever its content asks for.
    bool keepsSize = false;
    /// Negative: as the content asks.
    Vec2 preferredSize{-1.0f, -1.0f};
    Vec2 minSize;

    FIELDS(LayoutElement, isIgnored, keepsSize, preferredSize, minSize);
};
REGISTER_COMPONENT(LayoutElement);
REGISTER_COMPONENT(HorizontalLayout);
REGISTER_COMPONENT(VerticalLayout);
