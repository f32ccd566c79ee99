/*
 * Shares out rectangles on the pages of a texture array and writes pixels into them. Taking and
 * freeing only change the list of free rectangles, and may count more pages than the array has.
 * `Grow` deletes the array, and the next `Bind` creates it with the new number of layers. In each
 * group of four layers the first holds the smaller copies, and the other three hold full pages.
 */
#include "engine/draw/TexturePages.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cassert>

#include "engine/draw/Halve.h"

namespace {

// Rounds up to a multiple of 4, so 5 becomes 8 and 8 stays 8. Places then begin at whole pixels
// even in the copy of a quarter of the size.
constexpr int AlignedUp(int value) {
    return (value + 3) / 4 * 4;
}

}  // namespace

TexturePages& AllTexturePages() {
    static TexturePages pages;
    return pages;
}

/// Returns the smallest free place that holds the picture, so that large ones stay whole for large pictures.
std::vector<TexturePlace>::iterator TexturePages::FindRoom(int width, int height) {
    auto best = free.end();
    for (auto room = free.begin(); room != free.end(); ++room) {
        if (room->width < width || room->height < height) continue;
        if (best == free.end() || room->width * room->height < best->width * best->height) best = room;
    }
    if (best != free.end()) return best;
    // Nothing fits, so a whole new page becomes free. Its number may lie beyond the array until
    // `Grow` is called.
    return free.insert(free.end(), {pagesInUse++, 0, 0, PageWidth, PageHeight});
}

/// Takes the corner of a free place. The rest becomes two free places, cut so that one of them is as large as
/// possible.
TexturePlace TexturePages::Take(int width, int height) {
    width = AlignedUp(width);
    height = AlignedUp(height);
    assert(width <= PageWidth && height <= PageHeight);
    const auto found = FindRoom(width, height);
    // Copied, as erasing makes the iterator invalid.
    const TexturePlace room = *found;
    free.erase(found);
    TexturePlace beside{room.page, room.x + width, room.y, room.width - width, height};
    TexturePlace above{room.page, room.x, room.y + height, width, room.height - height};
    // Compares the two rests as if each got the corner they share. For 512 x 512 out of a whole
    // page, that is 1536 x 2560 beside against 2048 x 2048 above. The second is larger, so the
    // upper rest gets the full width and the one beside keeps a height of 512.
    if (beside.width * room.height > above.height * room.width) {
        beside.height = room.height;
    } else {
        above.width = room.width;
    }
    for (const TexturePlace& spare : {beside, above}) {
        if (spare.width > 0 && spare.height > 0) free.push_back(spare);
    }
    return {room.page, room.x, room.y, width, height};
}

void TexturePages::Free(TexturePlace place) {
    for (auto other = free.begin(); other != free.end();) {
        // Two places join only along a whole common edge, so that the result is a rectangle again.
        const bool isBeside = other->page == place.page && other->y == place.y &&
                              other->height == place.height &&
                              (other->x + other->width == place.x || place.x + place.width == other->x);
        const bool isAbove = other->page == place.page && other->x == place.x &&
                             other->width == place.width &&
                             (other->y + other->height == place.y || place.y + place.height == other->y);
        if (!isBeside && !isAbove) {
            ++other;
            continue;
        }
        place = {place.page, std::min(place.x, other->x), std::min(place.y, other->y),
                 place.width + (isBeside ? other->width : 0), place.height + (isAbove ? other->height : 0)};
        free.erase(other);
        // The larger place may now fit to one that was passed over before, so the search starts
        // anew.
        other = free.begin();
    }
    free.push_back(place);
}

void TexturePages::DropNewPages() {
    std::erase_if(free, [this](const TexturePlace& place) { return place.page >= capacity; });
    pagesInUse = std::min(pagesInUse, capacity);
}

void TexturePages::Clear() {
    free.clear();
    pagesInUse = 0;
}

void TexturePages::Grow() {
    glDeleteTextures(1, &texture);
    // Zero makes `Bind` create the array again, with the new capacity.
    texture = 0;
    capacity = pagesInUse;
}

TexturePlace TexturePages::CopyOf(const TexturePlace& place, int copy) {
    // Page 4 is the second of its group: its pictures lie in layer 6 and their copies in layer 4.
    // There the half copies begin at x 1024, y 0, and the quarter copies at x 1536, y 1280.
    const int shared = place.page / 3 * 4, number = place.page % 3;
    if (copy == 0) return {shared + 1 + number, place.x, place.y};
    // A quarter of the shared page holds all of one page at half its size. The last quarter is divided in the
    // same way.
    const int x = number % 2 * PageWidth + place.x, y = number / 2 * PageHeight + place.y;
    if (copy == 1) return {shared, x / 2, y / 2};
    return {shared, PageWidth / 2 + x / 4, PageHeight / 2 + y / 4};
}

void TexturePages::Write(const TexturePlace& place, int x, int y, int width, int height, Pixels pixels) {
    Bind();
    for (int copy = 0; copy < Copies; ++copy) {
        // Each copy is made from the one before, so they must be written in this order.
        if (copy > 0) Halve(pixels, width, height);
        const TexturePlace at = CopyOf(place, copy);
        glTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, at.x + (x >> copy), at.y + (y >> copy), at.page, width,
                        height, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    }
}

void TexturePages::Bind() {
    if (texture != 0) return glBindTexture(GL_TEXTURE_2D_ARRAY, texture);
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D_ARRAY, texture);
    // One more layer for every three pages, rounded up: 3 pages need 4 layers, 4 pages need 6.
    const int shared = (capacity + 2) / 3;
    glTexStorage3D(GL_TEXTURE_2D_ARRAY, 1, GL_RGBA8, PageWidth, PageHeight, capacity + shared);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}
