#pragma once
// For makers of levels: which recipe a level is drawn from, and laying things out by chance.
//
//     struct Recipe { int from, until = 0; int friends = 1, walls = 0; };   // the levels that it may come in
//     const Recipe recipes[] = {{.from = 1}, {.from = 3, .friends = 2}, …};
//     for (int number = 1; number <= 60; number++) {
//         recipe = &recipeFor(number, recipes, recipe, chance);
//         file += textOf(drawnLevel([&](int) { return draw(*recipe); },
//                                   [&](const Level& level) { return proofOf(level).won() >= 0.8f; }));
//     }
#include <functional>
#include <iostream>
#include <stdexcept>

#include "engine/base/format.h"
#include "engine/base/math.h"
#include "engine/base/random.h"

// What a level is told in, so that its file stays short and reads back the same.
inline float tenths(float value) { return rounded(value, 1); }
inline Vec2 tenths(Vec2 value) { return {tenths(value.x), tenths(value.y)}; }
inline Vec2 hundredths(Vec2 value) { return {rounded(value.x, 2), rounded(value.y, 2)}; }

// A new one comes at its own level. In between, the later ones are the likelier, and none comes twice
// running.
template <class Recipe, size_t count>
const Recipe& recipeFor(int number, const Recipe (&recipes)[count], const Recipe* last, Random& chance) {
    std::vector<float> weights;
    for (const Recipe& recipe : recipes) {
        if (recipe.from == number) return recipe;
        bool fits = recipe.from < number && &recipe != last;
        if constexpr (requires { recipe.until; })
            fits = fits && (recipe.until == 0 || number <= recipe.until);
        weights.push_back(fits ? float(recipe.from + 3) : 0);
    }
    const int found = pickWeighted(weights, chance);
    return found < 0 ? *last : recipes[found];
}

// Puts down so many things, each of which may need some tries. Whether all found a place.
inline bool putAll(int count, const std::function<bool()>& put) {
    constexpr int triesForEach = 40;
    for (int i = 0; i < count; i++) {
        int tries = 0;
        while (!put())
            if (++tries == triesForEach) return false;
    }
    return true;
}

// The first level that is fair. `draw` hears how many it has drawn before, and gives none where a draw
// doesn't come out.
template <class Draw, class Fair>
auto drawnLevel(const Draw& draw, const Fair& fair) {
    constexpr int mostDraws = 200000;
    int judged = 0;
    for (int draws = 0; draws < mostDraws; draws++)
        if (auto level = draw(draws); level && ++judged && fair(*level)) {
            std::cout << formatText("{0} draws, {1} judged\n", draws + 1, judged) << std::flush;
            return *level;
        }
    throw std::runtime_error(formatText("none of {0} draws is fair, {1} judged", mostDraws, judged));
}
