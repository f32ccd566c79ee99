#include "tools/content/Drawing.h"

#include <cairo.h>
#include <librsvg/rsvg.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <memory>
#include <stdexcept>
#include <vector>

#include "engine/base/Numbers.h"
#include "engine/draw/TexturePages.h"
#include "tools/content/Files.h"

namespace {

constexpr int StandInSize = 128;

template <auto Release>
struct Releaser {
    template <class T>
    void operator()(T* object) const {
        Release(object);
    }
};
using Svg = std::unique_ptr<RsvgHandle, Releaser<g_object_unref>>;
using Surface = std::unique_ptr<cairo_surface_t, Releaser<cairo_surface_destroy>>;
using Pen = std::unique_ptr<cairo_t, Releaser<cairo_destroy>>;

[[noreturn]] void Throw(GError* error) {
    std::string text = error ? error->message : "can't be drawn";
    g_clear_error(&error);
    text.erase(text.find_last_not_of('\n') + 1);
    throw std::runtime_error(text);
}

Svg Parse(const std::string& text) {
    GError* error = nullptr;
    Svg svg(rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &error));
    if (!svg) Throw(error);
    return svg;
}

RsvgRectangle Canvas(RsvgHandle* svg) {
    gboolean hasWidth, hasHeight, hasViewBox;
    RsvgLength width, height;
    RsvgRectangle viewBox;
    rsvg_handle_get_intrinsic_dimensions(svg, &hasWidth, &width, &hasHeight, &height, &hasViewBox, &viewBox);
    if (!hasViewBox || viewBox.width <= 0.0 || viewBox.height <= 0.0)
        throw std::runtime_error("has no viewBox");
    return viewBox;
}

std::uint32_t ColourAt(const unsigned char* row, int x) {
    std::uint32_t colour;
    std::memcpy(&colour, row + x * 4, 4);
    return colour;
}

/// Copies a part of the picture. Cairo stores a pixel as one number 0xAARRGGBB, upper row first; the game
/// stores bytes R, G, B, A, lower row first.
Pixels Cut(cairo_surface_t* surface, int x, int y, int width, int height) {
    const unsigned char* const data = cairo_image_surface_get_data(surface);
    const int stride = cairo_image_surface_get_stride(surface);
    Pixels pixels(std::size_t(width) * height * 4);
    std::uint8_t* byte = pixels.data();
    for (int row = y + height - 1; row >= y; --row) {
        for (int column = x; column < x + width; ++column) {
            const std::uint32_t colour = ColourAt(data + std::ptrdiff_t(row) * stride, column);
            for (const int shift : {16, 8, 0, 24})
                *byte++ = static_cast<std::uint8_t>(colour >> shift);
        }
    }
    return pixels;
}

struct PixelBox {
    int left, top, right, bottom;  // right and bottom are the first pixels outside
};

/// Finds the part that isn't empty, and one more pixel around it, so that a turned picture has soft edges.
PixelBox Trim(cairo_surface_t* surface) {
    const int width = cairo_image_surface_get_width(surface),
              height = cairo_image_surface_get_height(surface);
    const int stride = cairo_image_surface_get_stride(surface);
    const unsigned char* const data = cairo_image_surface_get_data(surface);
    PixelBox box{width, height, 0, 0};
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            const std::uint32_t colour = ColourAt(data + std::ptrdiff_t(y) * stride, x);
            if (colour >> 24 == 0) continue;
            box = {std::min(box.left, x), std::min(box.top, y), std::max(box.right, x + 1),
                   std::max(box.bottom, y + 1)};
        }
    }
    if (box.right == 0) return {0, 0, 1, 1};
    return {std::max(box.left - 1, 0), std::max(box.top - 1, 0), std::min(box.right + 1, width),
            std::min(box.bottom + 1, height)};
}

/// A picture has to fit onto a page of textures, together with the edge around it.
void CheckSize(const SpriteIndex::Entry& entry) {
    constexpr int Width = TexturePages::PageWidth - 2 * SpriteIndex::Edge,
                  Height = TexturePages::PageHeight - 2 * SpriteIndex::Edge;
    if (entry.width <= Width && entry.height <= Height) return;
    throw std::runtime_error("has more than " + std::to_string(Width) + " x " + std::to_string(Height) +
                             " pixels");
}

Raster Draw(const Drawing& drawing) {
    const Svg svg = Parse(drawing.svg);
    const RsvgRectangle canvas = Canvas(svg.get());
    const float scale = drawing.scale, margin = std::ceil(drawing.margin * scale);
    const Vec2 size{float(canvas.width), float(canvas.height)};
    const int width = Ceiling(size.x * scale + 2 * margin), height = Ceiling(size.y * scale + 2 * margin);
    const Surface surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height));
    const Pen pen(cairo_create(surface.get()));
    const RsvgRectangle place{margin, margin, canvas.width * scale, canvas.height * scale};
    GError* error = nullptr;
    if (!rsvg_handle_render_document(svg.get(), pen.get(), &place, &error)) Throw(error);
    cairo_surface_flush(surface.get());

    const PixelBox box = Trim(surface.get());
    Raster raster;
    SpriteIndex::Entry& entry = raster.entry;
    entry.width = box.right - box.left;
    entry.height = box.bottom - box.top;
    CheckSize(entry);
    entry.size = size;
    entry.drawn = {(float(box.left) - margin) / scale, size.y - (float(box.bottom) - margin) / scale};
    entry.pivot = size * 0.5f;
    if (drawing.pivot) {
        entry.pivot = {drawing.pivot->x - float(canvas.x), size.y - (drawing.pivot->y - float(canvas.y))};
    }
    raster.pixels = Cut(surface.get(), box.left, box.top, entry.width, entry.height);
    return raster;
}

