#include <gtest/gtest.h>

#include "battle/traps/projectiles/Projectile.h"
#include "core/pools/RecycleParticle.h"
#include "tests/battle/traps/TraitTable.h"

namespace {

/// Brings the trap into the state, when its kind has that state. Cool-downs are cut short.
void Reach(TraitScene& scene, TrapState state) {
    if (state == TrapState::Silence) return scene.trap->SetSilence(5.0f);
    scene.RunUntil(
        [&] {
            if (!scene.trap || scene.trap->CurState() == state) return true;
            scene.trap->curCoolDown = scene.trap->trapData.coolDown;
            return false;
        },
        state == TrapState::Idle || state == TrapState::AttackReady ? 0.5f : 5.5f);
}

void CollectLent(const Object& object, std::string& names) {
    if (!object.IsActive()) return;
    if (object.Find<Projectile>() || object.Find<RecycleParticle>()) names += object.name + ' ';
    for (std::size_t i = 0; i < object.ChildCount(); ++i)
        CollectLent(object.Child(i), names);
}

class EveryTrap : public testing::TestWithParam<int> {};

}  // namespace

/// Traps with one branch of traits are sold, those with the other destroyed. An error in the log also fails
/// the test.
TEST_P(EveryTrap, LeavesNothingBehindInWhateverStateItIsSilencedSoldOrDestroyed) {
    const auto type = static_cast<TrapType>(GetParam());
    for (const int branch : {1, 2}) {
        TraitScene scene(type, "E2");
        std::vector<Ref<Unit>> guests;
        for (const TrapState state : {TrapState::Idle, TrapState::AttackReady, TrapState::Attack,
                                      TrapState::CoolDown, TrapState::Reload, TrapState::Silence}) {
            if (!scene.trap) scene.BuildTrap();
            ASSERT_TRUE(scene.trap);
            for (int tier = 1; tier <= 4; ++tier)
                scene.trap->UpGradeTier(tier, branch, 0);
            if (state != TrapState::Idle)
                guests = {scene.Enemy(), scene.Enemy(1.0f, 0.3f), scene.Enemy(2.0f)};
            Reach(scene, state);
            if (scene.trap) scene.trap->SetSilence(0.1f);
            scene.Run(0.15f);
            if (scene.trap) {
                EXPECT_NE(scene.trap->CurState(), TrapState::Silence);
                Reach(scene, state);
            }
            if (scene.trap)
                branch == 1 ? scene.Sell(*scene.trap)
                            : scene.controller.OnTarpDestroy(scene.trap->tileBase, *scene.trap);
            EXPECT_FALSE(scene.trap);
            scene.Run(0.3f);
            for (const Ref<Unit>& guest : guests) {
                if (guest) guest->Die(UnitDeathReason::DieMapRemove);
            }
        }
        std::string left;
        scene.RunUntil(
            [&] {
                left.clear();
                for (std::size_t i = 0; i < scene.RootCount(); ++i)
                    CollectLent(scene.Root(i), left);
                return left.empty();
            },
            20.0f);
        EXPECT_EQ(left, "") << "branch " << branch;
    }
}
INSTANTIATE_TEST_SUITE_P(Kinds, EveryTrap, testing::Range(0, TrapTypeCount), [](const auto& kind) {
    return std::string(NameOf(static_cast<TrapType>(kind.param)));
});
