// The functions of GameLoader that find content by its kind.
#include "core/boot/GameLoader.h"
#include "core/boot/ResManager.h"
#include "engine/draw/Sprite.h"
#include "engine/puppet/PuppetData.h"

namespace {

template <class Cache, class Load>
auto LoadOnce(Cache& cache, std::string_view name, Load load) {
    auto known = cache.find(name);
    if (known == cache.end()) known = cache.emplace(name, load(name)).first;
    return known->second;
}

}  // namespace

const Object* GameLoader::LoadPrefab(std::string_view name) {
    return ResManager::LoadPrefab(name);
}

const PuppetData* GameLoader::LoadRoleSpineData(std::string_view path) {
    return FindPuppet(path);
}

const Sprite* GameLoader::LoadSprite(std::string_view name) {
    return FindSprite(name);
}

bool GameLoader::LoadTile(std::string_view name) {
    return LoadOnce(loadedTiles, name, ResManager::LoadPrefab);
}

const SpriteAtlas* GameLoader::LoadAtlas(std::string_view name) {
    return LoadOnce(loadedAtlas, name, ResManager::LoadAtlas);
}
