#pragma once

#include <string>

#include "engine/ui/Text.h"

/// Keeps a label as wide as its letters would be if they were square, as Chinese ones are.
class TmpChangeCheck final : public Component {
public:
    using Needs = Text;

    bool AutoSize = true;  // follows every change of the text by itself

    void OnTextChange(std::string text);
    void OnFrame() override;

private:
    Text& Label() const { return *GetObject().Find<Text>(); }
    int CountLetters() const;

    int lastTextLength = 0;

    FIELDS(TmpChangeCheck, AutoSize);
};
REGISTER_COMPONENT(TmpChangeCheck);
