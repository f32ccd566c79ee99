#include "meta/board/MonopolyShopMono.h"

#include "data/tables/DataManager.h"
#include "data/tables/EventSheets.h"
#include "meta/board/MonopolyShopItemMono.h"
#include "meta/board/MonopolyShopItemOnce.h"
#include "ui/pages/Rows.h"

void MonopolyShopMono::OnShow() {
    videoItem->RefreshRemainTimes();
    FillRows<MonopolyShopItemMono>(*ShopContentObj, DataManager::Instance().GetRowDataList<MonopolyShop>(),
                                   [](auto& item, const MonopolyShop& pack) { item.Init(pack); });
}
