#pragma once

#include <optional>

#include "engine/base/Registration.h"
#include "engine/draw/DrawList.h"
#include "engine/ui/Text.h"

/// Makes the text beside a linked account say so when the game isn't copied to the cloud.
class BackupNote final : public Component {
public:
    /// The cloud's answer can come while the page is open.
    void OnFrame() override;

private:
    std::optional<bool> isShownAsHeld;
    Color linked, held;

    FIELDS(BackupNote, linked, held);
};
REGISTER_COMPONENT(BackupNote);
