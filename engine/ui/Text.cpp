#include "engine/ui/Text.h"

#include "engine/system/Languages.h"

void Text::SetText(std::string newText) {
    text = std::move(newText);
    term.clear();
}

void Text::SetTerm(std::string newTerm) {
    term = std::move(newTerm);
    Translate();
}

void Text::Translate() {
    if (!term.empty()) text = Languages::Translate(term);
}

void Text::OnCreate() {
    Translate();
    Languages::OnChange().Listen(*this, [this] { Translate(); });
}

void Text::Draw(DrawList& list, const Paint& around) {
    if (text.empty()) return;
    // Tags may colour single letters, so the widget's colour is that of the letters without a tag. Its alpha
    // fades them all.
    style.color = color.WithAlpha(1.0f);
    Paint paint = OwnPaint(around);
    paint.color = around.color.WithAlpha(around.color.a * color.a);
    if (paint.color.a <= 0.0f) return;
    layout.Arrange(text, style, GetRect().Box());
    layout.Draw(list, GetObject().ToWorld(), paint);
}

Vec2 Text::PreferredSize() const {
    return Measure(0.0f);
}

float Text::PreferredHeight(float width) const {
    return Measure(style.wraps ? width : 0.0f).y;
}

Vec2 Text::Measure(float width) const {
    Measured& measured = width > 0.0f ? wrapped : unwrapped;
    if (measured.text != text || measured.width != width || measured.style != style) {
        measured = {text, style, width, PreferredTextSize(text, style, width)};
    }
    return measured.taken;
}

Rect Text::CaretBefore(std::size_t place) {
    layout.Arrange(text, style, GetRect().Box());
    return layout.CaretBefore(place);
}

std::size_t Text::PlaceAt(Vec2 world) {
    layout.Arrange(text, style, GetRect().Box());
    return layout.PlaceAt(GetObject().ToWorld().Inverse() * world);
}
