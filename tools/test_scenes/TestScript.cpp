#include "tools/test_scenes/TestScript.h"

#include "engine/base/Random.h"

void TestScript::OnStart() {
    constexpr Vec2 Glow{0.0f, -3.0f}, Hit{0.0f, 3.0f};
    ray->AddRay(Glow, Hit, 1.0f);
    ray->AddFlare(Glow);
    ray->AddFlare(Hit);
}

void TestScript::OnFrame() {
    const auto& sets = Projectile_5028_SO::colorSave;
    ray->colors = sets[static_cast<std::size_t>(GameRandom().Range(0, static_cast<int>(sets.size())))];
}
