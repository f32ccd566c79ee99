#include "meta/shop/offers/PushedOffers.h"

void PreparePushedPage(Object&, const PushItem&) {}
