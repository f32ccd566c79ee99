#include "meta/shop/window/ShopView.h"

void ShopView::DetectShopUpdate(bool) {}
