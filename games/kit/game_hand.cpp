#include "games/kit/game_hand.h"

#include "engine/device/leading_finger.h"
#include "engine/ui/canvas.h"
#include "games/kit/glasses.h"
#include "games/kit/pad_hint.h"
#include "games/kit/per_scene.h"
#include "games/kit/played_with.h"

namespace {
// Seconds.
constexpr float hesitation = 4;   // of play until it comes, restarts and all: quick games are soon over
constexpr float room = 1.5f;      // since the child did something
constexpr float takesEffect = 3;  // since then, too: a later success came by itself

constexpr float belowGame = 420;  // pixels; the gamepad stands above the place that it points at

struct Beginner {
    bool plays = false, knows = false;
    float played = 0, still = takesEffect;  // seconds
};
Beginner& beginner() {
    static PerScene<Beginner> all({});
    return all.here();
}

// A thumb may rest on the screen.
bool childActs() {
    return pointerActs() || input.anyKey().down || input.stick() != Vec2(0) ||
           std::ranges::any_of(input.pad.buttons, &Press::held);
}
}  // namespace

void GameHand::succeeded() { beginner().knows |= childActs() || beginner().still < takesEffect; }

bool GameHand::isDue() {
    const Beginner& child = beginner();
    return child.plays && !child.knows && child.played > hesitation && child.still > room;
}

void GameHand::frame(const Ref<Object>& page, bool plays, const std::function<Gesture()>& gesture) {
    Beginner& child = beginner();
    child.plays = plays;
    if (plays) child.played += frameTime();
    child.still = plays && childActs() ? 0 : child.still + frameTime();
    // In a headset some games have a sign that tells what steers.
    Gesture way = isDue() && !findOne<PadHint>() ? gesture() : Gesture();
    // There the page and the world are seen through different cameras: for what isn't on a page it stands
    // below the game.
    const auto isOnPage = [](const Ref<Object>& thing) {
        return thing && thing->shown() && canvasOf(*thing);
    };
    if (inHeadset() && !way.empty() && !isOnPage(way[0].object)) {
        const Bounds2D area = page->rectangle()->area();
        const Vec2 below(area.center().x, area.min.y - belowGame);
        way = {canvasOf(*page)->onScreen(page->toWorld(deep(below)))};
    }
    if (!hand && way.empty()) return;
    if (!hand) hand = copy(loadTemplate("ui/hint-hand"), page)->get<HintHand>();
    // A thing that one eye sees is shown to that one alone.
    if (behindGlasses() && !way.empty())
        giveToEye(hand->object(), way[0].object ? eyeColorOf(*way[0].object) : Color::white);
    hand->follow(way);
}
