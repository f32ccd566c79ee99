#include "ui/lists/UICircularScrollView.h"

#include <algorithm>
#include <string>

#include "data/save/PlayerData.h"

namespace {

/// Returns the height of a panel whose entries stand in lines of six.
float RoomForEntries(std::size_t entries, float around) {
    return static_cast<float>(entries / 6) * 207.0f + around;
}

bool IsPanelShown(const Ref<RectTransform>& panel) {
    return panel && panel->GetObject().IsActiveSelf();
}

}  // namespace

void UICircularScrollView::Init(std::function<void(Object&, int)> callBack) {
    m_FuncCallBackFunc = std::move(callBack);
    List().fill = [this](Object& cell, int index) {
        cell.name = std::to_string(index);
        if (m_FuncCallBackFunc) m_FuncCallBackFunc(cell, index + 1);
    };
    UpdateArrows();
}

void UICircularScrollView::ShowList(int num) {
    if (bluepritePanel)
        bluepritePanel->GetObject().SetActive(!PlayerData::Instance().data.blueprint.IsEmpty());
    if (compoundMar) compoundMar->GetObject().SetActive(!PlayerData::Instance().data.compoundMar.IsEmpty());
    if (m_IsClearList) List().Show(0);
    List().Show(num);
    const RectTransform& content = *View().content;
    cellsLength = View().isHorizontal ? content.Width() : content.Height();
    OnLateFrame();
}

void UICircularScrollView::UpdateCell(int number) {
    if (Object* cell = List().FindCell(number - 1)) List().fill(*cell, number - 1);
}

/// Places the panels again in every frame, because their heights change with their contents.
void UICircularScrollView::OnLateFrame() {
    PlacePanels();
    UpdateArrows();
}

void UICircularScrollView::PlacePanels() {
    const ScrollView& view = View();
    float end = cellsLength, reserved = cellsLength;
    const auto append = [&](RectTransform& panel, float room) {
        if (view.isHorizontal) {
            panel.SetInset(RectEdge::Left, end, panel.Width());
            end += panel.Width() + List().spacing.x;
        } else {
            panel.SetInset(RectEdge::Top, end, panel.Height());
            end += panel.Height() + List().spacing.y;
        }
        reserved += room;
    };
    if (IsPanelShown(bluepritePanel))
        append(*bluepritePanel, view.isHorizontal
                                    ? 1.5f * bluepritePanel->Width()
                                    : RoomForEntries(PlayerData::Instance().data.blueprint.Size(), 353.0f));
    if (IsPanelShown(compoundMar))
        append(*compoundMar, view.isHorizontal
                                 ? compoundMar->Width()
                                 : RoomForEntries(PlayerData::Instance().data.compoundMar.Size(), 573.0f));
    if (view.isHorizontal) {
        view.content->SetWidth(std::max({end, reserved, view.View().Width()}));
    } else {
        view.content->SetHeight(std::max({end, reserved, view.View().Height()}));
    }
}

void UICircularScrollView::UpdateArrows() {
    const ScrollView& view = View();
    const auto axis = view.isHorizontal ? &Vec2::x : &Vec2::y;
    const bool scrolls = (view.content->Size() - view.View().Size()).*axis >= 10.0f;
    const float place = view.NormalizedPosition().*axis;
    if (m_PointingFirstArrow) m_PointingFirstArrow->SetActive(scrolls && place < 0.9f);
    if (m_PointingEndArrow) m_PointingEndArrow->SetActive(scrolls && place > 0.1f);
}
