#pragma once

#include <string>

#include "engine/base/Describe.h"

/// An entry of the store's price list, in the player's language and currency.
struct PriceData {
    std::string productId;
    std::string type;
    std::string title;
    std::string name;
    std::string description;
    std::string price;
    std::string price_amount_micros = "0";  // despite its name the plain price, "0.99"
    std::string price_currency_code;
    std::string skuDetailsToken;

    std::string GetPrice() const { return price.empty() ? "$ xxxx" : price; }

    FIELDS(PriceData, productId, type, title, name, description, price, price_amount_micros,
           price_currency_code, skuDetailsToken);
};
