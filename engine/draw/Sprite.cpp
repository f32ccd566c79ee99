#include "engine/draw/Sprite.h"

#include <zstd.h>

#include <stdexcept>
#include <unordered_map>

#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/draw/SpriteIndex.h"
#include "engine/draw/Texture.h"

namespace {

/// Reads a picture's pixels. One that can't be read is pink all over.
Pixels LoadPixels(const std::string& address, int width, int height) {
    Pixels pixels(std::size_t(width) * height * 4);
    try {
        const std::vector<std::uint8_t> packed = LoadFile(address);
        if (ZSTD_decompress(pixels.data(), pixels.size(), packed.data(), packed.size()) != pixels.size()) {
            throw std::runtime_error(address + " is damaged");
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
        constexpr int Edge = SpriteIndex::Edge;
        const int width = entry.width + 2 * Edge, height = entry.height + 2 * Edge;
        const auto load = [look = entry.look, width, height] {
            return LoadPixels(SpriteIndex::FileOf(look), width, height);
        };
        std::function<Pixels()> loadSmall;
        if (entry.HasSmallFile()) {
            loadSmall = [look = entry.look, width, height] {
                return LoadPixels(SpriteIndex::SmallFileOf(look), (width + 1) / 2, (height + 1) / 2);
            };
        }
        const Vec2 size{float(entry.width), float(entry.height)};
        Sprite& sprite = sprites[entry.name];
        sprite.name = entry.name;
        sprite.texture = &textures.try_emplace(entry.look, width, height, load, loadSmall).first->second;
        sprite.uvMin = {float(Edge) / float(width), float(Edge) / float(height)};
        sprite.uvMax = Vec2{1.0f, 1.0f} - sprite.uvMin;
        sprite.size = entry.size;
        sprite.pivot = entry.pivot;
        sprite.drawn = {entry.drawn.x, entry.drawn.y, size.x / entry.scale, size.y / entry.scale};
        sprite.left = entry.left;
        sprite.right = entry.right;
        sprite.top = entry.top;
        sprite.bottom = entry.bottom;
        sprite.isHollow = entry.isHollow != 0;
        sprite.opaque = {entry.drawn.x + entry.opaque.x / entry.scale,
                         entry.drawn.y + entry.opaque.y / entry.scale, entry.opaque.width / entry.scale,
                         entry.opaque.height / entry.scale};
    }

    std::unordered_map<std::uint64_t, Texture> textures;  // by the number of their pixels
    std::unordered_map<std::string, Sprite, NameHash, std::equal_to<>> sprites;
};

}  // namespace

const Sprite* FindSprite(std::string_view name) {
    static const auto* const sheet = new SpriteSheet;  // never destroyed: its textures outlive the window
    const Sprite* const sprite = sheet->Find(name);
    if (!sprite) LogError("there is no picture \"" + std::string(name) + '"');
    return sprite;
}
