#include "engine/draw/HiddenPaint.h"

#include <algorithm>
#include <cmath>
#include <span>

namespace {

// Graphics is painted in blocks of pixels. Cuts between them leave no gap, and nothing is painted twice.
constexpr float CellPixels = 4.0f;
constexpr int Large = 50;  // cells; only what is so large is cut, and only around what is so large
constexpr Color NoVeil{0.0f, 0.0f, 0.0f, 0.0f};

int CellAt(float place, int count) {
    return static_cast<int>(std::clamp(place, 0.0f, static_cast<float>(count)));
}

/// Returns the bits of one word of a row that lie in the columns from `left` up to `right`.
std::uint64_t Mask(int word, int left, int right) {
    const int from = std::clamp(left - word * 64, 0, 64), to = std::clamp(right - word * 64, 0, 64);
    if (from >= to) return 0;
    return (to - from == 64 ? ~0ull : (1ull << (to - from)) - 1) << from;
}

}  // namespace

/// Returns what it takes to paint so many triangles there, in cells. Those on a box's diagonal are painted
/// twice, and each triangle takes about as long as a cell.
int HiddenPaint::Cells::Work(int triangles) const {
    return Count() + std::max(right - left, top - bottom) + triangles;
}

void HiddenPaint::Drop(DrawList& list, const Rect& newVisible, Vec2 screen) {
    Begin(newVisible, screen);
    bool isAnyHidden = false;
    std::size_t end = list.indices.size(), endPoint = list.points.size();
    for (std::size_t i = list.shapes.size(); i-- > 0;) {
        const DrawList::Shape& shape = list.shapes[i];
        const auto triangles = static_cast<int>(end - shape.firstIndex) / 3;
        const auto points = std::span(list.points).subspan(shape.firstPoint, endPoint - shape.firstPoint);
        Rest rest;
        if (IsVeil(points, std::span(list.points).first(shape.firstPoint))) {
            AddVeil(points[0].color);
            rest.isWhole = false;
        } else if (triangles > 0) {
            rest = FindRest(list.Bounds(shape.firstIndex, end), triangles);
            PaintBelowVeils(points);
        }
        rests.push_back(rest);
        isAnyHidden |= !rest.isWhole;
        if (shape.covered.width > 0.0f) Cover(Filled(shape.covered));
        end = shape.firstIndex;
        endPoint = shape.firstPoint;
    }
    if (isAnyHidden) Rebuild(list);
}

void HiddenPaint::Begin(const Rect& newVisible, Vec2 screen) {
    visible = newVisible;
    cellSize = {visible.width * CellPixels / screen.x, visible.height * CellPixels / screen.y};
    columns = static_cast<int>(std::ceil(screen.x / CellPixels));
    rows = static_cast<int>(std::ceil(screen.y / CellPixels));
    wordsPerRow = (columns + 63) / 64;
    covered.assign(static_cast<std::size_t>(rows * wordsPerRow), 0);
    widelyCovered.assign(covered.size(), 0);
    rests.clear();
    parts.clear();
    veil = NoVeil;
}

/// Returns whether the shape colours the whole screen evenly. A veil over added light has to be painted: that
/// ends at white before it is veiled.
bool HiddenPaint::IsVeil(std::span<const DrawList::Point> corners,
                         std::span<const DrawList::Point> below) const {
    if (corners.size() != 4 || corners[0].channel != DrawList::SolidChannel) return false;
    const Vec2 low = corners[0].position, high = corners[2].position;
    const bool isUpright =
        corners[1].position == Vec2{high.x, low.y} && corners[3].position == Vec2{low.x, high.y};
    const bool isOneColor = std::ranges::all_of(corners, [&](const DrawList::Point& corner) {
        return std::ranges::equal(corner.color, corners[0].color);
    });
    const Vec2 slack = cellSize / (4.0f * CellPixels);  // a pixel is painted when its middle is covered
    const bool fillsScreen = low.x <= visible.x + slack.x && low.y <= visible.y + slack.y &&
                             high.x >= visible.Right() - slack.x && high.y >= visible.Top() - slack.y;
    return isUpright && isOneColor && fillsScreen &&
           (corners[0].color[3] == 255 || std::ranges::none_of(below, IsLight));
}

