#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/draw/Sprite.h"
#include "engine/puppet/PuppetClip.h"

struct PuppetBone {
    std::string name;
    int parent = -1;  // parents come before their children
    Vec2 at;          // from the parent, pixels of the drawing
    BonePose rest;
};

struct PuppetSlot {
    std::string name;
    int bone = 0;
    int frames = 1;  // the names of their pictures end in 0, 1, 2 …
};

struct PuppetSkin {
    std::string name;
    std::vector<std::string> pictures;  // one for each slot; empty: nothing is drawn there
    Color tint;
};

/// A kind of puppet: its parts, its looks and everything it can do. Shared by all figures of that kind.
class PuppetData {
public:
    std::string name;
    float size = 1.0f;  // relative to other drawings, on the battlefield
    std::vector<PuppetBone> bones;
    std::vector<PuppetSlot> slots;  // from back to front
    std::vector<PuppetSkin> skins;
    std::vector<std::pair<std::string, int>> otherNames;  // of bones
    std::vector<std::unique_ptr<const PuppetClip>> clips;

    int FindBone(std::string_view bone) const;  // -1 when there is none
    int FindSkin(std::string_view skin) const;  // -1 when there is none
    const PuppetClip* FindClip(std::string_view clip) const;
    /// Returns a sprite for each slot, null where nothing is drawn. They are looked up when the skin is first
    /// drawn.
    const std::vector<const Sprite*>& SpritesOf(int skin) const;
    const Sprite* FrameOf(int skin, std::size_t slot, float frame) const;
    /// Returns the box around everything that shows in the set-up pose, except for the shadow.
    Rect Bounds(int skin) const;

private:
    struct SkinSprites {
        std::vector<const Sprite*> first;
        std::vector<std::vector<const Sprite*>> frames;  // empty for a picture with a single frame
    };
    const SkinSprites& LookUp(int skin) const;

    mutable std::vector<SkinSprites> sprites;
};

/// Returns null, with an error in the log, when no text in content/puppets names it. A puppet is put together
/// when it is first asked for.
const PuppetData* FindPuppet(std::string_view name);

/// Reads the text of a file in content/puppets, whose README describes the format. `where` is the file's
/// name, for errors.
void AddPuppets(std::string_view text, std::string_view where);
