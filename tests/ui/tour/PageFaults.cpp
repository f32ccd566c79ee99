#include "tests/ui/tour/PageFaults.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <map>
#include <optional>
#include <vector>

#include "core/helpers/TransformExt.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/ShrinkToFit.h"
#include "engine/ui/Text.h"
#include "ui/rewards/RewardShowItem.h"

namespace {

constexpr float Leeway = 2.0f;  // in page units

Rect ScreenInWorld() {
    return FindMainCamera()->VisibleRect();
}

/// Is true when `outer` contains this share of `inner`, measured around the middle.
bool Holds(const Rect& outer, const Rect& inner, float share) {
    const Vec2 reach = Vec2{inner.width, inner.height} * (0.5f * share);
    return outer.Contains(inner.Center() - reach) && outer.Contains(inner.Center() + reach);
}

std::string SizeText(Vec2 size) {
    return std::to_string(Ceiling(size.x)) + " x " + std::to_string(Ceiling(size.y));
}

/// Returns how large letters are on a page 1080 wide. What is shrunk as a whole for a short screen counts
/// with its full size.
float ShownSize(const Text& text, const TextLayout& layout) {
    float size = layout.ShownSize();
    for (const Object* around = &text.GetObject(); around && !around->Find<Canvas>();
         around = around->Parent())
        size *= around->Find<ShrinkToFit>() ? 1.0f : around->LocalScale().y;
    return size;
}

std::optional<std::string> FindTextFault(const Text& text) {
    if (text.GetText().empty()) return std::nullopt;
    const std::string quoted = '"' + text.GetText() + '"';
    if (!text.style.isPlain && quoted.find('{') != quoted.npos) return quoted + " has an unfilled place";

    const RectTransform& box = text.GetRect();
    TextLayout layout;
    layout.Arrange(text.GetText(), text.style, box.Box());
    const float airOfALine = (Font::LineHeight - 1.0f) * layout.ShownSize();
    if (layout.Size().x > box.Width() + Leeway || layout.Size().y - airOfALine > box.Height() + Leeway)
        return quoted + " takes " + SizeText(layout.Size()) + " in a box of " + SizeText(box.Size());

    constexpr float capitals = 0.714f, smallest = 16.0f;
    if (const float height = ShownSize(text, layout) * capitals; height < smallest)
        return quoted + " has capitals of " + std::to_string(height) + " pixels";

    const Object& object = text.GetObject();
    const bool mayBeAway =
        !object.IsActive() || object.FindInParents<Mask>() || object.FindInParents<ScrollView>();
    if (!mayBeAway && !Holds(ScreenInWorld(), box.WorldBox(), 0.95f)) return quoted + " is off the screen";
    return std::nullopt;
}

/// Scrolls the element to the middle of its lists, or beside it by this share of their length, as far as
/// possible.
void ScrollIntoView(const Object& element, float aside) {
    for (const Object* around = element.Parent(); around; around = around->Parent()) {
        auto* list = around->Find<ScrollView>();
        if (!list || !list->content || !element.IsBelow(list->content->GetObject())) continue;
        const Rect view = list->View().WorldBox(), content = list->content->WorldBox();
        const Vec2 goal = view.Center() + Vec2{view.width, view.height} * aside;
        const Vec2 way = element.Rect()->WorldCenter() - goal, place = list->NormalizedPosition();
        const auto moved = [](float share, float length, float room) {
            return room > 0.0f ? std::clamp(share + length / room, 0.0f, 1.0f) : share;
        };
        list->SetNormalizedPosition({moved(place.x, way.x, content.width - view.width),
                                     moved(place.y, way.y, content.height - view.height)});
    }
}

bool FillsScreen(const Object& element) {
    return Holds(element.Rect()->WorldBox(), ScreenInWorld(), 0.99f);
}

std::optional<std::string> FindObstacle(const Object& button) {
    constexpr float core = 0.6f;  // this share of its width and height must be reachable
    const Rect box = button.Rect()->WorldBox();
    if (!Holds(ScreenInWorld(), box, core)) return "lies off the screen";
    const Object* hit = FindElementAt(FindMainCamera()->ToScreen(box.Center()));
    if (hit && hit->IsBelow(button)) return std::nullopt;
    return hit ? "can't be reached: a touch lands on " + hit->name : "takes no touch";
}

std::optional<std::string> FindButtonFault(const Object& button) {
    std::optional<std::string> obstacle;
    for (const float aside : {0.0f, -0.4f, 0.4f}) {
        ScrollIntoView(button, aside);
        obstacle = FindObstacle(button);
        if (!obstacle) break;
    }
    return obstacle;
}

/// Is true for buttons, but not for rewards: their explanation gives way to the button that claims them.
bool IsButton(const Component& component) {
    if (component.GetObject().Find<RewardShowItem>()) return false;
    if (const auto* button = dynamic_cast<const Button*>(&component)) return button->IsInteractable();
    return dynamic_cast<const ClickHandler*>(&component) != nullptr;
}

/// Goes through a page from back to front and notes its faults.
struct Inspection {
    void Visit(const Object& object, bool takesTouch) {
        if (!object.IsActive()) return VisitHidden(object);
        if (const auto* group = object.Find<WidgetGroup>()) {
            if (group->alpha <= 0.0f) return;
            takesTouch = takesTouch && group->takesTouch;
        }
        for (const auto& component : object.Components()) {
            if (component->IsEnabled()) Visit(*component, takesTouch);
        }
        for (std::size_t i = 0; i < object.ChildCount(); ++i)
            Visit(object.Child(i), takesTouch);
    }