bool HiddenPaint::IsLight(const DrawList::Point& point) {
    return point.color[3] == 0 && (point.color[0] | point.color[1] | point.color[2]) != 0;
}

void HiddenPaint::AddVeil(const std::uint8_t (&color)[4]) {
    const float share = (1.0f - veil.a) / 255.0f;
    veil = {veil.r + share * static_cast<float>(color[0]), veil.g + share * static_cast<float>(color[1]),
            veil.b + share * static_cast<float>(color[2]), veil.a + share * static_cast<float>(color[3])};
}

Color HiddenPaint::BelowVeils(Color color) const {
    const float left = 1.0f - veil.a;
    return {left * color.r + veil.r, left * color.g + veil.g, left * color.b + veil.b, 1.0f};
}

void HiddenPaint::PaintBelowVeils(std::span<DrawList::Point> points) const {
    if (veil == NoVeil) return;
    const auto byte = [](float value) { return static_cast<std::uint8_t>(value + 0.5f); };
    const std::uint8_t added[] = {byte(255.0f * veil.r), byte(255.0f * veil.g), byte(255.0f * veil.b)};
    for (DrawList::Point& point : points) {
        for (std::size_t i = 0; i < 3; ++i) {
            point.color[i] = byte((1.0f - veil.a) * static_cast<float>(point.color[i]));
            point.veil[i] = added[i];
        }
    }
}

/// Returns the cells that the box touches.
HiddenPaint::Cells HiddenPaint::Touched(const Rect& box) const {
    return {CellAt((box.x - visible.x) / cellSize.x, columns), CellAt((box.y - visible.y) / cellSize.y, rows),
            CellAt(std::ceil((box.Right() - visible.x) / cellSize.x), columns),
            CellAt(std::ceil((box.Top() - visible.y) / cellSize.y), rows)};
}

/// Returns the cells that lie in the box as a whole, and a little within it: whether a pixel on its very edge
/// is painted depends on rounding. Those that stick out of the screen need only be filled up to its edge.
HiddenPaint::Cells HiddenPaint::Filled(const Rect& box) const {
    constexpr float Margin = 0.02f;  // cells
    const Vec2 low{(box.x - visible.x) / cellSize.x, (box.y - visible.y) / cellSize.y};
    const Vec2 high{(box.Right() - visible.x) / cellSize.x, (box.Top() - visible.y) / cellSize.y};
    return {low.x <= 0.0f ? 0 : CellAt(std::ceil(low.x + Margin), columns),
            low.y <= 0.0f ? 0 : CellAt(std::ceil(low.y + Margin), rows),
            box.Right() >= visible.Right() ? columns : CellAt(std::floor(high.x - Margin), columns),
            box.Top() >= visible.Top() ? rows : CellAt(std::floor(high.y - Margin), rows)};
}

bool HiddenPaint::IsCovered(const Cells& cells) const {
    for (int word = cells.left / 64; word * 64 < cells.right; ++word) {
        const std::uint64_t mask = Mask(word, cells.left, cells.right);
        for (int row = cells.bottom; row < cells.top; ++row) {
            if ((covered[static_cast<std::size_t>(row * wordsPerRow + word)] & mask) != mask) return false;
        }
    }
    return true;
}

void HiddenPaint::Cover(const Cells& cells) {
    const bool isLarge = cells.Count() >= Large;
    for (int word = cells.left / 64; word * 64 < cells.right; ++word) {
        const std::uint64_t mask = Mask(word, cells.left, cells.right);
        for (int row = cells.bottom; row < cells.top; ++row) {
            const auto at = static_cast<std::size_t>(row * wordsPerRow + word);
            covered[at] |= mask;
            if (isLarge) widelyCovered[at] |= mask;
        }
    }
}

