#pragma once
// Dealing questions and their wrong answers. None of this can hang on a list that is too short.
//
//     ShuffledPass<Word> words{wordList("fruit")};
//     Word asked = words.next();
//     auto cards = choicesFor(asked, words.all(), 3, &Word::text);   // cards.options[cards.right] is asked
//     auto numbers = drawDistinct(4, [] { return randomInt(1, 31); });
#include <algorithm>
#include <functional>

#include "engine/base/random.h"

// Every item comes once before any comes again.
template <class Item>
class ShuffledPass {
public:
    enum class Then { shuffleAgain, sameOrder };

    ShuffledPass() = default;
    explicit ShuffledPass(std::vector<Item> items, Then then = Then::shuffleAgain)
        : items(shuffled(std::move(items))), then(then) {}

    Item next() {  // an empty list gives an empty item
        if (left() == 0) restart();
        return items.empty() ? Item() : items[dealt++];
    }
    // So many out of one pass, and so all different; a rest that is too short is left out.
    std::vector<Item> next(int count) {
        if (left() < count) restart();
        const auto from = items.begin() + dealt;
        dealt += std::min(count, left());
        return {from, items.begin() + dealt};
    }
    void restart() {
        if (then == Then::shuffleAgain) items = shuffled(std::move(items));
        dealt = 0;
    }
    int left() const { return int(items.size()) - dealt; }  // in this pass
    const std::vector<Item>& all() const { return items; }

private:
    std::vector<Item> items;
    Then then = Then::shuffleAgain;
    int dealt = 0;
};

// Adds what `draw` gives to `drawn` until there are `count` different ones, in the order drawn. Where there
// are not so many to be had it gives up, and returns fewer.
template <class Draw, class Item = std::invoke_result_t<Draw>>
std::vector<Item> drawDistinct(int count, Draw draw, std::vector<Item> drawn = {}) {
    constexpr int triesForEach = 200;
    for (int tries = count * triesForEach; int(drawn.size()) < count && tries > 0; tries--) {
        Item item = draw();
        if (std::find(drawn.begin(), drawn.end(), item) == drawn.end()) drawn.push_back(std::move(item));
    }
    return drawn;
}

template <class Item>
struct Choices {
    std::vector<Item> options;
    int right = 0;  // its place among them
};

// The right answer at any place among others from the pool, `count` in all or as many as there are. No two
// are alike in what the child goes by (`looks`), or a right pick could be judged wrong.
template <class Item, class Looks = std::identity>
Choices<Item> choicesFor(const Item& right, const std::vector<Item>& pool, int count, Looks looks = {}) {
    std::vector<Item> options{right};
    for (Item& other : shuffled(pool)) {
        if (int(options.size()) >= count) break;
        auto alike = [&](const Item& one) { return std::invoke(looks, one) == std::invoke(looks, other); };
        if (std::none_of(options.begin(), options.end(), alike)) options.push_back(std::move(other));
    }
    const int place = randomInt(0, int(options.size()));
    std::swap(options[0], options[place]);
    return {std::move(options), place};
}
