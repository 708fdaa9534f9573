#pragma once
// A shop without its screen: wares that are bought once, of which one is in use. All its state is in the
// stored settings. ShopPage shows one; a game with a screen of its own asks offer() what to show.
//
//     CoinShop shop{Purse("HopCoins"), "HopSkin", numberedWares("HopOwned", {0, 100, 250})};
//     if (shop.buy(2)) shop.choose(2);
#include <functional>
#include <vector>

#include "games/kit/purse.h"

struct Ware {
    std::string key;  // 1 is stored there once it is bought
    int price = 0;    // 0: everybody's from the start
};
std::vector<Ware> numberedWares(const std::string& prefix, const std::vector<int>& prices);  // "prefix0" …

// For a game that stores in a way of its own what was bought. It is never asked about free wares.
struct Bought {
    std::function<bool(int ware)> has;
    std::function<void(int ware)> add;
};
Bought boughtFlags(const std::string& key, const std::vector<Ware>& wares);  // a sign for each ware, "101"

struct CoinShop {
    enum class Offer { tooDear, affordable, owned, chosen };

    Purse purse;
    std::string chosenKey;  // where the number of the one in use is stored
    std::vector<Ware> wares;
    Bought bought{};      // in place of the wares' keys
    int firstNumber = 0;  // as which the first ware is stored there

    bool owns(int ware) const;
    Offer offer(int ware) const;
    bool buy(int ware) const;            // whether it is owned now; nothing is paid twice
    bool choose(int ware) const;         // only what is owned
    int chosen() const;                  // always one of the wares, whatever is stored
    int beside(int ware, int by) const;  // after the last one comes the first
};