HiddenPaint::Rest HiddenPaint::FindRest(const Rect& bounds, int triangles) {
    const Cells cells = Touched(bounds);
    if (IsCovered(cells)) return {.isWhole = false};
    if (cells.Count() < Large) return {};
    const std::size_t first = parts.size();
    AddParts(cells);
    int work = 0;
    for (const Cells& part : std::span(parts).subspan(first))
        work += part.Work(triangles);
    if (work >= cells.Work(triangles)) {
        parts.resize(first);
        return {};
    }
    return {false, static_cast<std::uint32_t>(first), static_cast<std::uint32_t>(parts.size())};
}

/// Adds the boxes that cover all open ones of the cells, as high as possible.
void HiddenPaint::AddParts(const Cells& cells) {
    const std::size_t first = parts.size();
    const auto isOpen = [&](int row, int column) {
        return (widelyCovered[static_cast<std::size_t>(row * wordsPerRow + column / 64)] >> (column % 64) &
                1) == 0;
    };
    const auto isLikeNext = [&](int row) {
        for (int word = cells.left / 64; word * 64 < cells.right; ++word) {
            const std::size_t at = static_cast<std::size_t>(row * wordsPerRow + word);
            const std::uint64_t difference =
                widelyCovered[at] ^ widelyCovered[at + static_cast<std::size_t>(wordsPerRow)];
            if (difference & Mask(word, cells.left, cells.right)) return false;
        }
        return true;
    };
    for (int bottom = cells.bottom, top; bottom < cells.top; bottom = top) {
        for (top = bottom + 1; top < cells.top && isLikeNext(top - 1);)
            ++top;
        for (int left = cells.left, right; left < cells.right; left = right) {
            for (right = left + 1; right < cells.right && isOpen(bottom, right) == isOpen(bottom, left);)
                ++right;
            if (!isOpen(bottom, left)) continue;
            const auto isBelow = [&](const Cells& part) {
                return part.top == bottom && part.left == left && part.right == right;
            };
            const auto below =
                std::find_if(parts.begin() + static_cast<std::ptrdiff_t>(first), parts.end(), isBelow);
            if (below != parts.end()) {
                below->top = top;
            } else {
                parts.push_back({left, bottom, right, top});
            }
        }
    }
}

Rect HiddenPaint::PlaceOf(const Cells& cells) const {
    const Vec2 low{visible.x + static_cast<float>(cells.left) * cellSize.x,
                   visible.y + static_cast<float>(cells.bottom) * cellSize.y};
    const Vec2 high{visible.x + static_cast<float>(cells.right) * cellSize.x,
                    visible.y + static_cast<float>(cells.top) * cellSize.y};
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

/// Writes the indices anew, without what is hidden. Most shapes are whole, so neighbours are copied together.
void HiddenPaint::Rebuild(DrawList& list) {
    indices.swap(list.indices);
    list.indices.clear();
    std::size_t firstKept = 0;
    const auto keepUntil = [&](std::size_t end) {
        const auto begin = indices.begin();
        list.indices.insert(list.indices.end(), begin + static_cast<std::ptrdiff_t>(firstKept),
                            begin + static_cast<std::ptrdiff_t>(end));
    };
    for (std::size_t i = 0; i < list.shapes.size(); ++i) {
        const Rest& rest = rests[list.shapes.size() - 1 - i];
        if (rest.isWhole) continue;
        const std::size_t first = list.shapes[i].firstIndex,
                          end = i + 1 < list.shapes.size() ? list.shapes[i + 1].firstIndex : indices.size();
        keepUntil(first);
        firstKept = end;
        for (std::uint32_t part = rest.firstPart; part < rest.lastPart; ++part) {
            for (std::size_t corner = first; corner < end; corner += 3)
                list.AddClipped(&indices[corner], PlaceOf(parts[part]));
        }
    }
    keepUntil(indices.size());
}
