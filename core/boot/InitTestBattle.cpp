#include "core/boot/InitTestBattle.h"

#include "battle/traps/projectiles/ProjectileManager.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundContainer.h"
#include "core/sound/SoundManager.h"
#include "core/state/GameManager.h"
#include "data/save/PlayerData.h"
#include "engine/base/Log.h"

void InitTestBattle::OnCreate() {
    constexpr int lastChapterOfTheFirstMusic = 102;
    PlayerData::Instance().Init();
    ProjectileManager::Instance().Init();
    EffectManager::Instance().Init();

    SoundManager& sounds = SoundManager::Instance();
    sounds.Init(SoundContainer::Game());
    if (GameManager::Instance().gameMode == GameMode::Challenge) {
        sounds.PlayBGM(SoundDefine::challengeMode_GameBGM);
    } else {
        sounds.PlayBGM(SoundDefine::BGM,
                       PlayerData::Instance().data.chapter > lastChapterOfTheFirstMusic ? 1 : 0);
    }
    Log("[InitTestBattle] Awake 进入战斗");
}
