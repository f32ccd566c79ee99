#include "core/boot/ResManager.h"

#include <map>

#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Template.h"

namespace {

std::nullptr_t FailToLoad(std::string_view address, std::string_view kind) {
    LogError("加载资源失败:" + std::string(address) + ",\n错误信息:there is no such " + std::string(kind));
    return nullptr;
}

}  // namespace

const Sprite* SpriteAtlas::GetSprite(std::string_view name) const {
    return FindSprite(folder + "/" + std::string(name));
}

const Object* ResManager::LoadPrefab(std::string_view address) {
    return HasTemplate(address) ? &LoadTemplate(address) : FailToLoad(address, "template");
}

const SpriteAtlas* ResManager::LoadAtlas(std::string_view name) {
    static const std::map<std::string_view, SpriteAtlas> atlases = {{"RoleSkillIcons", {"icons/skill"}},
                                                                    {"EquipSp", {"treasure/equipment"}},
                                                                    {"UnitIcon", {"figures"}},
                                                                    {"ModeBufflIcons", {"icons/buff"}}};
    const auto found = atlases.find(name);
    return found == atlases.end() ? FailToLoad(name, "atlas") : &found->second;
}
