#include "engine/puppet/PuppetData.h"

#include <algorithm>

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

const std::vector<const Sprite*>& PuppetData::SpritesOf(int skin) const {
    const std::size_t place = static_cast<std::size_t>(skin);
    if (sprites.empty()) sprites.resize(skins.size());
    if (sprites[place].empty()) {
        for (const std::string& picture : skins[place].pictures) {
            sprites[place].push_back(picture.empty() ? nullptr : FindSprite(picture));
        }
    }
    return sprites[place];
}

Rect PuppetData::Bounds(int skin) const {
    if (skins.empty()) return {};
    Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    const std::vector<const Sprite*>& pictures = SpritesOf(skin);
    for (std::size_t i = 0; i < slots.size(); ++i) {
        const Sprite* sprite = pictures[i];
        const PuppetBone* bone = &bones[static_cast<std::size_t>(slots[i].bone)];
        if (!sprite || bone->rest.show <= 0.0f || slots[i].name == "shadow") continue;
        Vec2 at = bone->at;
        while (bone->parent >= 0) {
            bone = &bones[static_cast<std::size_t>(bone->parent)];
            at += bone->at;
        }
        const Vec2 corner = at - sprite->pivot + Vec2{sprite->drawn.x, sprite->drawn.y};
        low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
        high = {std::max(high.x, corner.x + sprite->drawn.width), std::max(high.y, corner.y + sprite->drawn.height)};
    }
    return high.x < low.x ? Rect{} : Rect{low.x, low.y, high.x - low.x, high.y - low.y};
}
