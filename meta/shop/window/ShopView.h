#pragma once

/// The shop's tab of the home window.
class ShopView final {
public:
    /// Renews the offers of the day when their time has come.
    static void DetectShopUpdate(bool force);
};
