#pragma once

#include <concepts>
#include <string>
#include <string_view>

#include "engine/base/Registration.h"
#include "engine/draw/TextLayout.h"
#include "engine/ui/Widget.h"

/// An element that shows a text. It understands the tags <color=…>, <size=…>, <br> and <mspace=…> unless its
/// style is plain. Touches go through it.
class Text : public Widget {
public:
    Text() {
        takesTouch = false;
        style.wraps = false;
    }

    /// How the text looks. The colour is the widget's own.
    TextStyle style;

    const std::string& GetText() const { return text; }
    /// Shows a fixed text, which replaces the one of a term.
    void SetText(std::string newText);
    template <std::integral Number>
    void SetText(Number number) {
        SetText(std::to_string(number));
    }
    /// Shows the text of a term in the player's language, also after the language has changed.
    void SetTerm(std::string newTerm);
    const std::string& Term() const { return term; }

    /// Returns the size in one line, unless the text has line breaks.
    Vec2 PreferredSize() const override;
    float PreferredHeight(float width) const override;

    // For text fields. Places count bytes of the text.
    Rect CaretBefore(std::size_t place);
    std::size_t PlaceAt(Vec2 world);

    void OnFieldsSet() override { Translate(); }
    void OnCreate() override;
    void Draw(DrawList& list, const Paint& around) override;

private:
    template <class Visitor>
    friend void Describe(Visitor& visitor, Text& text);

    /// The last measured size, because layouts ask for it in every frame, but texts seldom change.
    struct Measured {
        std::string text;
        TextStyle style;
        float width = -1.0f;
        Vec2 taken;
    };

    void Translate();
    Vec2 Measure(float width) const;

    std::string text;
    std::string term;
    TextLayout layout;
    mutable Measured unwrapped;
    mutable Measured wrapped;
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
    visitor("isAmount", text.style.isAmount);
    visitor("smallestSize", text.style.smallestSize);
    Describe(visitor, static_cast<Widget&>(text));
}
REGISTER_COMPONENT(Text);
