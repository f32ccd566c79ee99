#include "meta/heroes/chests/ChestOpenPopup.h"

void ChestOpenPopup::SetInfo(const ShopSheet&, std::string_view, bool, bool) {}
