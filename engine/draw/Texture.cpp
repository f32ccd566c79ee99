/*
 * Gives pictures a place on the shared pages when they are first drawn, and loads their pixels
 * later, all together before drawing. `placed` lists the textures that own a place, and
 * `areAllLoaded` turns false when one of them joins the list without its pixels. `FinishLoading`
 * writes what is waiting, while the releasing functions take textures off the list and give back
 * their room.
 */
#include "engine/draw/Texture.h"

#include <algorithm>
#include <functional>
#include <utility>
#include <vector>

#include "engine/draw/TexturePages.h"
#include "engine/system/Window.h"

namespace {
std::vector<Texture*> placed;  // those that have a place in the texture pages
bool areAllLoaded = true;
}  // namespace

Texture::Texture(int width, int height, Pixels pixels)
    : Texture(width, height, [pixels = std::move(pixels)] { return pixels; }) {}

Texture::Texture(int width, int height, std::function<Pixels()> load, std::function<Pixels()> loadSmall)
    : size{static_cast<float>(width), static_cast<float>(height)},
      width(width),
      height(height),
      load(std::move(load)) {
    if (!loadSmall) return;
    small = std::make_unique<Texture>((width + 1) / 2, (height + 1) / 2, std::move(loadSmall));
    // Half of the exact size, not of the rounded one: a picture 101 pixels wide gets a small one
    // of 51 whose size is 50.5.
    small->size = size / 2.0f;
}

Texture::~Texture() {
    // The list holds bare pointers, so a texture must leave it before it is gone.
    if (isPlaced) std::erase(placed, this);
}

void Texture::Place() {
    if (!Window::IsOpen()) return;
    place = AllTexturePages().Take(width, height);
    isPlaced = true;
    areAllLoaded = false;
    placed.push_back(this);
    constexpr Vec2 Pixel{1.0f / TexturePages::PageWidth, 1.0f / TexturePages::PageHeight};
    float scale = 1.0f;
    for (int copy = 0; copy < TexturePages::Copies; ++copy, scale /= 2.0f) {
        const TexturePlace at = TexturePages::CopyOf(place, copy);
        spots[static_cast<std::size_t>(copy)] = {
            at.page, Size() * Pixel * scale,
            Vec2{static_cast<float>(at.x), static_cast<float>(at.y)} * Pixel};
    }
}

void Texture::FinishLoading() {
    if (std::exchange(areAllLoaded, true)) return;
    TexturePages& pages = AllTexturePages();
    // Growing loses what the pages held, so then the loaded textures are written again, too.
    const bool hasGrown = pages.IsOverfull();
    if (hasGrown) pages.Grow();
    for (Texture* texture : placed) {
        if (texture->isLoaded && !hasGrown) continue;
        pages.Write(texture->place, 0, 0, texture->width, texture->height, texture->load());
        texture->isLoaded = true;
    }
}

void Texture::ReleaseUnseen() {
    std::erase_if(placed, [](Texture* texture) {
        // Textures without pixels go even when they were just seen: they may lie on pages that
        // `DropNewPages` is about to forget.
        if (texture->isLoaded && texture->lastSeen == picture) return false;
        AllTexturePages().Free(texture->place);
        texture->isPlaced = texture->isLoaded = false;
        return true;
    });
    AllTexturePages().DropNewPages();
}

void Texture::ReleaseAll() {
    for (Texture* texture : placed)
        texture->isPlaced = texture->isLoaded = false;
    placed.clear();
    AllTexturePages().Clear();
}

void Texture::PackAnew() {
    // A copy, as `ReleaseAll` empties the list and `Place` fills it again.
    std::vector<Texture*> textures = placed;
    ReleaseAll();
    std::ranges::stable_sort(textures, std::greater(),
                             [](const Texture* texture) { return texture->width * texture->height; });
    for (Texture* texture : textures)
        texture->Place();
}

void Texture::Update(int x, int y, int partWidth, int partHeight, Pixels part) {
    // A texture that isn't loaded needs nothing here, as `load` will return the changed pixels.
    if (isLoaded) AllTexturePages().Write(place, x, y, partWidth, partHeight, std::move(part));
}
