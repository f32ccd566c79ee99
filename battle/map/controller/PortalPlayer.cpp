#include "battle/map/controller/PortalPlayer.h"

#include "battle/map/MapConstants.h"
#include "battle/traps/drone/UAVGroup.h"
#include "core/pools/EffectDefine.h"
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
constexpr float NumberSize = 34.0f;  // in pixels of the drawings

constexpr float BarRim = 5.0f;  // in pixels of the drawings
constexpr Rect BarBox{-DefaultBarWidth / WorldPerPixel / 2.0f, -BarHeight / WorldPerPixel / 2.0f,
                      DefaultBarWidth / WorldPerPixel, BarHeight / WorldPerPixel};
constexpr Color PortalInk{0.165f, 0.118f, 0.184f};

void DrawPortalBar(DrawList& list, const Affine& place, int left, int full, Color color) {
    const float share = Clamp01(static_cast<float>(left) / static_cast<float>(std::max(full, 1)));
    list.AddStretched(
        nullptr, place,
        {BarBox.x - BarRim, BarBox.y - BarRim, BarBox.width + 2.0f * BarRim, BarBox.height + 2.0f * BarRim},
        {.color = PortalInk});
    list.AddStretched(nullptr, place, {BarBox.x, BarBox.y, BarBox.width * share, BarBox.height},
                      {.color = color});
}

}  // namespace

void PortalPlayer::OnCreate() {
    GameManager& game = GameManager::Instance();
    game.OnHeartChangeEvent += {this, &PortalPlayer::RefreshHpValue};
    game.OnShieldChangeEvent += {this, &PortalPlayer::RefreshShieldValue};
    maxHp = lastHeart = game.HeartMax = game.Heart();
    maxShield = game.Shield();
    sortingLayer = SortingLayer::Above;
    sortingOrder = 4;  // over the bars of enemies who come from below
    ArrangeNumber();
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
    if (!role || !hero->SetFigure(role->path)) {
        hero->GetObject().SetActive(false);
        stillHero->SetActive(true);
        return LogError("加载角色皮肤错误:" + (role ? role->path : "no such hero"));
    }
    hero->Play("await");
    hero->SetSkin("100");
}

/// Makes the hero paler the fewer hearts are left. The skins are called "10" to "100", by tens.
void PortalPlayer::RefreshRoleSkin(float ratio) {
    const int tens = std::clamp(Ceiling(ratio * 10.0f), 1, 10);
    const std::string skin = std::to_string(tens * 10);
    if (hero && hero->GetObject().IsActive() && !hero->SetSkin(skin))
        LogWarning("没有对应血量阶段spine皮肤:" + skin);
}

void PortalPlayer::RefreshHpValue(int) {
    const int heart = GameManager::Instance().Heart();
    if (heart < lastHeart) {
        EffectManager::Instance().PlayEffect(EffectDefine::EF_INJURED, GetObject().Position());
        const RoleData& role = PlayerData::Instance().GetCurRoleData();
        const int ability = CalcUtility::CalculateRoleHpAbilityValue(role.id, role.Lv);
        RefreshRoleSkin(static_cast<float>(heart) / static_cast<float>(std::max(ability, 1)));
        ShowLostHeart();
    }
    lastHeart = heart;
    ArrangeNumber();
}

void PortalPlayer::RefreshShieldValue(int lost) {
    ArrangeNumber();
    if (lost > 0) EffectManager::Instance().PlayEffect(EffectDefine::EF_INJURED, GetObject().Position());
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
    if (key) key->SetLocalScale({1.0f, std::cos(now * KeyTurnsASecond * 2.0f * Pi)});  // as if the key turned
    if (spark) spark->color.a = 0.6f + 0.4f * std::sin(now * 3.0f);
}

/// Draws the bar of the hearts. A shield gets a bar of its own above it, and its icon and number replace
/// those of the hearts.
void PortalPlayer::Draw(DrawList& list) {
    const GameManager& game = GameManager::Instance();
    const bool isShielded = game.Shield() > 0;
    Affine place = Affine::From(GetObject().Position() + BarPlace, 0.0f, {WorldPerPixel, WorldPerPixel});
    DrawPortalBar(list, place, game.Heart(), maxHp, {0.89f, 0.23f, 0.33f});
    if (isShielded) {
        place.offset.y += BarHeight + BarRim * WorldPerPixel;
        DrawPortalBar(list, place, game.Shield(), maxShield, {0.31f, 0.66f, 0.85f});
    }
    list.Add(FindSprite(isShielded ? "interface/icons/shield" : "interface/icons/heart"),
             Affine::From(place * Vec2{BarBox.x, 0.0f}, 0.0f, {WorldPerPixel * 0.7f, WorldPerPixel * 0.7f}));
    number.Draw(list, place);
}

void PortalPlayer::ArrangeNumber() {
    const GameManager& game = GameManager::Instance();
    TextStyle style;
    style.size = NumberSize;
    style.edge = PortalInk;
    number.Arrange(game.Shield() > 0 ? std::to_string(game.Shield())
                                     : std::to_string(game.Heart()) + "/" + std::to_string(maxHp),
                   style, BarBox);
}
