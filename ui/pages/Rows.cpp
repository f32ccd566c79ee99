#include "ui/pages/Rows.h"

#include <stdexcept>

void ShowRows(Object& list, std::size_t count) {
    if (list.ChildCount() == 0) throw std::runtime_error("the list " + list.name + " has no row to copy");
    while (list.ChildCount() < count)
        list.Child(0).Clone(&list);
    for (std::size_t i = 0; i < list.ChildCount(); ++i)
        list.Child(i).SetActive(i < count);
}
