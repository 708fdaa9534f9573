/*
 * Sells wares for coins and keeps what was bought and chosen in the stored settings. Offering,
 * buying and choosing ask owns() first, whose at() throws for a wrong index, so the plain
 * wares[ware] after it relies on that call. A purchase is recorded under the ware's own key or, if
 * given, through the functions in bought.
 */
#include "games/kit/coin_shop.h"

#include <algorithm>

#include "core/state/local_prefs.h"

std::vector<Ware> numberedWares(const std::string& prefix, const std::vector<int>& prices) {
    std::vector<Ware> wares;
    for (int price : prices) wares.push_back({prefix + std::to_string(wares.size()), price});
    return wares;
}

Bought boughtFlags(const std::string& key, const std::vector<Ware>& wares) {
    const auto has = [=](int ware) {
        const std::string flags = LocalPrefs::GetString(key);
        return ware < int(flags.size()) && flags[ware] == '1';
    };
    return {has, [=](int ware) {
                std::string flags;
                // The string is built anew for the full list, so a shorter stored one grows: with
                // prices {0, 50, 100} and nothing stored, buying ware 2 writes 101.
                for (int i = 0; i < int(wares.size()); i++)
                    flags += i == ware || wares[i].price == 0 || has(i) ? '1' : '0';
                LocalPrefs::SetString(key, flags);
            }};
}

bool CoinShop::owns(int ware) const {
    if (wares.at(ware).price == 0) return true;
    return bought.has ? bought.has(ware) : LocalPrefs::GetInt(wares[ware].key) == 1;
}

CoinShop::Offer CoinShop::offer(int ware) const {
    if (owns(ware)) return ware == chosen() ? Offer::chosen : Offer::owned;
    return purse.covers(wares[ware].price) ? Offer::affordable : Offer::tooDear;
}

bool CoinShop::buy(int ware) const {
    if (owns(ware)) return true;
    // Paying comes before recording, so a refused payment leaves nothing marked as bought.
    if (!purse.spend(wares[ware].price)) return false;
    if (bought.add) bought.add(ware);
    else LocalPrefs::SetInt(wares[ware].key, 1);
    return true;
}

bool CoinShop::choose(int ware) const {
    if (!owns(ware)) return false;
    if (!chosenKey.empty()) LocalPrefs::SetInt(chosenKey, ware + firstNumber);
    return true;
}

int CoinShop::chosen() const {
    // With firstNumber 1 a stored 3 is ware 2. A number outside the list falls back to ware 0.
    int stored = LocalPrefs::GetInt(chosenKey, firstNumber) - firstNumber;
    return stored >= 0 && stored < int(wares.size()) ? stored : 0;
}

int CoinShop::beside(int ware, int by) const {
    int count = std::max(int(wares.size()), 1);
    // The remainder of a negative number is negative, so count is added: of three wares, the one
    // before ware 0 is (-1 + 3) % 3 = 2.
    return ((ware + by) % count + count) % count;
}
