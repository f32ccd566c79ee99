#pragma once

#include <string>

#include "engine/base/CallBack.h"
#include "engine/base/Registration.h"
#include "engine/ui/PointerEvents.h"
#include "engine/ui/Text.h"

enum class TextFieldKind { Any, Whole, Number };
ENUM_NAMES(TextFieldKind, Any, Whole, Number);

/// A text that the player writes. One field at a time has the keyboard.
class TextField : public Widget, public ClickHandler {
public:
    CallBack<const std::string&> onChange;
    /// Sent when the field loses the keyboard.
    CallBack<const std::string&> onEndEdit;
    /// Sent when the player presses Enter; `onEndEdit` follows.
    CallBack<const std::string&> onSubmit;

    Ref<Text> label;
    /// The text that is shown while this one is empty.
    Ref<Text> placeholder;
    TextFieldKind kind = TextFieldKind::Any;
    int mostLetters = 0;  // 0: any number
    bool hasManyLines = false;
    bool isInteractable = true;
    /// Whether the first letter that is typed into a number replaces it, as in a spreadsheet.
    bool replacesNumber = false;

    const std::string& GetText() const { return text; }
    /// Sets the text without calling the listeners.
    void SetText(std::string newText);

    void Focus();
    void Unfocus();
    bool IsFocused() const { return Focused() == this; }
    /// Returns the field that has the keyboard; null when none has.
    static TextField* Focused();

    /// Inserts letters at the caret, as if they were typed.
    void Write(std::string_view letters);
    void EraseLetter();
    void Submit();

    void OnCreate() override;
    void OnFieldsSet() override { SetText(text); }
    void OnFrame() override;
    void OnDisable() override { Unfocus(); }
    void OnClick(const PointerEvent& event) override;
    /// Draws the caret.
    void Draw(DrawList& list, const Paint& around) override;

private:
    void ShowDraft(const std::string& composed);
    void Press(const InputEvent& event);
    /// Erases the text when all of it is chosen, and returns whether it was.
    bool EraseChosen();
    void Change(std::string newText);
    void Show();

    std::string text;
    std::size_t caret = 0;     // in bytes of the text
    bool isUntouched = false;  // since it was given the keyboard

    FIELDS(TextField, label, placeholder, kind, mostLetters, hasManyLines, isInteractable, replacesNumber,
           text);
};
REGISTER_COMPONENT(TextField);
