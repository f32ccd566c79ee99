#include "tools/editors/RowForm.h"

#include <cmath>

#include "engine/base/FieldText.h"
#include "engine/scene/Object.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"

void RowForm::Field(std::string_view path, std::string& text) const {
    TextField& field = row.Get<TextField>(path);
    if (IsReading()) {
        text = field.GetText();
    } else {
        field.SetText(text);
    }
}

template <class Number>
void RowForm::NumberField(std::string_view path, Number& number) const {
    std::string text = FieldText<Number>::Write(number);
    Field(path, text);
    if (!IsReading()) return;
    if (text.empty() && empty == Empty::IsZero) text = "0";
    if (!FieldText<Number>::Read(text, number, {}) || !std::isfinite(number))
        Refuse(path, (std::integral<Number> ? "需要整数: \"" : "需要数字: \"") + text + '"');
}

void RowForm::Refuse(std::string_view path, const std::string& problem) const {
    const Object* caption = row.GetChild(path).FindChild("caption");
    const std::string shown = caption ? caption->Find<Text>()->GetText() : "";
    throw std::runtime_error((shown.empty() ? std::string(path) : shown) + ' ' + problem);
}

void RowForm::Field(std::string_view path, int& number) const {
    NumberField(path, number);
}

void RowForm::Field(std::string_view path, float& number) const {
    NumberField(path, number);
}

void RowForm::IdField(std::string_view path, int& id) const {
    Field(path, id);
    if (!IsReading() && id == 0) row.Get<TextField>(path).SetText("");
}

void RowForm::Mark(std::string_view path, bool& isSet) const {
    Toggle& toggle = row.Get<Toggle>(path);
    if (IsReading()) {
        isSet = toggle.IsOn();
    } else {
        toggle.SetOnQuietly(isSet);
    }
}
