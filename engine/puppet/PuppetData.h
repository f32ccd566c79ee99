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
    int parent = -1;  // comes before its children
    Vec2 at;          // from the parent, pixels of the drawing
    BonePose rest;
};

struct PuppetSlot {
    std::string name;
    int bone = 0;
    int frames = 1;  // their pictures end in 0, 1, 2 …
};

struct PuppetSkin {
    std::string name;
    std::vector<std::string> pictures;  // one a slot; empty: nothing there
    Color tint;
};

/// A kind of puppet: its parts, its looks and everything it can do. Shared by all figures of that kind.
class PuppetData {
public:
    std::string name;
    float size = 1.0f;  // on the battlefield, against other drawings
    std::vector<PuppetBone> bones;
    std::vector<PuppetSlot> slots;  // from back to front
    std::vector<PuppetSkin> skins;
    std::vector<std::pair<std::string, int>> otherNames;  // of bones
    std::vector<std::unique_ptr<const PuppetClip>> clips;

    int FindBone(std::string_view bone) const;  // -1: none
    int FindSkin(std::string_view skin) const;  // -1: none
    const PuppetClip* FindClip(std::string_view clip) const;
    /// One a slot, none where nothing is to be drawn; looked up when the skin is first drawn.
    const std::vector<const Sprite*>& SpritesOf(int skin) const;
    const Sprite* FrameOf(int skin, std::size_t slot, float frame) const;
    /// Around all that shows in the set-up pose, but for the shadow.
    Rect Bounds(int skin) const;

private:
    struct SkinSprites {
        std::vector<const Sprite*> first;
        std::vector<std::vector<const Sprite*>> frames;  // empty for a picture that has only one
    };
    const SkinSprites& LookUp(int skin) const;

    mutable std::vector<SkinSprites> sprites;
};

/// None, after an error in the log, when no text of content/puppets names it. Put together when first asked
/// for.
const PuppetData* FindPuppet(std::string_view name);

/// Names of all puppets that the texts know.
std::vector<std::string> ListPuppets();

/// Takes in the text of a file of content/puppets; what such a text looks like, its README tells. `where` is
/// the name of the file, for errors.
void AddPuppets(std::string_view text, std::string_view where);
