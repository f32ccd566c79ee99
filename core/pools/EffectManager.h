#pragma once

#include <string_view>

#include "core/pools/BasePool.h"
#include "core/pools/RecycleParticle.h"

/// Lends out the battle's effects and floating texts by their names (EffectDefine). The effect "Die" is the
/// template content/objects/effects/Die.xml.
class EffectManager final : public BasePool<EffectManager> {
public:
    EffectManager();

    // For an unknown name, these log an error, play nothing and return null.
    RecycleParticle* GetEffect(std::string_view name);
    void PlayEffect(std::string_view name, Vec2 position, float rotation = 0.0f);
    /// Without `autoRelease`, the caller must return the effect with its `Recycle`.
    RecycleParticle* GetAndPlayEffect(std::string_view name, Vec2 position, bool autoRelease);
    RecycleParticle* GetAndPlayEffect(std::string_view name, Vec2 position, float rotation, bool autoRelease);
    /// Plays an effect that is made of pictures instead of particles.
    RecycleParticle* PlayEffectAni(std::string_view name, Vec2 position, float rotation = 0.0f);

    /// Makes effects in advance, so that the first hits don't have to.
    void PreInstantiateEffect(std::string_view name, int count);
    /// Does the same for floating texts and everything else that this pool lends out.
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
