#pragma once

#include <vector>

#include "engine/draw/Texture.h"

/// All textures of the game in one array of equal pages on the graphics card, so that everything that can be
/// seen is drawn in one call, whatever it shows. Textures share pages.
class TexturePages {
public:
    static constexpr int PageWidth = 2048;
    static constexpr int PageHeight = 2560;

    struct Place {
        int page = 0;
        int x = 0;
        int y = 0;
        int width = 0;
        int height = 0;
    };

    /// Room for a picture of at most a page.
    Place Take(int width, int height);
    void Free(const Place& place);
    /// `x` and `y` count within the place and are multiples of 4, so that the smaller copies stay aligned.
    void Write(const Place& place, int x, int y, int width, int height, const PictureLevels& picture);
    void Bind();

private:
    struct Page {
        std::vector<Place> free;
        int taken = 0;
    };
    void Grow();

    unsigned texture = 0;
    int capacity = 0;
    std::vector<Page> pages;
};

/// There is one set of pages, as there is one window. It is used only while that is open.
TexturePages& AllTexturePages();
