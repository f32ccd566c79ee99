#pragma once

#include <functional>

#include "engine/ui/ListView.h"

/// The equipment lists: a `ListView` (its cells to a line, spacing and padding are set there) with arrows
/// that say where more lies, and with the panels of blueprints and merge stones behind its last cell. A
/// cell's object bears its index, from 0, as its name; the callback is told its number, from 1.
class UICircularScrollView final : public Component {
public:
    using Needs = ListView;

    void Init(std::function<void(Object& cell, int number)> callBack);
    /// Stays where it was scrolled to.
    void ShowList(int num);
    void UpdateList() { ShowList(List().Count()); }
    void UpdateCell(int number);
    void DisposeAll() { m_FuncCallBackFunc = nullptr; }
    ListView& List() const { return GetObject().Get<ListView>(); }

    Ref<Object> m_PointingFirstArrow;
    Ref<Object> m_PointingEndArrow;
    Ref<RectTransform> bluepritePanel;
    Ref<RectTransform> compoundMar;
    /// No cell keeps its object from one list to the next.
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
