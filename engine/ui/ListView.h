#pragma once

#include <functional>
#include <utility>
#include <vector>

#include "engine/base/Registration.h"
#include "engine/ui/ScrollView.h"

/// A long list or grid in a scroll view. Only the cells in sight exist, and are used again and again. They
/// are copies of `cell`, or of the content's first child.
class ListView : public Component {
public:
    /// Fills a cell. Called whenever one comes into sight.
    std::function<void(Object& cell, int index)> fill;

    Ref<Object> cell;
    int cellsPerLine = 1;
    Vec2 spacing{16.0f, 16.0f};
    /// The space before the first and after the last line, and beside the lines.
    Vec2 padding;

    /// Shows `count` cells. Those in sight are filled again and stay where they are, because a finger may
    /// rest on one.
    void Show(int count);
    void Refresh() { Show(count); }
    int Count() const { return count; }
    /// Returns null while the cell is out of sight.
    Object* FindCell(int index) const;
    void ScrollToCell(int index);

    void OnCreate() override;
    void OnLateFrame() override { UpdateCells(); }

private:
    struct Shown {
        int index;
        Ref<Object> object;
    };

    void Prepare();
    void FillAgain();
    void UpdateCells();
    /// Returns the first index in sight, and the one after the last.
    std::pair<int, int> IndicesInSight() const;
    /// Returns the place of a cell's upper left corner in the content.
    Vec2 PlaceOf(int index) const;
    void Take(int index);
    void Place(Object& object, int index) const;
    void Put(Shown& there);

    ScrollView* view = nullptr;
    Vec2 cellSize;
    int count = 0;
    std::vector<Shown> shown;
    std::vector<Ref<Object>> spare;

    FIELDS(ListView, cell, cellsPerLine, spacing, padding);
};
REGISTER_COMPONENT(ListView);
