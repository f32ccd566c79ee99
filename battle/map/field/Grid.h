/*
 * Keeps a table of cells in one flat vector, so that whole-table passes can run over the iterators
 * or Data().
 */
#pragma once

#include <cstddef>
#include <utility>
#include <vector>

/// A value for each cell, row by row from the bottom.
template <class T>
class Grid {
public:
    Grid() = default;
    Grid(int height, int width, T value = {})
        : height(height), width(width), cells(static_cast<std::size_t>(height) * width, value) {}

    int Height() const { return height; }
    int Width() const { return width; }
    bool Has(int row, int col) const { return row >= 0 && row < height && col >= 0 && col < width; }
    // Checks nothing, so call Has first where a cell may lie outside: in a grid 10 wide, row 2,
    // column 3 is place 23, but column 10 of row 2 is place 30, the first cell of row 3.
    std::size_t PlaceOf(int row, int col) const { return static_cast<std::size_t>(row) * width + col; }

    decltype(auto) operator()(int row, int col) { return cells[PlaceOf(row, col)]; }
    decltype(auto) operator()(int row, int col) const { return cells[PlaceOf(row, col)]; }
    void Fill(T value) { cells.assign(cells.size(), value); }

    auto begin() { return cells.begin(); }
    auto end() { return cells.end(); }
    auto begin() const { return cells.begin(); }
    auto end() const { return cells.end(); }
    auto Data() { return cells.data(); }
    auto Data() const { return cells.data(); }

private:
    int height = 0;
    int width = 0;
    std::vector<T> cells;
};
