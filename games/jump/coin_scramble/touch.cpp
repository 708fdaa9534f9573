/*
 * Calls the functions that a touch sets off, and answers questions about the rectangle of play.
 */
#include "games/jump/coin_scramble/touch.h"

#include "engine/base/random.h"
#include "engine/world/world.h"

namespace jump::coin_scramble {

bool callAll(const std::vector<CFGTouchFunction>& functions, Component& touched, Object& toucher) {
    bool allNamed = true;
    // Held as a Ref and checked before use, because an earlier function in the list may have
    // destroyed the toucher.
    Ref<Object> other = toucher;
    for (const CFGTouchFunction& one : functions) {
        if (one.functionName.empty()) continue;
        if (one.targetTag.empty()) allNamed = false;
        else if (one.targetTag == "TouchTarget") {
            // The toucher receives the touched component itself; tagged targets get the parameter
            // from the list. A tag that finds nothing is passed over and does not change the
            // answer.
            if (other) other->call(one.functionName, Ref<Target>(touched));
        } else if (Ref<Object> target = findTagged(one.targetTag)) {
            target->call(one.functionName, one.functionParameter);
        }
    }
    return allNamed;
}

Vec3 AreaLimits::place() const { return {randomFloat(left, right), 0, randomFloat(front, back)}; }

Vec3 AreaLimits::nearest(Vec3 point) const {
    // Height is left alone. The clamping needs left <= right and front <= back.
    return {std::clamp(point.x, left, right), point.y, std::clamp(point.z, front, back)};
}

}  // namespace jump::coin_scramble
