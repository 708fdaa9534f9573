#pragma once
// What the slicing games share: a blade that follows the finger, and solid things that show their inside when
// they are cut.
#include <deque>

#include "games/kit/halves.h"

namespace reaction {

// It moves through the plane of its object, where a Trail beside it shows its way. Every finger cuts.
class Blade : public Component {
public:
    int cuts = 0;     // the layer of what it goes through
    float lasts = 0;  // so many seconds it still cuts where it was

    void frame() override;
    Vec2 along() const;  // its way in the last frames; zero when it rests

    FIELDS(cuts, lasts)

protected:
    bool touched() const { return !ways.empty(); }
    virtual bool plays() const = 0;
    // Told once or more for each thing in its way.
    virtual void meet(Object& thing) = 0;

private:
    struct Point {
        Vec2 place;  // on the screen
        float age;
    };
    using Way = std::deque<Point>;
    void follow();
    void moveTo(Vec2 screenPoint, bool anew);
    void cutAlong(const Way& way);

    std::map<int, Way> ways;  // by finger
    std::deque<Vec3> places;  // in the world, of the finger that moved last
    float sinceTouch = 1e6f;  // seconds
};

// Cuts it in two and puts a copy of `core` on both cut faces: the star in a ball, the seeds of a melon. A
// core is flat, faces -z, and is made for a thing of scale 1.
std::array<Ref<Half>, 2> cutOpen(const Object& thing, const Cut& cut, const Ref<Object>& core);

}  // namespace reaction
