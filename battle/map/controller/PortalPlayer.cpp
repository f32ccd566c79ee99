#include "battle/map/controller/PortalPlayer.h"

#include "battle/map/MapConstants.h"
#include "battle/traps/drone/UAVGroup.h"
#include "core/pools/EffectManager.h"
#include "core/state/GameManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/save/PlayerData.h"
#include "data/tables/DataManager.h"
#include "data/tables/HeroSheets.h"
#include "engine/base/Log.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/puppet/Puppet.h"
#include "engine/scene/Template.h"
#include "engine/time/FrameTime.h"
#include "engine/time/Tween.h"

namespace {

constexpr float DefaultBarWidth = 1.6f;
constexpr float BarHeight = 0.22f;
constexpr Vec2 BarPlace{0.1f, -1.95f};
constexpr float SwirlDegreesASecond = 70.0f;
constexpr float KeyTurnsASecond = 0.35f;
constexpr float NumberSize = 34.0f;  // pixels of a drawing

}  // namespace

void PortalPlayer::OnCreate() {
    GameManager& game = GameManager::Instance();
    game.OnHeartChangeEvent += {this, &PortalPlayer::RefreshHpValue};
    game.OnShieldChangeEvent += {this, &PortalPlayer::RefreshShieldValue};
    maxHp = lastHeart = game.HeartMax = game.Heart();
    maxShield = game.Shield();
    sortingLayer = SortingLayer::Above;
    LoadRoleSpine();
}

void PortalPlayer::OnStart() {
    if (!PlayerData::Instance().IsUnlockTalent(TalentType::Talent_3)) return;
    UAVGroup& talentUAV = GetObject().Get<UAVGroup>("UAV");
    talentUAV.GetObject().SetActive(true);
    talentUAV.Init(GetObject());
}

void PortalPlayer::OnDestroy() {
    GameManager& game = GameManager::Instance();
    game.OnHeartChangeEvent -= {this, &PortalPlayer::RefreshHpValue};
    game.OnShieldChangeEvent -= {this, &PortalPlayer::RefreshShieldValue};
}

void PortalPlayer::LoadRoleSpine() {
    const GameRole* role =
        DataManager::Instance().GetRoleSheetByType(PlayerData::Instance().GetCurRoleType());
    if (!hero || !role || !hero->SetFigure(role->path)) return;
    hero->Play("await");
    hero->SetSkin("100");
}

/// The fewer hearts, the paler the hero: "10" to "100", by tens.
void PortalPlayer::RefreshRoleSkin(float ratio) {
    const int tens = std::clamp(Ceiling(ratio * 10.0f), 1, 10);
    if (hero && hero->GetObject().IsActive()) hero->SetSkin(std::to_string(tens * 10));
}

void PortalPlayer::RefreshHpValue(int) {
    const int heart = GameManager::Instance().Heart();
    if (heart < lastHeart) {
        EffectManager::Instance().PlayEffect("injured", GetObject().Position());
        const RoleData& role = PlayerData::Instance().GetCurRoleData();
        const int ability = CalcUtility::CalculateRoleHpAbilityValue(role.id, role.Lv);
        RefreshRoleSkin(static_cast<float>(heart) / static_cast<float>(std::max(ability, 1)));
        ShowLostHeart();
    }
    lastHeart = heart;
}

void PortalPlayer::RefreshShieldValue(int lost) {
    if (lost > 0) EffectManager::Instance().PlayEffect("injured", GetObject().Position());
}

void PortalPlayer::ShowLostHeart() {
    if (hearts) {
        hearts->SetLocalScale({1.12f, 1.12f});
        ScaleTo(*hearts, 1.0f, 0.35f).Ease(Easing::OutBack);
    }
    Object& lost = Instantiate("HoneHurtFloat", &GetObject());
    const Vec2 up{0.0f, 1.5f * MapConstants::TileHalfSize};
    MoveTo(lost, GetObject().Position() + up, 0.5f).Ease(Easing::OutQuad);
    After(lost, 0.8f, [gone = Ref<Object>(lost)] { gone->Destroy(); });
}

void PortalPlayer::OnFrame() {
    const float now = static_cast<float>(Time().now);
    if (swirl) swirl->SetLocalRotation(-SwirlDegreesASecond * now);
    if (key) key->SetLocalScale({1.0f, std::cos(now * KeyTurnsASecond * 2.0f * Pi)});  // seen from its side
    if (spark) spark->color.a = 0.6f + 0.4f * std::sin(now * 3.0f);
}

/// The shield's bar as long as there is one, then that of the hearts.
void PortalPlayer::Draw(DrawList& list) {
    const GameManager& game = GameManager::Instance();
    const bool isShielded = game.Shield() > 0;
    const int left = isShielded ? game.Shield() : game.Heart(), full = isShielded ? maxShield : maxHp;
    const float share = Clamp01(static_cast<float>(left) / static_cast<float>(std::max(full, 1)));

    const Affine place =
        Affine::From(GetObject().Position() + BarPlace, 0.0f, {WorldPerPixel, WorldPerPixel});
    const Vec2 size = Vec2{DefaultBarWidth, BarHeight} / WorldPerPixel;
    const Rect box{-size.x * 0.5f, -size.y * 0.5f, size.x, size.y};
    constexpr float Rim = 5.0f;
    list.AddStretched(nullptr, place,
                      {box.x - Rim, box.y - Rim, box.width + 2.0f * Rim, box.height + 2.0f * Rim},
                      {.color = {0.165f, 0.118f, 0.184f}});
    list.AddStretched(nullptr, place, {box.x, box.y, box.width * share, box.height},
                      {.color = isShielded ? Color{0.31f, 0.66f, 0.85f} : Color{0.89f, 0.23f, 0.33f}});
    list.Add(FindSprite(isShielded ? "interface/icons/shield" : "interface/icons/heart"),
             Affine::From(place * Vec2{box.x, 0.0f}, 0.0f, {WorldPerPixel * 0.7f, WorldPerPixel * 0.7f}));

    const std::string text =
        isShielded ? std::to_string(left) : std::to_string(left) + "/" + std::to_string(full);
    TextStyle style;
    style.size = NumberSize;
    style.edge = {0.165f, 0.118f, 0.184f};
    number.Arrange(text, style, box);
    number.Draw(list, place);
}
