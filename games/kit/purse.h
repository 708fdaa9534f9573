#pragma once
// What a child has earned and may spend: coins, gems, a stock of hints. It holds no copy of the amount, so
// any number of purses may stand for the same one.
#include <functional>
#include <string>

class Purse {
public:
    Purse() = default;
    explicit Purse(const std::string& key, int atFirst = 0);          // in the stored settings
    Purse(std::function<int()> read, std::function<void(int)> write)  // anywhere else: in a save file
        : read(std::move(read)), write(std::move(write)) {}

    // Over a stored number with decimals, of which a part of a coin stays untouched.
    static Purse withDecimals(const std::string& key);

    int amount() const;        // never below 0, whatever is stored
    std::string text() const;  // the same to be shown, with its decimals
    bool covers(int price) const { return amount() >= price; }
    void add(int count) const;
    bool spend(int price) const;  // false, and nothing is taken, when there is too little

private:
    std::function<int()> read;
    std::function<void(int)> write;
    std::function<std::string()> exactly;  // where it has decimals
};
