#pragma once

#include <string>
#include <string_view>

class Object;
struct Sprite;

/// The pictures of one folder of content/art, by their files' names.
struct SpriteAtlas {
    std::string folder;

    /// None after an error in the log.
    const Sprite* GetSprite(std::string_view name) const;
};

/// Finds what the game is given, by kind. Whatever is missing is an error in the log and none, never a
/// stand-in: for callers that take their addresses from tables and can go on without.
namespace ResManager {

const Object* LoadPrefab(std::string_view address);
/// Of "RoleSkillIcons", "EquipSp", "UnitIcon", "ModeBufflIcons".
const SpriteAtlas* LoadAtlas(std::string_view name);

}  // namespace ResManager
