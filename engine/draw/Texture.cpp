#include "engine/draw/Texture.h"

#include <utility>
#include <vector>

#include "engine/draw/TexturePages.h"
#include "engine/system/Window.h"

namespace {
std::vector<Texture*> placed;    // those that have a place in the pages
std::vector<Texture*> arriving;  // of these, those that still wait for pixels
}  // namespace

Texture::Texture(int width, int height, Pixels pixels)
    : width(width),
      height(height),
      load([pixels = std::move(pixels)]() mutable { return std::move(pixels); }) {}

Texture::Texture(int width, int height, std::function<Pixels()> load)
    : width(width), height(height), load(std::move(load)), canLoadAgain(true) {}

Texture::~Texture() {
    if (isPlaced) Release();
}

void Texture::Prepare() {
    if (!load || isPlaced || loading.valid()) return;
    const auto run = [width = width, height = height](std::function<Pixels()> load) {
        return PictureLevels::Of(load(), width, height);
    };
    loading = std::async(std::launch::async, run, canLoadAgain ? load : std::exchange(load, nullptr));
}

void Texture::Place() {
    if (!Window::IsOpen()) return;
    Prepare();
    while (!AllTexturePages().HasRoom(width, height) && ReleaseOldest()) {
    }
    place = AllTexturePages().Take(width, height);
    isPlaced = true;
    placed.push_back(this);
    constexpr float PageWidth = TexturePages::PageWidth, PageHeight = TexturePages::PageHeight;
    spot.page = place.page;
    spot.scale = {static_cast<float>(width) / PageWidth, static_cast<float>(height) / PageHeight};
    spot.offset = {static_cast<float>(place.x) / PageWidth, static_cast<float>(place.y) / PageHeight};
    if (loading.valid()) arriving.push_back(this);
}

void Texture::FinishLoading() {
    TexturePages& pages = AllTexturePages();
    for (Texture* texture : arriving) {
        const TexturePlace& place = texture->place;
        if (texture->loading.valid()) {
            pages.Write(place, 0, 0, texture->width, texture->height, texture->loading.get());
        }
        for (const Part& part : texture->written) {
            pages.Write(place, part.x, part.y, part.width, part.height, part.picture);
        }
        texture->written.clear();
    }
    arriving.clear();
}

void Texture::Release() {
    AllTexturePages().Free(place);
    isPlaced = false;
    std::erase(placed, this);
    std::erase(arriving, this);
}

/// Makes room by taking away what nobody has seen for the longest time. False when all is still in use.
bool Texture::ReleaseOldest() {
    constexpr int UnseenPictures = 20 * 60;  // 20 seconds: what a battle shows now and then stays
    Texture* oldest = nullptr;
    for (Texture* texture : placed) {
        if (!texture->canLoadAgain || texture->lastSeen + UnseenPictures > picturesDrawn) continue;
        if (!oldest || texture->lastSeen < oldest->lastSeen) oldest = texture;
    }
    if (oldest) oldest->Release();
    return oldest;
}

void Texture::ReleaseUnseen() {
    for (Texture* texture : std::vector(placed)) {
        if (texture->canLoadAgain && texture->lastSeen < picturesDrawn) texture->Release();
    }
}

void Texture::Write(int x, int y, int partWidth, int partHeight, Pixels pixels) {
    if (!isPlaced) Place();
    if (!isPlaced) return;
    if (written.empty() && !loading.valid()) arriving.push_back(this);
    written.push_back(
        {x, y, partWidth, partHeight, PictureLevels::Of(std::move(pixels), partWidth, partHeight)});
}
