#pragma once

#include <vector>

#include "engine/draw/Texture.h"

/// The textures in use, in one array of equal pages on the graphics card, so that everything that can be seen
/// is drawn in one call, whatever it shows. The pages fill up with what is drawn, and are emptied as a whole.
class TexturePages {
public:
    static constexpr int PageWidth = 2048;
    static constexpr int PageHeight = 2560;
    /// Of 27 MB each: most of the game's memory, and of its start where the processor draws. Every screen
    /// fits.
    static constexpr int UsualPages = 3;

    /// Room for a picture of at most a page; if need be on a page that the array doesn't have.
    TexturePlace Take(int width, int height);
    bool IsOverfull() const { return pagesInUse > capacity; }
    /// All room is free again.
    void Clear();
    /// Makes the array as long as the pages in use. What it held is lost.
    void Grow();
    int Capacity() const { return capacity; }

    /// `x` and `y` count within the place and are multiples of 4, so that the smaller copies stay aligned.
    void Write(const TexturePlace& place, int x, int y, int width, int height, Pixels pixels);
    void Bind();

private:
    std::vector<TexturePlace>::iterator FindRoom(int width, int height);

    unsigned texture = 0;
    int capacity = UsualPages;
    int pagesInUse = 0;
    std::vector<TexturePlace> free;
};

/// There is one set of pages, as there is one window. It is used only while that is open.
TexturePages& AllTexturePages();
