#pragma once
// Looks some seconds ahead, as a good player does, and finds what saves the penguin.
#include <optional>

#include "games/reaction/penguin_adventure/course.h"

namespace reaction::penguin_adventure {

// One touch of a button, after so many seconds.
struct Deed {
    enum Kind { jump, slide } kind = jump;
    float hold = 0.1f;  // seconds
    float wait = 0;
};

class Foresight {
public:
    explicit Foresight(Course& course);  // sees what stands where by now

    // What must be done in this moment by someone who acts `late` seconds after seeing it, so that there are
    // still some `spare` ones; nothing where all goes well, or there is more time.
    std::optional<Deed> deed(float late = 0, float spare = 0.15f) const;
    bool holdsJet() const;  // for one that flies: whether it should rise

private:
    struct Danger {
        Bounds2D box;
        Vec2 velocity{0};
        bool falls = false;
        float floor = 0;  // where it ends
        float from = 0;   // seconds from now, when it sets out
        Bounds2D after(float seconds) const;
    };
    struct Motion {
        Vec2 at, velocity;
        float gravity;
        bool grounded = false, slides = false, acted = false;
        float stands = 0;  // seconds in front of something
        Bounds2D box(float lift) const;
    };

    void seeMonster(Object& monster, const Bounds2D& box);
    bool isSolid(const Bounds2D& box) const;
    void act(Motion& motion, const Deed& deed, float time) const;
    void move(Motion& motion) const;
    bool fails(const Motion& motion, float time) const;
    // Where it goes wrong within so many seconds. A jump or slide has gone well once it led beyond a place.
    std::optional<float> trouble(const std::optional<Deed>& deed, float seconds, float beyond = 0) const;
    float roomFor(Deed deed, float beyond) const;

    Course& course;
    PA_PlayerController& penguin;
    std::vector<Danger> dangers;
    std::vector<Bounds2D> planks, springs, ends;  // at an end something else goes on: a canon, the castle
    std::vector<Vec2> prizes;
};

}  // namespace reaction::penguin_adventure
