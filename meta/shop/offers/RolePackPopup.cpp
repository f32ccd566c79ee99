#include "meta/shop/offers/RolePackPopup.h"

#include "core/Tools.h"
#include "meta/shop/goods/Goods.h"

PackOffer RolePackPopup::ChooseOffer() {
    return PackOffer::Draw(Goods::GetRow<PackSheet>(PackOffer::RolePack), TrapType::Count);
}

void RolePackPopup::ShowStar() {
    Tools::UpdateRoleSpine(Truncate(offer.row->arg1), *star);
    // The hero's page also opens this window when the pack is not on offer. Then there is no clock.
    if (offer.IsOver()) timeNode->SetActive(false);
}
