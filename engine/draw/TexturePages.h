#pragma once

#include <vector>

#include "engine/draw/Texture.h"

/// All textures of the game in one array of equal pages on the graphics card, so that everything that can be
/// seen is drawn in one call, whatever it shows. Textures share pages.
class TexturePages {
public:
    static constexpr int PageWidth = 2048;
    static constexpr int PageHeight = 2560;

    /// Whether a picture fits without taking more of the graphics card's memory than the game needs most of
    /// the time.
    bool HasRoom(int width, int height) const;
    /// Room for a picture of at most a page.
    TexturePlace Take(int width, int height);
    void Free(const TexturePlace& place);
    /// `x` and `y` count within the place and are multiples of 4, so that the smaller copies stay aligned.
    void Write(const TexturePlace& place, int x, int y, int width, int height, const PictureLevels& picture);
    void Bind();

private:
    struct Page {
        std::vector<TexturePlace> free;
        int taken = 0;
    };
    struct Room {
        int page = -1;           // none
        std::size_t number = 0;  // among the page's free places
    };
    Room FindRoom(int width, int height) const;
    void Grow();

    unsigned texture = 0;
    int capacity = 0;
    std::vector<Page> pages;
};

/// There is one set of pages, as there is one window. It is used only while that is open.
TexturePages& AllTexturePages();
