#pragma once

#include <string_view>

#include "ui/pages/BaseWindow.h"

struct ShopSheet;

/// What a chest may hold, with a button that opens it.
class ChestOpenPopup final : public BaseWindow {
public:
    void SetInfo(const ShopSheet& shopSheet, std::string_view skin, bool showPurchase, bool isKeyOpen);
};
