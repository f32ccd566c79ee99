#include "engine/draw/TexturePages.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cassert>

namespace {

/// Each pixel the mean of four; colours are premultiplied, so no dark fringe comes in. An odd edge counts
/// twice.
Pixels Halved(const Pixels& pixels, int width, int height) {
    const int halfWidth = (width + 1) / 2, halfHeight = (height + 1) / 2;
    Pixels half(static_cast<std::size_t>(halfWidth) * halfHeight * 4);
    std::uint8_t* to = half.data();
    for (int y = 0; y < halfHeight; ++y) {
        const std::uint8_t* lower = &pixels[static_cast<std::size_t>(2 * y) * width * 4];
        const std::uint8_t* upper = 2 * y + 1 < height ? lower + width * 4 : lower;
        for (int x = 0; x < halfWidth; ++x, lower += 8, upper += 8) {
            const int right = 2 * x + 1 < width ? 4 : 0;
            for (int part = 0; part < 4; ++part) {
                const int sum = lower[part] + lower[right + part] + upper[part] + upper[right + part];
                *to++ = static_cast<std::uint8_t>((sum + 2) / 4);
            }
        }
    }
    return half;
}

constexpr int AlignedUp(int value) {
    return (value + 3) / 4 * 4;
}

}  // namespace

PictureLevels PictureLevels::Of(Pixels pixels, int width, int height) {
    PictureLevels picture{{std::move(pixels)}};
    for (int level = 1; level < Count; ++level) {
        picture.levels[level] = Halved(picture.levels[level - 1], width, height);
        width = (width + 1) / 2;
        height = (height + 1) / 2;
    }
    return picture;
}

TexturePages& AllTexturePages() {
    static TexturePages pages;
    return pages;
}

/// The free place that the picture fills best.
TexturePages::Room TexturePages::FindRoom(int width, int height) const {
    Room best;
    int leastSpare = PageWidth + PageHeight;
    for (const Page& page : pages) {
        for (std::size_t i = 0; i < page.free.size(); ++i) {
            const int spareWidth = page.free[i].width - width, spareHeight = page.free[i].height - height;
            if (spareWidth < 0 || spareHeight < 0 || std::min(spareWidth, spareHeight) >= leastSpare)
                continue;
            leastSpare = std::min(spareWidth, spareHeight);
            best = {page.free[i].page, i};
        }
    }
    return best;
}

bool TexturePages::HasRoom(int width, int height) const {
    constexpr std::size_t UsualPages = 6;
    return pages.size() < UsualPages || FindRoom(AlignedUp(width), AlignedUp(height)).page >= 0;
}

/// Takes the corner of a free place; what is left of that becomes two free ones.
TexturePlace TexturePages::Take(int width, int height) {
    width = AlignedUp(width);
    height = AlignedUp(height);
    assert(width <= PageWidth && height <= PageHeight);
    Room room = FindRoom(width, height);
    if (room.page < 0) {
        room = {static_cast<int>(pages.size()), 0};
        pages.push_back({{{room.page, 0, 0, PageWidth, PageHeight}}, 0});
    }
    Page& page = pages[room.page];
    TexturePlace place = page.free[room.number];
    page.free.erase(page.free.begin() + static_cast<std::ptrdiff_t>(room.number));
    const TexturePlace beside{place.page, place.x + width, place.y, place.width - width, height};
    const TexturePlace above{place.page, place.x, place.y + height, place.width, place.height - height};
    for (const TexturePlace& spare : {beside, above}) {
        if (spare.width > 0 && spare.height > 0) page.free.push_back(spare);
    }
    ++page.taken;
    place.width = width;
    place.height = height;
    return place;
}

void TexturePages::Free(const TexturePlace& place) {
    Page& page = pages[place.page];
    page.free.push_back(place);
    if (--page.taken == 0) page.free = {{place.page, 0, 0, PageWidth, PageHeight}};
}

void TexturePages::Write(const TexturePlace& place, int x, int y, int width, int height,
                         const PictureLevels& picture) {
    Bind();
    for (int level = 0; level < PictureLevels::Count; ++level) {
        glTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, (place.x + x) >> level, (place.y + y) >> level,
                        place.page, width, height, 1, GL_RGBA, GL_UNSIGNED_BYTE,
                        picture.levels[level].data());
        width = (width + 1) / 2;
        height = (height + 1) / 2;
    }
}

void TexturePages::Bind() {
    if (capacity == 0 || static_cast<int>(pages.size()) > capacity) Grow();
    glBindTexture(GL_TEXTURE_2D_ARRAY, texture);
}

/// An array can't get longer: a longer one takes over the pages. That is dear, so it waits until all that a
/// picture of the screen needs has found its place, and after the first picture it grows in large steps.
void TexturePages::Grow() {
    constexpr int Step = 4;
    const int needed = std::max(1, static_cast<int>(pages.size()));
    const int newCapacity = capacity == 0 ? needed : std::max(needed, capacity + Step);
    unsigned longer = 0;
    glGenTextures(1, &longer);
    glBindTexture(GL_TEXTURE_2D_ARRAY, longer);
    glTexStorage3D(GL_TEXTURE_2D_ARRAY, PictureLevels::Count, GL_RGBA8, PageWidth, PageHeight, newCapacity);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);

    GLint framebuffer = 0;
    glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &framebuffer);
    unsigned source = 0;
    glGenFramebuffers(1, &source);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, source);
    for (int page = 0; page < capacity; ++page) {
        for (int level = 0; level < PictureLevels::Count; ++level) {
            glFramebufferTextureLayer(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, texture, level, page);
            glCopyTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, 0, 0, page, 0, 0, PageWidth >> level,
                                PageHeight >> level);
        }
    }
    glBindFramebuffer(GL_READ_FRAMEBUFFER, static_cast<GLuint>(framebuffer));
    glDeleteFramebuffers(1, &source);
    if (texture != 0) glDeleteTextures(1, &texture);
    texture = longer;
    capacity = newCapacity;
}
