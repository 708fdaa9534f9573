#pragma once
#include "engine/physics/body3d.h"
#include "games/kit/hint_hand.h"

namespace reaction {

// For a child who doesn't know yet how to cut: whatever is thrown stays at the top of its way for a while,
// and a hand shows the stroke through it.
//
//     lesson.follow(thrown, cuts < 3, *hand);
//     if (!lesson.holds()) throwMore();
class Lesson {
public:
    static constexpr float patience = 4;  // seconds

    // The hand keeps away from what harms.
    void follow(const std::vector<Ref<Body3D>>& thrown, bool needed, HintHand& hand,
                const std::vector<Ref<Object>>& harmful = {});
    bool holds() const;
    void end();  // everything falls on

private:
    struct Waiting {
        Ref<Body3D> body;
        float gravity, left;
    };
    std::vector<Waiting> all;  // also those that have waited, until they are gone
    Ref<Body3D> shown;         // what the hand cuts
};

}  // namespace reaction
