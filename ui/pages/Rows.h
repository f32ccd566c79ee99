#pragma once

#include <cstddef>
#include <ranges>
#include <type_traits>

#include "engine/scene/Object.h"
#include "ui/pages/BaseWindow.h"
#include "ui/pages/NodePath.h"

/// Shows exactly the first `count` children of `list`. When there are too few, its first child is copied.
void ShowRows(Object& list, std::size_t count);

/// Fills a short list, with one row for each item. The template has one row, as the only child of `list`;
/// further rows are copied from it and kept. `Row` is the row's component. If it is a `BaseWindow`, its nodes
/// are found first.
///     FillRows(*prices, offers, [](Object& row, const Offer& offer) { … });
///     FillRows<MailItem>(*list, mails, [](MailItem& row, const Mail& mail, int index) { … });
template <class Row = Object, std::ranges::sized_range Items, class Fill>
void FillRows(Object& list, Items&& items, Fill fill) {
    ShowRows(list, std::ranges::size(items));
    int index = 0;
    for (auto&& item : items) {
        Object& node = list.Child(static_cast<std::size_t>(index));
        Row* row = nullptr;
        if constexpr (std::is_same_v<Row, Object>) {
            row = &node;
        } else {
            row = &node.Get<Row>();
            // The list may be hidden, so the row's OnCreate may not have found its nodes yet.
            if constexpr (std::is_base_of_v<BaseWindow, Row>) NodePath::LinkNode(*row);
        }
        if constexpr (std::is_invocable_v<Fill, Row&, decltype(item), int>) {
            fill(*row, item, index);
        } else {
            fill(*row, item);
        }
        ++index;
    }
}
