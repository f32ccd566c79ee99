#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/draw/DrawList.h"

/// Takes out of a draw list what needn't be painted, as painting is most of the work of a frame: what opaque
/// pictures above it hide, and veils, which are boxes of one colour over the whole screen. What lies below a
/// veil is painted in the colours that it has under it.
class HiddenPaint {
public:
    /// `visible` is the part of the world that fills a picture of `screen` pixels.
    void Drop(DrawList& list, const Rect& visible, Vec2 screen);
    /// Returns how an opaque colour looks below all veils of the last list.
    Color BelowVeils(Color color) const;

private:
    /// Some cells of the screen: columns and rows from the first one up to, but without, the last one.
    struct Cells {
        int left, bottom, right, top;

        int Count() const { return (right - left) * (top - bottom); }
        int Work(int triangles) const;
    };
    /// What remains of a shape. Most are whole or gone; large ones are cut into the parts that can be seen.
    struct Rest {
        bool isWhole = true;
        std::uint32_t firstPart = 0, lastPart = 0;
    };

    void Begin(const Rect& visible, Vec2 screen);
    bool IsVeil(std::span<const DrawList::Point> corners, std::span<const DrawList::Point> below) const;
    static bool IsLight(const DrawList::Point& point);
    void AddVeil(const std::uint8_t (&color)[4]);
    void PaintBelowVeils(std::span<DrawList::Point> points) const;
    Cells Touched(const Rect& box) const;
    Cells Filled(const Rect& box) const;
    bool IsCovered(const Cells& cells) const;
    void Cover(const Cells& cells);
    Rest FindRest(const Rect& bounds, int triangles);
    void AddParts(const Cells& cells);
    Rect PlaceOf(const Cells& cells) const;
    void Rebuild(DrawList& list);

    Rect visible;
    Vec2 cellSize;
    Color veil;  // those above in one, its colour multiplied by alpha
    int columns = 0, rows = 0, wordsPerRow = 0;
    std::vector<std::uint64_t> covered;        // a bit for each cell, row by row
    std::vector<std::uint64_t> widelyCovered;  // the same, by large pictures alone
    std::vector<Rest> rests;                   // of each shape, the last one first
    std::vector<Cells> parts;
    std::vector<std::uint32_t> indices;  // work space of Rebuild
};
