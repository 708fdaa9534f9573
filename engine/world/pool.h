#pragma once
#include "engine/world/world.h"

// Copies of a template that are used again. A free one is off; taking it puts the template's values back.
class Pool {
public:
    enum class Pick { first, lastReturned, longestFree, any };
    enum class Empty { make, reuseOldest, giveNothing };
    struct Rules {
        Pick pick = Pick::first;
        Empty empty = Empty::make;
        int makeAtOnce = 1;
        int most = 0;            // 0: no limit
        bool restore = true;     // the template's values at each taking
        bool cloneNames = true;  // "Star(Clone)", else "Star"
        // What counts as free besides being returned; by default an object that was switched off.
        std::function<bool(Object&)> isFree{};
    };

    Pool() = default;
    explicit Pool(Ref<Object> source, Ref<Object> parent = {}) : Pool(source, parent, Rules()) {}
    Pool(Ref<Object> source, Ref<Object> parent, Rules rules)
        : source(source), parent(parent), rules(std::move(rules)) {}

    void fill(int count);  // makes free ones ahead of time
    // Shown and in its place; empty when the rules say so.
    Ref<Object> take();
    Ref<Object> take(Vec3 position, Quat turn = Quat(1, 0, 0, 0));
    void giveBack(Ref<Object> object);  // twice does nothing
    void giveAllBack();
    int size() const { return int(members.size()); }
    std::vector<Ref<Object>> inUse() const;

private:
    struct Member {
        Ref<Object> object;
        int64_t since = 0;  // taken or returned
    };
    bool isFree(const Member& member) const;
    Member* pickFree();
    Member* make();
    Ref<Object> takeAnd(const std::function<void(Object&)>& place);

    Ref<Object> source, parent;
    Rules rules;
    std::vector<Member> members;
    int64_t changes = 0;
};

// Puts a copy's fields, pose and switches back to those of its template, as far as both still have the same
// parts.
void restore(Object& copy, const Object& source);
