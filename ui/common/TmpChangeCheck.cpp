#include "ui/common/TmpChangeCheck.h"

#include <algorithm>

void TmpChangeCheck::OnTextChange(std::string text) {
    Text& label = Label();
    label.SetText(std::move(text));
    label.GetRect().SetWidth(label.style.letterSpacing +
                             label.style.size * static_cast<float>(CountLetters()));
}

void TmpChangeCheck::OnFrame() {
    if (!AutoSize || CountLetters() == lastTextLength) return;
    lastTextLength = CountLetters();
    Text& label = Label();
    label.GetRect().SetWidth((label.style.letterSpacing + label.style.size) *
                             static_cast<float>(lastTextLength));
}

int TmpChangeCheck::CountLetters() const {
    const auto beginsLetter = [](unsigned char byte) { return (byte & 0xC0) != 0x80; };
    return static_cast<int>(std::ranges::count_if(Label().GetText(), beginsLetter));
}
