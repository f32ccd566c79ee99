#pragma once

#include <string>
#include <string_view>

#include "engine/base/Registration.h"
#include "engine/draw/TextLayout.h"
#include "engine/ui/Widget.h"

/// Lettering. Understands the tags <color=…>, <size=…>, <br> and <mspace=…> unless its style is plain.
class Text : public Widget {
public:
    /// All but the colour, which is the widget's own.
    TextStyle style;

    const std::string& GetText() const { return text; }
    /// Also ends what a term gave.
    void SetText(std::string newText);
    void SetText(long long number) { SetText(std::to_string(number)); }
    /// The text of this key in the player's language, now and after the language has changed.
    void SetTerm(std::string newTerm);
    const std::string& Term() const { return term; }

    void OnFieldsSet() override;
    void OnCreate() override;
    void OnEnable() override;
    void Draw(DrawList& list, const Paint& paint) override;
    /// In one line, unless the text breaks it.
    Vec2 PreferredSize() const override;
    float PreferredHeight(float width) const override;

private:
    template <class Visitor>
    friend void Describe(Visitor& visitor, Text& text);

    std::string text;
    std::string term;
    TextLayout layout;
};

template <class Visitor>
void Describe(Visitor& visitor, Text& text) {
    visitor("text", text.text);
    visitor("term", text.term);
    visitor("size", text.style.size);
    visitor("edge", text.style.edge);
    visitor("edgeWidth", text.style.edgeWidth);
    visitor("align", text.style.align);
    visitor("height", text.style.height);
    visitor("letterSpacing", text.style.letterSpacing);
    visitor("lineSpacing", text.style.lineSpacing);
    visitor("wraps", text.style.wraps);
    visitor("isPlain", text.style.isPlain);
    visitor("smallestSize", text.style.smallestSize);
    Describe(visitor, static_cast<Widget&>(text));
}
