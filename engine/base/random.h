#pragma once
// Chance. Everything draws from the shared source unless it is given one of its own:
// randomInt(0, 6), shuffled(cards), pick(words, mySource).
#include <cstdint>
#include <initializer_list>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/base/math.h"

class Random {
public:
    Random();  // starts somewhere else every time
    explicit Random(uint64_t seed) : state(seed) {}

    int wholeNumber(int from, int to);   // without `to`; reversed bounds give from to + 1 to from
    float number(float from, float to);  // both ends included, in any order

    // The next draws give these values, one each, and throw when they don't fit what is asked for.
    void script(std::initializer_list<double> values);

private:
    uint64_t next();
    double scripted(double lowest, double highest);

    uint64_t state;
    std::vector<double> waiting;  // last one first
};

Random& sharedRandom();          // main thread only
void seedRandom(uint64_t seed);  // the shared source

inline int randomInt(int from, int to, Random& source = sharedRandom()) {
    return source.wholeNumber(from, to);
}
inline float randomFloat(float from = 0, float to = 1, Random& source = sharedRandom()) {
    return source.number(from, to);
}
bool randomChance(float chance, Random& source = sharedRandom());  // 0 never, 1 always

Vec2 randomInCircle(Random& source = sharedRandom());  // radius 1, evenly
Vec3 randomInBall(Random& source = sharedRandom());
Vec3 randomDirection(Random& source = sharedRandom());  // length 1
Quat randomTurn(Random& source = sharedRandom());

// One of the list's items; an empty list gives an empty item and draws nothing.
template <class List>
auto pick(const List& list, Random& source = sharedRandom()) {
    using Item = std::decay_t<decltype(list[0])>;
    return std::size(list) ? Item(list[source.wholeNumber(0, static_cast<int>(std::size(list)))]) : Item();
}

template <class Item>
Item pick(std::initializer_list<Item> list, Random& source = sharedRandom()) {
    return std::data(list)[source.wholeNumber(0, static_cast<int>(list.size()))];
}

// The place of an item, drawn by weight: pickWeighted(weights) or pickWeighted(prizes, &Prize::weight).
// Negative weights count as 0; without any weight the answer is -1.
int pickWeightedPlace(const std::vector<float>& weights, Random& source);
template <class List>
int pickWeighted(const List& weights, Random& source = sharedRandom()) {
    return pickWeightedPlace(std::vector<float>(std::begin(weights), std::end(weights)), source);
}
template <class List, class Item, class Weight>
int pickWeighted(const List& list, Weight Item::*weight, Random& source = sharedRandom()) {
    std::vector<float> weights;
    for (const auto& item : list) weights.push_back(static_cast<float>(item.*weight));
    return pickWeightedPlace(weights, source);
}

// `count` different places of the list in random order; all of them when there are fewer.
template <class Item>
std::vector<Item> pickDistinct(std::vector<Item> list, int count, Random& source = sharedRandom()) {
    int size = static_cast<int>(list.size());
    if (count > size) count = size;
    if (count < 0) count = 0;
    for (int i = 0; i < count; i++) {
        int other = source.wholeNumber(i, size);
        if (other != i) std::swap(list[i], list[other]);
    }
    list.erase(list.begin() + count, list.end());
    return list;
}

// A new list in random order, every order equally likely.
template <class Item>
std::vector<Item> shuffled(std::vector<Item> list, Random& source = sharedRandom()) {
    int size = static_cast<int>(list.size());
    return pickDistinct(std::move(list), size, source);
}
