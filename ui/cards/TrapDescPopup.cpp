/*
 * Fills a bubble with a name and a description and places it by a card. The ways to show it meet
 * in Say, which also clears `flag`; only ShowTrapCharacter sets it again, to hide the bubble on a
 * second tap.
 */
#include "ui/cards/TrapDescPopup.h"

#include "core/Tools.h"
#include "core/sound/SoundManager.h"
#include "data/tables/TrapSheets.h"
#include "ui/common/Bubble.h"
#include "ui/pages/NodePath.h"

void TrapDescPopup::Show(const Object& cell, const TrapSheet& row) {
    Say(Tools::GetLanguageText(row, "trapName"), Tools::GetLanguageText(row, "trapDescription"));
    GetObject().SetPosition({GetObject().Position().x, cell.Position().y});
}

void TrapDescPopup::ShowInOver(const RectTransform& cell, std::string name, std::string desc) {
    Say(std::move(name), std::move(desc));
    PlaceBubble(*GetObject().Rect(), *tail, cell, BubbleSide::Above);
}

void TrapDescPopup::ShowTrapInOver(const RectTransform& cell, const TrapSheet& row) {
    ShowInOver(cell, Tools::GetLanguageText(row, "trapName"), Tools::GetLanguageText(row, "trapDescription"));
}

void TrapDescPopup::ShowTrapCharacter(const RectTransform& cell, const TrapCharacter& row) {
    // `flag` outlives a tap that hides the bubble, so it counts only while the bubble is visible.
    if (GetObject().IsActiveSelf() && flag == row.id) return GetObject().SetActive(false);
    std::string desc = Tools::GetLanguageText(row, "characterDescribe");
    // Line breaks go without a space in their place, so the text flows as one paragraph.
    std::erase_if(desc, [](char letter) { return letter == '\n' || letter == '\r'; });
    ShowInOver(cell, Tools::GetLanguageText(row, "characterName"), std::move(desc));
    // Must follow ShowInOver, since Say resets it to -1.
    flag = row.id;
}

void TrapDescPopup::Say(std::string name, std::string desc) {
    NodePath::LinkNode(*this);
    GetObject().SetActive(true);
    flag = -1;
    title->SetText(std::move(name));
    ShowNormalText(std::move(desc));
}

void TrapDescPopup::OnClick(const PointerEvent&) {
    SoundManager::Instance().PlayUISound(SoundDefine::ui_click);
    GetObject().SetActive(false);
}
