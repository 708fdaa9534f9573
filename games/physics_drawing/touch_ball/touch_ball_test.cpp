#include "games/kit/level_recipes.h"
#include "games/kit/list_text.h"
#include "games/physics_drawing/touch_ball/level_maker.h"
#include "games/physics_drawing/touch_ball/touch_test.h"

namespace physics_drawing::touch_ball {
namespace {
class TouchBall : public TouchTest {};

std::string textOf(const Level& level) {
    constexpr const char* holds[] = {"none", "hook", "chain", "jumping"};
    constexpr const char* kinds[] = {"board", "crate",  "bomb",   "bumper",  "bubble", "button",  "cannon", "laser",
                                     "magnet", "portal", "flipper", "fan", "spinner", "slider", "gate", "hatch"};
    constexpr const char* switches[] = {"animStart", "objDisappear", "animStop", "cannonStart",
                                        "fanStart",  "fanStop",      "objAppear"};
    auto point = [](Vec2 at) { return formatText("[{0}, {1}]", rounded(at.x, 2), rounded(at.y, 2)); };
    auto pin = [&](const Pin& it) {
        return "{at: " + point(it.at) + (it.hold != Hold::none ? std::string(", hold: ") + holds[int(it.hold)] : "") +
               (it.to != Vec2(0) ? ", to: " + point(it.to) : "") +
               (it.helper >= 0 ? ", helper: " + toText(it.helper) : "") + "}";
    };
    auto thing = [&](const Thing& it) {
        return "{" + (it.kind != Kind::board ? std::string("kind: ") + kinds[int(it.kind)] + ", " : "") +
               "at: " + point(it.at) + (it.size != Vec2(0) ? ", size: " + point(it.size) : "") +
               (it.turn != 0 ? ", turn: " + toText(it.turn) : "") +
               (it.to != Vec2(0) ? ", to: " + point(it.to) : "") +
               (it.target >= 0 ? formatText(", target: {0}, does: ", it.target) + switches[int(it.does)] : "") + "}";
    };
    std::string text = "- {pins: " + listText(level.pins, pin);
    if (!level.things.empty()) text += ", things: " + listText(level.things, thing);
    return text + ", balls: " + toText(level.balls) + (level.shown ? ", shown: true}\n" : "}\n");
}
}  // namespace

TEST_F(TouchBall, DISABLED_TryPieces) {
    Random chance(5);
    std::string file;
    for (int number : {1, 5, 9, 14, 20, 26, 33, 40, 47, 54, 61, 69, 77, 85, 93, 101, 109, 117, 125, 133, 141, 149, 157, 165, 173}) {
        const Ingredient& main = ingredientFor(number, nullptr, chance);
        for (int i = 0; i < 4;) {
            std::optional<Level> level = drawLevel(number, main, chance);
            if (!level) continue;
            i++;
            const LevelProof proof = proofOf(*level);
            std::cout << "level " << number << " won " << proof.won() << " effort " << proof.effort() << " stars " << proof.stars() << "\n" << std::flush;
            file += textOf(*level);
        }
    }
    writeFile("/tmp/touch/pieces.data", file);
}

}  // namespace physics_drawing::touch_ball
