#include "ui/badges/RedDotDataMgr.h"

#include <algorithm>

#include "data/save/PlayerData.h"
#include "data/tables/FirstRow.h"
#include "engine/base/Field.h"
#include "ui/badges/RedDotItem.h"

namespace {

class FlagSetter final : public FieldVisitor {
public:
    FlagSetter(std::string_view wanted, bool value) : wanted(wanted), value(value) {}
    void Field(std::string_view name, void* field, const FieldType&) override {
        if (name != wanted) return;
        *static_cast<bool*>(field) = value;
        isFound = true;
    }
    bool isFound = false;

private:
    std::string_view wanted;
    bool value;
};

constexpr int LastStartingTrapRow = FirstRow::Trap + 2;

bool MarkEntry(OrderedMap<int, RedDotRead>& entries, RedDotItem* item, int id, bool isRead) {
    RedDotRead* entry = entries.Find(id);
    if (!entry) return false;
    entry->isRead = isRead;
    if (item && item->redDotObj) item->redDotObj->SetActive(!isRead);
    return true;
}

}  // namespace

RedDot_Data& RedDotDataMgr::redDot_Data() {
    return PlayerData::Instance().data.redDot_Data;
}

RedDotRead& RedDotDataMgr::EntryOf(OrderedMap<int, RedDotRead>& entries, int id, bool isReadByDefault) {
    if (RedDotRead* known = entries.Find(id)) return *known;
    return entries[id] = {id, isReadByDefault};
}

RedDotRead& RedDotDataMgr::GetTrapRedDotDataById(int id) {
    const bool isRaised = PlayerData::Instance().GetTrapLv(static_cast<TrapType>(id - FirstRow::Trap)) > 1;
    return EntryOf(redDot_Data().card_trap_redDotDic, id, isRaised || id <= LastStartingTrapRow);
}

RedDotRead& RedDotDataMgr::GetTrapSelectRedDotDataById(int id) {
    const auto trap = static_cast<TrapType>(id - FirstRow::Trap);
    const bool isTakenAlong = std::ranges::count(PlayerData::Instance().data.equipTraps, trap) > 0;
    return EntryOf(redDot_Data().game_trapSelect_redDotDic, id, isTakenAlong || id <= LastStartingTrapRow);
}

RedDotRead& RedDotDataMgr::GetTalentRedDotDataById(int id) {
    const bool isLearnt =
        PlayerData::Instance().IsUnlockTalent(static_cast<TalentType>(id - FirstRow::Talent));
    return EntryOf(redDot_Data().talent_redDotDic, id, isLearnt || id == FirstRow::Talent);
}

void RedDotDataMgr::SetTrapRedDotDataById(RedDotItem* item, int id, bool isRead) {
    if (MarkEntry(redDot_Data().card_trap_redDotDic, item, id, isRead)) PlayerData::Instance().Save();
}

void RedDotDataMgr::SetTrapSelectRedDotDataById(RedDotItem* item, int id, bool isRead) {
    MarkEntry(redDot_Data().game_trapSelect_redDotDic, item, id, isRead);
}

void RedDotDataMgr::SetTalentRedDotDataById(RedDotItem* item, int id, bool isRead) {
    MarkEntry(redDot_Data().talent_redDotDic, item, id, isRead);
}

void RedDotDataMgr::SetTrapSelectRedDotRead() {
    for (const TrapType trap : PlayerData::Instance().data.cardCollection)
        GetTrapSelectRedDotDataById(FirstRow::Trap + static_cast<int>(trap)).isRead = true;
}

bool RedDotDataMgr::SetFlag(std::string_view name, bool value) {
    FlagSetter setter(name, value);
    Describe(static_cast<FieldVisitor&>(setter), Instance());
    return setter.isFound;
}
