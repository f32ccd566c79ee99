#include "ui/badges/RedDotDataMgr.h"

#include <algorithm>

#include "data/save/PlayerData.h"
#include "engine/base/Field.h"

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

}  // namespace

RedDot_Data& RedDotDataMgr::redDot_Data() {
    return PlayerData::Instance().data.redDot_Data;
}

RedDotRead& RedDotDataMgr::EntryOf(OrderedMap<int, RedDotRead>& entries, int id, bool isReadByDefault) {
    if (RedDotRead* known = entries.Find(id)) return *known;
    return entries[id] = {id, isReadByDefault};
}

bool RedDotDataMgr::SetFlag(std::string_view name, bool value) {
    FlagSetter setter(name, value);
    Describe(static_cast<FieldVisitor&>(setter), Instance());
    return setter.isFound;
}
