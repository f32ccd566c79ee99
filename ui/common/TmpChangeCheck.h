#pragma once

#include <string>

#include "engine/ui/Text.h"

/// Makes a label as wide as its text would be if all letters were square, as Chinese ones are.
class TmpChangeCheck final : public Component {
public:
    using Needs = Text;

    bool AutoSize = true;  // follows every change of the text

    void OnTextChange(std::string text);
    void OnFrame() override;

private:
    Text& Label() const { return GetObject().Get<Text>(); }
    int CountLetters() const;

    int lastTextLength = 0;

    FIELDS(TmpChangeCheck, AutoSize);
};
REGISTER_COMPONENT(TmpChangeCheck);
