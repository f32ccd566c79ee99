#include "ui/widgets/TextContentFormat.h"

void TextContentFormat::OnLateFrame() {
    constexpr std::string_view no_breaking_space = "\u00A0";
    Text& label = GetObject().Get<Text>();
    if (label.GetText().find(' ') == std::string::npos) return;
    std::string text = label.GetText();
    for (std::size_t blank = text.find(' '); blank != text.npos; blank = text.find(' ', blank))
        text.replace(blank, 1, no_breaking_space);
    label.SetText(std::move(text));
}
