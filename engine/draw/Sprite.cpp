#include "engine/draw/Sprite.h"

#include <zstd.h>

#include <memory>
#include <stdexcept>
#include <unordered_map>

#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/draw/SpriteIndex.h"
#include "engine/draw/Texture.h"

namespace {

/// A page that can't be read is pink all over.
Pixels LoadPage(const SpriteIndex::Page& page) {
    Pixels pixels(std::size_t(page.width) * page.height * 4);
    try {
        const std::vector<std::uint8_t> packed = LoadFile(page.address);
        if (ZSTD_decompress(pixels.data(), pixels.size(), packed.data(), packed.size()) != pixels.size()) {
            throw std::runtime_error(page.address + " is damaged");
        }
    } catch (const std::exception& problem) {
        LogError(problem.what());
        for (std::size_t i = 0; i < pixels.size(); ++i)
            pixels[i] = i % 4 == 1 ? 0 : 255;
    }
    return pixels;
}

class SpriteSheet {
public:
    SpriteSheet() {
        try {
            const SpriteIndex index = SpriteIndex::Read(LoadText(SpriteIndex::Address));
            for (const SpriteIndex::Page& page : index.pages) {
                pages.push_back(
                    std::make_unique<Texture>(page.width, page.height, [page] { return LoadPage(page); }));
            }
            sprites.reserve(index.entries.size());
            for (const SpriteIndex::Entry& entry : index.entries)
                Add(entry);
        } catch (const std::exception& problem) {
            LogError(std::string("no pictures: ") + problem.what());
        }
    }

    const Sprite* Find(std::string_view name) const {
        const auto found = sprites.find(name);
        return found == sprites.end() ? nullptr : &found->second;
    }

private:
    struct NameHash : std::hash<std::string_view> {
        using is_transparent = void;
    };

    void Add(const SpriteIndex::Entry& entry) {
        Texture& page = *pages[entry.page];
        const Vec2 pageSize{float(page.Width()), float(page.Height())};
        const Vec2 corner{float(entry.x), float(entry.y)}, size{float(entry.width), float(entry.height)};
        Sprite& sprite = sprites[entry.name];
        sprite.name = entry.name;
        sprite.texture = &page;
        sprite.uvMin = {corner.x / pageSize.x, corner.y / pageSize.y};
        sprite.uvMax = {(corner.x + size.x) / pageSize.x, (corner.y + size.y) / pageSize.y};
        sprite.size = entry.size;
        sprite.pivot = entry.pivot;
        sprite.drawn = {entry.drawn.x, entry.drawn.y, size.x / entry.scale, size.y / entry.scale};
        sprite.left = entry.left;
        sprite.right = entry.right;
        sprite.top = entry.top;
        sprite.bottom = entry.bottom;
    }

    std::vector<std::unique_ptr<Texture>> pages;
    std::unordered_map<std::string, Sprite, NameHash, std::equal_to<>> sprites;
};

}  // namespace

const Sprite* FindSprite(std::string_view name) {
    static const auto* const sheet =
        new SpriteSheet;  // stays: at the program's end its textures have no window any more
    const Sprite* const sprite = sheet->Find(name);
    if (!sprite) LogError("there is no picture \"" + std::string(name) + '"');
    return sprite;
}
