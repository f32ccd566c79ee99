#include <gtest/gtest.h>

#include "core/pools/BasePool.h"
#include "core/pools/EffectManager.h"
#include "core/state/GameManager.h"
#include "tests/ExpectedErrors.h"
#include "tests/TestGame.h"
#include "ui/common/TipView.h"
#include "ui/motion/AniScript.h"

namespace {

class TipPool final : public BasePool<TipPool> {
public:
    TipPool() {
        poolName = "TipPool";
        Init();
        AddPrefab("tip", "TipView");
    }
};

}  // namespace

TEST(Pool, OldRefIsFalseAfterRecyclingAndTheThingIsUsedAgain) {
    TestGame game;
    TipPool& pool = TipPool::Instance();
    auto* first = pool.GetObject<TipView>("tip");
    const Ref<TipView> old = first;
    pool.Recycle("tip", *first);
    EXPECT_FALSE(old);
    EXPECT_FALSE(first->GetObject().IsActive());
    pool.Recycle("tip", *first);  // the second time must change nothing
    EXPECT_EQ(pool.GetObject<TipView>("tip"), first);
    auto* second = pool.GetObject<TipView>("tip");
    EXPECT_NE(second, first);

    pool.Recycle("tip", *second);
    second->GetObject().DestroyNow();
    EXPECT_NE(pool.GetObject<TipView>("tip"), second);

    ExpectedErrors::Expect("TipPool预制体字典中没有该对象nothing");
    EXPECT_EQ(pool.GetObject<TipView>("nothing"), nullptr);
}

TEST(Pool, IsEmptyAfterTheBattle) {
    TestGame game;
    TipPool& pool = TipPool::Instance();
    auto* used = pool.GetObject<TipView>("tip");
    pool.Recycle("tip", *used);
    GameManager::Instance().SetGameState(GameStateStruct::Over);
    EXPECT_NE(pool.GetObject<TipView>("tip"), used);
}

TEST(Pool, AnEffectOfPicturesGoesBackAfterItsLastOne) {
    TestGame game;
    RecycleParticle* effect = EffectManager::Instance().PlayEffectAni("Die", {});
    game.RunSeconds(3.0f);
    EXPECT_FALSE(effect->IsRecycle()) << "it has no pictures";

    effect->GetObject().Add<SpriteRenderer>();
    auto& animation = effect->GetObject().Add<AniScript>();
    animation.SpriteArray.resize(6);
    animation.isLoop = false;
    animation.isStart = true;
    effect->PlayAni(true);
    game.RunSeconds(0.4f);
    EXPECT_FALSE(effect->IsRecycle());
    game.RunSeconds(0.5f);
    EXPECT_TRUE(effect->IsRecycle());
}
