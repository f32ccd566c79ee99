#include "engine/ui/TextField.h"

#include <algorithm>
#include <cmath>

#include "engine/base/FieldText.h"
#include "engine/draw/Camera.h"
#include "engine/system/Input.h"
#include "engine/time/FrameTime.h"

namespace {

Ref<TextField> focused;
bool isAllChosen = false;  // in the focused field, by Ctrl A
std::string draft;         // stands at its caret, but isn't part of its text yet

bool IsContinuation(char byte) {
    return (static_cast<unsigned char>(byte) & 0xC0) == 0x80;
}

std::size_t LetterBefore(std::string_view text, std::size_t place) {
    while (place > 0 && IsContinuation(text[--place])) {
    }
    return place;
}

std::size_t LetterAfter(std::string_view text, std::size_t place) {
    if (place < text.size()) ++place;
    while (place < text.size() && IsContinuation(text[place]))
        ++place;
    return place;
}

int LetterCount(std::string_view text) {
    return static_cast<int>(
        std::count_if(text.begin(), text.end(), [](char byte) { return !IsContinuation(byte); }));
}

}  // namespace

TextField* TextField::Focused() {
    return focused.Get();
}

void TextField::SetText(std::string newText) {
    text = std::move(newText);
    caret = text.size();
    Show();
}

void TextField::OnCreate() {
    OnAnyPress().Listen(*this, [this](Object* pressed) {
        if (IsFocused() && !(pressed && pressed->IsBelow(GetObject()))) Unfocus();
    });
    Show();
}

void TextField::Focus() {
    if (IsFocused() || !isInteractable) return;
    if (focused) focused->Unfocus();
    focused = this;
    isAllChosen = false;
    draft.clear();
    isUntouched = true;
    caret = text.size();
    Input::StartTextInput();
    Show();
}

void TextField::Unfocus() {
    if (!IsFocused()) return;
    focused = nullptr;
    Input::StopTextInput();
    if (!draft.empty()) Write(std::exchange(draft, {}));  // what was seen there stays
    Show();
    onEndEdit(text);
}

void TextField::Write(std::string_view letters) {
    float number = 0.0f;
    const bool replaces = std::exchange(isUntouched, false) && replacesNumber;
    const bool beginsAnew =
        std::exchange(isAllChosen, false) || (replaces && FieldText<float>::Read(text, number, {}));
    std::string changed = beginsAnew ? "" : text;
    const std::size_t place = beginsAnew ? 0 : caret;
    std::string allowed;
    for (const char letter : letters) {
        if (static_cast<unsigned char>(letter) < 32 && !(hasManyLines && letter == '\n')) continue;
        const bool isDigit = letter >= '0' && letter <= '9';
        const bool isSign = letter == '-' && place == 0 && allowed.empty() && !changed.starts_with('-');
        const bool isPoint = letter == '.' && (changed + allowed).find('.') == std::string::npos;
        if (kind == TextFieldKind::Any || isDigit || isSign || (isPoint && kind == TextFieldKind::Number)) {
            allowed += letter;
        }
    }
    while (mostLetters > 0 && !allowed.empty() && LetterCount(changed) + LetterCount(allowed) > mostLetters) {
        allowed.resize(LetterBefore(allowed, allowed.size()));
    }
    if (allowed.empty()) return;
    changed.insert(place, allowed);
    caret = place + allowed.size();
    Change(std::move(changed));
}

void TextField::EraseLetter() {
    if (caret == 0) return;
    const std::size_t start = LetterBefore(text, caret);
    std::string changed = text;
    changed.erase(start, caret - start);
    caret = start;
    Change(std::move(changed));
}

void TextField::Submit() {
    const Ref<TextField> self = this;
    onSubmit(text);
    if (self) Unfocus();
}

void TextField::OnFrame() {
    if (!IsFocused()) return;
    const Ref<TextField> self = this;
    for (InputEvent& event : Input::Events()) {
        if (event.isTaken || !self || !IsFocused()) continue;
        if (event.kind == InputKind::Text) {
            draft.clear();
            Write(event.text);
        } else if (event.kind == InputKind::Draft) {
            ShowDraft(event.text);
        } else if (event.kind == InputKind::KeyDown) {
            Press(event);
        } else {
            continue;
        }
        event.isTaken = true;  // so that letters don't work as shortcuts while the player writes
    }
}

