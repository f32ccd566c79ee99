#pragma once

#include <string>
#include <string_view>

class Object;
struct Sprite;

/// The pictures of one folder of content/art, by the names of their files.
struct SpriteAtlas {
    std::string folder;

    /// Returns null, with an error in the log, when there is no such picture.
    const Sprite* GetSprite(std::string_view name) const;
};

/// Finds content by its kind. For anything missing, these log an error and return null, never a placeholder.
/// They are for callers that take addresses from tables and can go on without the thing.
namespace ResManager {

const Object* LoadPrefab(std::string_view address);
/// `name` is one of "RoleSkillIcons", "EquipSp", "UnitIcon", "ModeBufflIcons".
const SpriteAtlas* LoadAtlas(std::string_view name);

}  // namespace ResManager