    void Visit(const Component& component, bool takesTouch) {
        const Object& object = component.GetObject();
        if (const auto* text = dynamic_cast<const Text*>(&component)) {
            Note(object, FindTextFault(*text));
            Note(object, CompareWithOtherRows(*text));
        }
        if (!takesTouch) return;
        const auto* widget = dynamic_cast<const Widget*>(&component);
        if (widget && widget->takesTouch && FillsScreen(object)) buttons.clear();
        if (IsButton(component) && !FillsScreen(object)) buttons.push_back(&object);
    }

    /// Names in the rows of a list have the same path.
    std::optional<std::string> CompareWithOtherRows(const Text& text) {
        const std::string& words = text.GetText();
        if (!std::ranges::any_of(words, [](unsigned char c) { return std::isalpha(c) || c >= 0x80; }) ||
            std::ranges::any_of(words, [](unsigned char c) { return std::isdigit(c); }))
            return std::nullopt;
        TextLayout layout;
        layout.Arrange(words, text.style, text.GetRect().Box());
        const float share = layout.ShownSize() / text.style.size;
        const auto [first, isFirst] = shares.try_emplace(TransformExt::Hierarchy(text.GetObject()), share);
        if (isFirst || first->second == share) return std::nullopt;
        return '"' + words + "\" is shrunk to " + std::to_string(share) + ", in another row to " +
               std::to_string(first->second);
    }

    /// Checks parts that only another state of the page shows, when their text and size are known already.
    void VisitHidden(const Object& object) {
        if (object.Find<LayoutController>()) return;
        if (const auto* text = object.Find<Text>(); text && !text->Term().empty())
            Note(object, FindTextFault(*text));
        for (std::size_t i = 0; i < object.ChildCount(); ++i)
            VisitHidden(object.Child(i));
    }

    void Note(const Object& object, const std::optional<std::string>& fault) {
        if (fault) faults.insert(TransformExt::Hierarchy(object) + ": " + *fault);
    }

    std::vector<const Object*> buttons;  // only those in front of the dark area behind the foremost window
    std::set<std::string> faults;
    std::map<std::string, float> shares;  // of its size, at which the first text with that path is shown
};

}  // namespace

std::set<std::string> FindPageFaults(const Object& page) {
    Inspection inspection;
    inspection.Visit(page, true);
    for (const Object* button : inspection.buttons)
        inspection.Note(*button, FindButtonFault(*button));
    return inspection.faults;
}
