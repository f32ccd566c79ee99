#pragma once

#include <vector>

#include "engine/draw/Texture.h"

/// The textures in use, in an array of equal pages on the graphics card, so that everything that can be seen
/// is drawn in one call. The pages fill up with what is drawn, and are emptied as a whole.
class TexturePages {
public:
    static constexpr int PageWidth = 2048;
    static constexpr int PageHeight = 2560;
    /// Every screen of the game fits into these. A page takes 27 MB, so they are most of the game's memory,
    /// and of its start where the processor draws.
    static constexpr int UsualPages = 3;

    /// Finds room for a picture of at most a page. It may lie on a page that the array doesn't have yet;
    /// `Grow` then adds it.
    TexturePlace Take(int width, int height);
    bool IsOverfull() const { return pagesInUse > capacity; }
    /// Frees all room.
    void Clear();
    /// Makes the array as long as the pages in use. Its contents are lost.
    void Grow();
    int Capacity() const { return capacity; }

    /// Loads pixels into a place. `x` and `y` count within the place and are multiples of 4, so that the
    /// smaller copies stay aligned.
    void Write(const TexturePlace& place, int x, int y, int width, int height, Pixels pixels);
    void Bind();

private:
    std::vector<TexturePlace>::iterator FindRoom(int width, int height);

    unsigned texture = 0;
    int capacity = UsualPages;
    int pagesInUse = 0;
    std::vector<TexturePlace> free;
};

/// Returns the only set of pages, as there is only one window. It is used only while that is open.
TexturePages& AllTexturePages();
