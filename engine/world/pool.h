#pragma once
#include <memory>

#include "engine/world/world.h"

// Copies of a template that are used again. A free one is off; taking it puts the template's values back and
// ends the tweens that its last use left, but for endless ones. A copy of a Pool is the same pool.
class Pool {
public:
    enum class Pick { first, lastReturned, longestFree, any };
    // When none is free. At `most`, make takes the oldest one out of use and makeOrNothing gives none.
    enum class Empty { make, makeOrNothing, reuseOldest, giveNothing };
    struct Rules {
        Pick pick = Pick::first;
        Empty empty = Empty::make;
        int makeAtOnce = 1;
        int most = 0;               // 0: no limit
        bool restore = true;        // the template's values at each taking
        bool cloneNames = true;     // "Star(Clone)", else "Star"
        bool backToParent = false;  // a returned one goes back under the pool's parent
        // What counts as free besides being returned; by default an object that was switched off.
        std::function<bool(Object&)> isFree{};
        // Hears of each new copy before its hooks run, numbered from 0: to name it, say.
        std::function<void(Object&, int number)> made{};
        // Shows and hides in place of the switch: by opacity, say. A copy stays on once it was taken.
        std::function<void(Object&, bool shown)> show{};
    };

    Pool() : Pool(Ref<Object>()) {}
    explicit Pool(Ref<Object> source, Ref<Object> parent = {}) : Pool(source, parent, Rules()) {}
    Pool(Ref<Object> source, Ref<Object> parent, Rules rules);
    Pool(const Pool&) = default;  // and no move, which would leave one without a stock
    Pool& operator=(const Pool&) = default;

    void fill(int count);      // makes so many free ones ahead of time
    void fillUpTo(int count);  // until it holds so many in all

    // Shown and in its place; empty when the rules say so. `prepare` runs before it is shown.
    Ref<Object> take(const std::function<void(Object&)>& prepare = {});
    Ref<Object> take(Vec3 position, Quat turn = Quat(1, 0, 0, 0));
    Ref<Object> takeUnder(Ref<Object> parent);  // with its local values
    Ref<Object> takeHidden();                   // by the default rule it is free until it is switched on
    bool lastWasNew() const;                    // the last taking had to make its copy

    void giveBack(Ref<Object> object);                      // twice does nothing, nor does a stranger
    void giveBackAfter(Ref<Object> object, float seconds);  // unless it is returned or taken anew before
    void giveAllBack(bool toParent = false);
    static bool giveBackToItsPool(Ref<Object> object);  // false when it has none
    void destroyAll();

    int size() const;
    std::vector<Ref<Object>> all() const;  // in the order of their making
    std::vector<Ref<Object>> inUse() const;

private:
    struct Stock;
    std::shared_ptr<Stock> stock;
};

// Puts a copy's fields, pose and switches back to those of its template, as far as both still have the same
// parts.
void restore(Object& copy, const Object& source);
