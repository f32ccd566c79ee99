#include "meta/shop/offers/NewbiePackPopup.h"

#include "meta/shop/goods/Goods.h"

PackOffer NewbiePackPopup::ChooseOffer() {
    if (offer.row) return offer;
    return PackOffer::Draw(Goods::GetRow<PackSheet>(PackOffer::NewbiePack), TrapType::Count, true);
}
