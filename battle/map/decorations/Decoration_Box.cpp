#include "battle/map/decorations/Decoration_Box.h"

#include <utility>

#include "battle/BattleContext.h"
#include "battle/map/field/Field.h"
#include "core/pools/EffectDefine.h"
#include "core/pools/EffectManager.h"
#include "core/sound/SoundManager.h"
#include "data/formulas/CalcUtility.h"
#include "data/formulas/Globality.h"
#include "data/tables/DataManager.h"
#include "data/tables/FieldSheets.h"
#include "data/tables/NeededRow.h"
#include "engine/base/Numbers.h"
#include "engine/physics/BoxCollider.h"

const DecorationSheet* Decoration_Box::FindSheet() const {
    return DataManager::Instance().GetDataByType<DecorationSheet>(type);
}

void Decoration_Box::Init(TileBase& tileBase, const DecorationData& data) {
    Decoration::Init(tileBase, data);
    const DecorationSheet& row =
        NeededRow<DecorationSheet>(DataManager::Instance().GetIdByType<DecorationSheet>(type));
    // The difficulty counts twice on purpose.
    curDurable = levelDurable =
        CalcUtility::CalculateUnitHp(row.HP, CalcUtility::GetDynamicValue(Globality::difficulty), 1.0f);
    if (BattleContext* battle = BattleContext::FindCurrent()) uniqueId = battle->NextUniqueId();
    images = GetObject().FindChild("Images");
    hpBar.emplace(GetObject().GetChild("HpBar"), UnitHpBar::BarStyle::Normal);
    hpBar->ApplyCampColor(CampType::Neutrality);
    ShowLook(0);
}

void Decoration_Box::SetTargetable(bool isTargetable) {
    if (std::exchange(isUnitATKTarget, isTargetable) != isTargetable)
        BattleContext::Current().crowd.SetTarget(*this, isTargetable);
}

float Decoration_Box::BeAttackDisance() const {
    return GetObject().Get<BoxCollider>().Size().x;
}

void Decoration_Box::BeAttack(float damageValue, UnitDeathReason reason, IHittable*,
                              const TrapEntityIDAndAttackTime*, bool, float) {
    if (IsDie()) return;
    EffectManager::Instance().PlayEffect(EffectDefine::EF_BROKEN, RealPosition());
    if (curDurable - damageValue <= 0.0f) return Die(reason);
    curDurable -= damageValue;
    DrawHpBar();
    SoundManager::Instance().PlayRandomSound(RealPosition(), SoundDefine::woodsmash);
}

void Decoration_Box::DrawHpBar() {
    if (IsDie()) return hpBar->Hide();
    hpBar->Show();
    hpBar->SetProgress(DurableProgress());
    const int percent = RoundHalfEven(DurableProgress() * 100.0f);
    ShowLook(percent > 60 ? 0 : percent > 20 ? 1 : 2);
}

void Decoration_Box::ShowLook(std::size_t look) {
    for (std::size_t i = 0; i < images->ChildCount(); ++i)
        images->Child(i).SetActive(i == look);
}

void Decoration_Box::Die(UnitDeathReason) {
    if (std::exchange(hasDied, true)) return;
    curDurable = 0.0f;
    hpBar->Hide();
    Break();
}

void Decoration_Box::Vanish() {
    OnDie(*this);
    tile->field->OnTerrainUpdate(tile, false);
    GetObject().Destroy();
    GetObject().SetActive(false);
}
