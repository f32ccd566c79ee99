#include "ui/widgets/UIRectRectFormat.h"

#include "engine/ui/Text.h"

void UIRectRectFormat::OnLateFrame() {
    if (!relateRect) return;
    Vec2 size = relateRect->Size();
    if (const Text* text = relateRect->GetObject().Find<Text>()) size.y = text->PreferredHeight(size.x);
    GetObject().Rect()->SetSize(size + Vec2{leftright, topdown});
}
