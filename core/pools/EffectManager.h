#pragma once

#include <string_view>

#include "core/pools/BasePool.h"
#include "core/pools/RecycleParticle.h"

/// The battle's effects and floating texts by their names (EffectDefine): the effect "Die" is the template
/// content/objects/effects/Die.xml.
class EffectManager final : public BasePool<EffectManager> {
public:
    EffectManager();

    // An unknown name is logged; then nothing plays, and the answer is none.
    RecycleParticle* GetEffect(std::string_view name);
    void PlayEffect(std::string_view name, Vec2 position, float rotation = 0.0f);
    /// Without `autoRelease` the caller returns it by its `Recycle`.
    RecycleParticle* GetAndPlayEffect(std::string_view name, Vec2 position, bool autoRelease);
    RecycleParticle* GetAndPlayEffect(std::string_view name, Vec2 position, float rotation, bool autoRelease);
    /// An effect of pictures instead of particles.
    RecycleParticle* PlayEffectAni(std::string_view name, Vec2 position, float rotation = 0.0f);

    /// Makes copies ahead, so that the first hits need none.
    void PreInstantiateEffect(std::string_view name, int count);
    /// The same for floating texts and whatever else this pool lends.
    template <std::derived_from<IRecycle> T>
    void PreInstantiate(std::string_view name, int count) {
        std::vector<T*> made;
        for (int i = 0; i < count; ++i) {
            if (T* one = GetObject<T>(name)) made.push_back(one);
        }
        for (T* one : made)
            one->Recycle();
    }

private:
    std::string AddressOf(std::string_view name) const override;
};