void TextField::ShowDraft(const std::string& composed) {
    if (!composed.empty()) EraseChosen();
    draft = composed;
    Show();
    if (const Camera* const camera = FindMainCamera(); camera && label) {
        const Rect line = label->CaretBefore(caret);
        Input::ShowDraftAt(camera->ToScreen(label->GetObject().ToWorld() * Vec2{line.x, line.y}));
    }
}

bool TextField::EraseChosen() {
    if (!std::exchange(isAllChosen, false)) return false;
    caret = 0;
    Change("");
    return true;
}

void TextField::Press(const InputEvent& event) {
    if (!draft.empty()) return;  // on some systems the keys that compose it come, too
    const bool doesErase = event.key == Key::Backspace || event.key == Key::Delete;
    const bool isWithinText = doesErase || (event.key >= Key::Left && event.key <= Key::End);
    if (isWithinText) isUntouched = false;
    if (event.control && event.key == Key{'v'}) return Write(Input::ClipboardText());
    if (event.control && event.key == Key{'c'}) return Input::SetClipboardText(text);
    if (event.control && event.key == Key{'a'}) return void(isAllChosen = true);
    if (doesErase && EraseChosen()) return;
    if (isWithinText) isAllChosen = false;
    switch (event.key) {
        case Key::Backspace:
            return EraseLetter();
        case Key::Delete:
            if (caret == text.size()) return;
            caret = LetterAfter(text, caret);
            return EraseLetter();
        case Key::Left:
            caret = LetterBefore(text, caret);
            return;
        case Key::Right:
            caret = LetterAfter(text, caret);
            return;
        case Key::Home:
            caret = 0;
            return;
        case Key::End:
            caret = text.size();
            return;
        case Key::Return:
            return hasManyLines ? Write("\n") : Submit();
        case Key::Escape:
            return Unfocus();
        default:
            return;
    }
}

void TextField::OnClick(const PointerEvent& event) {
    if (!isInteractable) return;
    isAllChosen = false;
    const bool isSecondClick = IsFocused();
    if (!draft.empty()) Unfocus();  // it ends before the caret goes elsewhere
    Focus();
    if (isSecondClick) isUntouched = false;  // it chooses a place within the text
    if (label && !text.empty()) caret = std::min(label->PlaceAt(event.world), text.size());
}

void TextField::Draw(DrawList& list, const Paint& around) {
    constexpr float blinkSeconds = 0.5f, width = 4.0f, chosenStrength = 0.25f;
    if (!IsFocused() || !label) return;
    Paint paint = around;
    paint.color = paint.color * label->color;
    const auto draw = [&](float left, float right, const Rect& line) {
        const Affine& place = label->GetObject().ToWorld();
        const Vertex corners[] = {{place * Vec2{left, line.y}, {}, {}},
                                  {place * Vec2{right, line.y}, {}, {}},
                                  {place * Vec2{right, line.Top()}, {}, {}},
                                  {place * Vec2{left, line.Top()}, {}, {}}};
        const std::uint16_t triangles[] = {0, 1, 2, 0, 2, 3};
        list.AddMesh(nullptr, corners, triangles, paint);
    };
    if (isAllChosen) {
        paint.color.a *= chosenStrength;
        return draw(label->CaretBefore(0).x, label->CaretBefore(text.size()).x, label->CaretBefore(0));
    }
    if (std::fmod(Time().realNow, 2.0 * blinkSeconds) > blinkSeconds) return;
    Rect box = label->CaretBefore(caret + draft.size());
    if (box.height <= 0.0f)
        box = {label->GetRect().Box().Center().x, -label->style.size * 0.5f, 0.0f, label->style.size};
    draw(box.x - width * 0.5f, box.x + width * 0.5f, box);
}

void TextField::Change(std::string newText) {
    text = std::move(newText);
    Show();
    onChange(text);
}

void TextField::Show() {
    if (label) {
        label->style.isPlain = true;
        label->SetText(IsFocused() ? std::string(text).insert(caret, draft) : text);
    }
    if (placeholder) placeholder->SetEnabled(text.empty() && !IsFocused());
}
