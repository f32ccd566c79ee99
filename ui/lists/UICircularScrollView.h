#pragma once

#include <functional>

#include "engine/ui/ListView.h"

/// The lists of equipment: a `ListView` with arrows that show where there is more, and with the panels of
/// blueprints and merge stones after the last cell. Cells to a line, spacing and padding are set in the
/// `ListView`. The name of a cell's object is its index, from 0; the callback gets its number, from 1.
class UICircularScrollView final : public Component {
public:
    using Needs = ListView;

    void Init(std::function<void(Object& cell, int number)> callBack);
    /// Shows `num` cells. The list stays where it was scrolled to.
    void ShowList(int num);
    void UpdateList() { ShowList(List().Count()); }
    void UpdateCell(int number);
    void DisposeAll() { m_FuncCallBackFunc = nullptr; }
    ListView& List() const { return GetObject().Get<ListView>(); }

    Ref<Object> m_PointingFirstArrow;
    Ref<Object> m_PointingEndArrow;
    Ref<RectTransform> bluepritePanel;
    Ref<RectTransform> compoundMar;
    /// Whether all cells are put away before the list is shown again, so that a cell may get another object.
    bool m_IsClearList = false;

    void OnLateFrame() override;

private:
    ScrollView& View() const { return GetObject().Get<ScrollView>(); }
    void PlacePanels();
    void UpdateArrows();

    std::function<void(Object&, int)> m_FuncCallBackFunc;
    float cellsLength = 0.0f;

    FIELDS(UICircularScrollView, m_PointingFirstArrow, m_PointingEndArrow, bluepritePanel, compoundMar,
           m_IsClearList);
};
REGISTER_COMPONENT(UICircularScrollView);
