#include "meta/board/rules/OpenTurn.h"

#include "data/save/PlayerData.h"
#include "services/platform/StoredRecord.h"

namespace {

constexpr auto OpenTurnKey = "BOARD_OPEN_TURN";

}  // namespace

std::optional<OpenTurn> OpenTurn::Find() {
    const auto turn = ReadStoredRecord<OpenTurn>(OpenTurnKey);  // also removes a record that can't be read
    return Preferences::Has(OpenTurnKey) ? std::optional(turn) : std::nullopt;
}

void OpenTurn::Keep() const {
    WriteStoredRecord(OpenTurnKey, *this);
    PlayerData::Instance().Save();
}

void OpenTurn::Close() {
    Preferences::Remove(OpenTurnKey);
}