std::uint8_t AlphaAt(const Raster& raster, int x, int y) {
    return raster.pixels[(std::size_t(y) * raster.entry.width + x) * 4 + 3];
}

/// Returns the largest box of opaque pixels. Where it doesn't end at the picture's own edge, it keeps away
/// from clear ones, which the smaller copies of the picture mix in.
Rect FindOpaquePart(const Raster& raster) {
    constexpr int Mixed = 6;      // how far a pixel spreads in a copy of a quarter of the size
    constexpr int Smallest = 24;  // less than this hides nothing of note
    const int width = raster.entry.width, height = raster.entry.height;
    std::vector<int> heights(std::size_t(width) +
                             1);  // how many opaque pixels lie above each other; the last: 0
    std::vector<int> open;        // columns whose boxes still grow, lower ones first
    int best = 0;
    Rect box;
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x)
            heights[std::size_t(x)] = AlphaAt(raster, x, y) == 255 ? heights[std::size_t(x)] + 1 : 0;
        open.clear();
        for (int x = 0; x <= width; ++x) {
            while (!open.empty() && heights[std::size_t(open.back())] >= heights[std::size_t(x)]) {
                const int high = heights[std::size_t(open.back())];
                open.pop_back();
                const int from = open.empty() ? 0 : open.back() + 1;
                if (high * (x - from) <= best) continue;
                best = high * (x - from);
                box = {float(from), float(y + 1 - high), float(x - from), float(high)};
            }
            open.push_back(x);
        }
    }
    const float left = box.x > 0 ? Mixed : 0, right = box.Right() < float(width) ? Mixed : 0;
    const float bottom = box.y > 0 ? Mixed : 0, top = box.Top() < float(height) ? Mixed : 0;
    box = {box.x + left, box.y + bottom, box.width - left - right, box.height - bottom - top};
    return box.width < Smallest || box.height < Smallest ? Rect{} : box;
}

/// Returns whether a nine-slice picture has nothing between its borders.
bool HasEmptyMiddle(const Raster& raster) {
    const SpriteIndex::Entry& entry = raster.entry;
    if (entry.left + entry.right == 0.0f || entry.top + entry.bottom == 0.0f) return false;
    const auto pixel = [&](float place, float drawn, int size) {
        return std::clamp(int(std::lround((place - drawn) * entry.scale)), 0, size);
    };
    const int left = pixel(entry.left, entry.drawn.x, entry.width),
              right = pixel(entry.size.x - entry.right, entry.drawn.x, entry.width),
              bottom = pixel(entry.bottom, entry.drawn.y, entry.height),
              top = pixel(entry.size.y - entry.top, entry.drawn.y, entry.height);
    for (int y = bottom; y < top; ++y) {
        for (int x = left; x < right; ++x) {
            if (AlphaAt(raster, x, y) > 0) return false;
        }
    }
    return true;
}

/// Makes a checked picture in a colour that the game uses nowhere else.
Raster StandIn(const Drawing& drawing) {
    Raster raster;
    SpriteIndex::Entry& entry = raster.entry;
    entry.width = entry.height = StandInSize;
    entry.size = Vec2{StandInSize, StandInSize} / drawing.scale;
    entry.pivot = entry.size * 0.5f;
    for (int i = 0; i < StandInSize * StandInSize; ++i) {
        const bool isDark = (i / 16 + i / (StandInSize * 16)) % 2;
        for (const int channel : {isDark ? 60 : 255, 0, isDark ? 60 : 255, 255}) {
            raster.pixels.push_back(static_cast<std::uint8_t>(channel));
        }
    }
    return raster;
}

}  // namespace

std::uint64_t Drawing::Source() const {
    std::uint64_t source = HashOf(svg, Recipe);
    for (const float value : {scale, margin, left, right, top, bottom, pivot ? 1.0f : 0.0f,
                              pivot.value_or(Vec2{}).x, pivot.value_or(Vec2{}).y}) {
        source = HashOf(NumberText(value), source);
    }
    return source;
}

Raster Rasterise(const Drawing& drawing) {
    Raster raster;
    try {
        raster = Draw(drawing);
    } catch (const std::exception& problem) {
        raster = StandIn(drawing);
        raster.fault = drawing.file + ": " + problem.what();
    }
    SpriteIndex::Entry& entry = raster.entry;
    entry.name = drawing.name;
    entry.scale = drawing.scale;
    entry.left = drawing.left;
    entry.right = drawing.right;
    entry.top = drawing.top;
    entry.bottom = drawing.bottom;
    entry.opaque = FindOpaquePart(raster);
    entry.isHollow = HasEmptyMiddle(raster) ? 1 : 0;
    // A stand-in has no source, so the next build draws the picture again.
    if (raster.fault.empty()) entry.source = drawing.Source();
    return raster;
}
