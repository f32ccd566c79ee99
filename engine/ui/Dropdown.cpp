#include "engine/ui/Dropdown.h"

#include <algorithm>

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"

namespace {

/// Shows the list in front of everything else on its page.
void PutInFront(Object& list) {
    const Canvas* const page = list.Parent() ? Canvas::Of(*list.Parent()) : nullptr;
    if (!page) return;
    Canvas* const own = list.Find<Canvas>();
    Canvas& canvas = own ? *own : list.Add<Canvas>();
    canvas.sortingLayer = page->sortingLayer;
    canvas.sortingOrder = page->sortingOrder + 1;
}

}  // namespace

void Dropdown::SetValue(int index) {
    const int before = value;
    SetValueQuietly(index);
    if (value != before) onChange(value);
}

void Dropdown::SetValueQuietly(int index) {
    value = std::clamp(index, 0, std::max(0, static_cast<int>(options.size()) - 1));
    Show();
}

void Dropdown::SetOptions(std::vector<std::string> newOptions) {
    options = std::move(newOptions);
    Close();
    SetValueQuietly(value);
}

void Dropdown::OnCreate() {
    if (list) list->SetActive(false);
    OnAnyPress().Listen(*this, [this](Object* pressed) {
        if (IsOpen() && !(pressed && (pressed->IsBelow(*list) || pressed->IsBelow(GetObject())))) Close();
    });
    Show();
}

void Dropdown::OnClick(const PointerEvent&) {
    if (!isInteractable) return;
    IsOpen() ? Close() : Open();
}

void Dropdown::Open() {
    if (!list || IsOpen() || list->ChildCount() == 0) return;
    Object& pattern = list->Child(0);
    pattern.SetActive(false);
    for (int i = 0; i < static_cast<int>(options.size()); ++i) {
        Object& row = pattern.Clone(list.Get());
        row.SetActive(true);
        if (Text* text = row.FindInChildren<Text>()) text->SetText(options[static_cast<std::size_t>(i)]);
        auto* button = row.Find<Button>();
        (button ? *button : row.Add<Button>()).onClick.Listen(*this, [this, i] {
            Close();
            SetValue(i);
        });
    }
    PutInFront(*list);
    list->SetActive(true);
}

void Dropdown::Close() {
    if (!IsOpen()) return;
    list->SetActive(false);
    for (std::size_t i = 1; i < list->ChildCount(); ++i)
        list->Child(i).Destroy();
}

void Dropdown::Show() {
    const auto index = static_cast<std::size_t>(value);
    if (label) label->SetText(index < options.size() ? options[index] : std::string());
}
