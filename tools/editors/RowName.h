#pragma once

#include "engine/base/Registration.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextField.h"

enum class NamedSheet { Unit, Trap, DeathEffect };
ENUM_NAMES(NamedSheet, Unit, Trap, DeathEffect);

/// Shows beside a field the name that belongs to the id in it.
class RowName final : public Component {
public:
    /// Gives "名字" when the sheet has no such row.
    static std::string GetItemValue(NamedSheet sheet, int id);
    /// Gives null for an unknown unit.
    static const Sprite* FigureOf(int unitId);

    void Show();
    void OnCreate() override;

    int idForZero = 0;  // the id that is meant when the field says 0

private:
    NamedSheet sheet = NamedSheet::Unit;
    Ref<TextField> idField;
    Ref<Text> label;
    Ref<Image> figure;

    FIELDS(RowName, sheet, idField, label, figure);
};
REGISTER_COMPONENT(RowName);
