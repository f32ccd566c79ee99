#include "engine/draw/Texture.h"

#include <utility>

#include "engine/draw/TexturePages.h"
#include "engine/system/Window.h"

/// Room in the pages, given back at the end.
struct Texture::Held {
    TexturePages::Place place;

    Held(int width, int height) : place(AllTexturePages().Take(width, height)) {}
    ~Held() { AllTexturePages().Free(place); }
};

Texture::Texture(int width, int height) : width(width), height(height) {}

Texture::Texture(int width, int height, Pixels pixels)
    : Texture(width, height, [pixels = std::move(pixels)]() mutable { return std::move(pixels); }) {}

Texture::Texture(int width, int height, std::function<Pixels()> load)
    : width(width), height(height), load(std::move(load)) {}

Texture::~Texture() = default;

void Texture::Prepare() {
    if (!load) return;
    loading =
        std::async(std::launch::async, [load = std::exchange(load, nullptr), width = width, height = height] {
            return PictureLevels::Of(load(), width, height);
        });
}

void Texture::Place() {
    if (!Window::IsOpen()) return;
    isPlaced = true;
    held = std::make_unique<Held>(width, height);
    constexpr float PageWidth = TexturePages::PageWidth, PageHeight = TexturePages::PageHeight;
    const TexturePages::Place& place = held->place;
    spot.page = place.page;
    spot.scale = {static_cast<float>(width) / PageWidth, static_cast<float>(height) / PageHeight};
    spot.offset = {static_cast<float>(place.x) / PageWidth, static_cast<float>(place.y) / PageHeight};
    if (!loading.valid()) Prepare();
    if (loading.valid()) AllTexturePages().Write(place, 0, 0, width, height, loading.get());
}

void Texture::Write(int x, int y, int partWidth, int partHeight, Pixels pixels) {
    if (!isPlaced) Place();
    if (!held) return;
    AllTexturePages().Write(held->place, x, y, partWidth, partHeight,
                            PictureLevels::Of(std::move(pixels), partWidth, partHeight));
}
