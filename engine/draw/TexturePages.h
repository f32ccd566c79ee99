#pragma once

#include <vector>

#include "engine/draw/Texture.h"

/// The textures in use, in an array of equal pages on the graphics card, so that everything that can be seen
/// is drawn in one call. The pages fill up with what is drawn; when they are full, what is no longer seen
/// goes.
///
/// Each picture also has copies of half and a quarter of its size, for when it is drawn small. Three pages
/// share a fourth one for them. They aren't the graphics card's own (mipmaps), as those are chosen anew for
/// every pixel: where the processor draws, that takes a fifth of its time.
class TexturePages {
public:
    static constexpr int PageWidth = 2048;
    static constexpr int PageHeight = 2560;
    /// Every screen of the game fits into these. A page takes 28 MB, so they are most of the game's memory,
    /// and of its start where the processor draws.
    static constexpr int UsualPages = 3;

    /// Finds room for a picture of at most a page. It may lie on a page that the array doesn't have yet;
    /// `Grow` then adds it.
    TexturePlace Take(int width, int height);
    /// Makes a place free again. It grows together with free ones beside it, so that large pictures fit in.
    void Free(TexturePlace place);
    bool IsOverfull() const { return pagesInUse > capacity; }
    /// Forgets the pages that the array doesn't have yet. Nothing may lie on them.
    void DropNewPages();
    /// Frees all room.
    void Clear();
    /// Makes the array as long as the pages in use. Its contents are lost.
    void Grow();
    int Capacity() const { return capacity; }

    static constexpr int Copies = 3;  // with the picture itself
    /// Returns where in the array a picture begins, or its copy of half (1) or a quarter (2) of the size.
    static TexturePlace CopyOf(const TexturePlace& place, int copy);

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
