#include "engine/puppet/PuppetData.h"

#include <algorithm>

#include "engine/base/Numbers.h"

int PuppetData::FindBone(std::string_view wanted) const {
    for (std::size_t i = 0; i < bones.size(); ++i) {
        if (bones[i].name == wanted) return static_cast<int>(i);
    }
    for (const auto& [other, bone] : otherNames) {
        if (other == wanted) return bone;
    }
    return -1;
}

int PuppetData::FindSkin(std::string_view wanted) const {
    const auto found = std::ranges::find(skins, wanted, &PuppetSkin::name);
    return found == skins.end() ? -1 : static_cast<int>(found - skins.begin());
}

const PuppetClip* PuppetData::FindClip(std::string_view wanted) const {
    for (const auto& clip : clips) {
        if (clip->name == wanted) return clip.get();
    }
    return nullptr;
}

const PuppetData::SkinSprites& PuppetData::LookUp(int skin) const {
    const std::size_t place = static_cast<std::size_t>(skin);
    if (sprites.empty()) sprites.resize(skins.size());
    SkinSprites& found = sprites[place];
    if (!found.first.empty()) return found;
    for (std::size_t i = 0; i < slots.size(); ++i) {
        const std::string& picture = skins[place].pictures[i];
        std::vector<const Sprite*>& frames = found.frames.emplace_back();
        for (int frame = 0; frame < slots[i].frames && slots[i].frames > 1; ++frame) {
            frames.push_back(FindSprite(picture + std::to_string(frame)));
        }
        found.first.push_back(!frames.empty()   ? frames.front()
                              : picture.empty() ? nullptr
                                                : FindSprite(picture));
    }
    return found;
}

const std::vector<const Sprite*>& PuppetData::SpritesOf(int skin) const {
    return LookUp(skin).first;
}

const Sprite* PuppetData::FrameOf(int skin, std::size_t slot, float frame) const {
    const SkinSprites& found = LookUp(skin);
    const std::vector<const Sprite*>& frames = found.frames[slot];
    if (frames.empty()) return found.first[slot];
    return frames[static_cast<std::size_t>(std::max(0, Floor(frame))) % frames.size()];
}

Rect PuppetData::Bounds(int skin) const {
    if (skins.empty()) return {};
    Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    const std::vector<const Sprite*>& pictures = SpritesOf(skin);
    for (std::size_t i = 0; i < slots.size(); ++i) {
        const Sprite* sprite = pictures[i];
        const PuppetBone* bone = &bones[static_cast<std::size_t>(slots[i].bone)];
        if (!sprite || bone->rest.show <= 0.0f || bone->name == "shadow") continue;
        Vec2 at = bone->at;
        while (bone->parent >= 0) {
            bone = &bones[static_cast<std::size_t>(bone->parent)];
            at += bone->at;
        }
        const Vec2 corner = at - sprite->pivot + Vec2{sprite->drawn.x, sprite->drawn.y};
        low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
        high = {std::max(high.x, corner.x + sprite->drawn.width),
                std::max(high.y, corner.y + sprite->drawn.height)};
    }
    return high.x < low.x ? Rect{} : Rect{low.x, low.y, high.x - low.x, high.y - low.y};
}
