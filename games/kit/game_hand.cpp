#include "games/kit/game_hand.h"

#include "engine/device/leading_finger.h"
#include "engine/ui/canvas.h"
#include "games/kit/glasses.h"
#include "games/kit/pad_hint.h"
#include "games/kit/per_scene.h"
#include "games/kit/played_with.h"
#include "host/headset/vr_camera_control.h"

namespace {
// Seconds.
constexpr float hesitation = 4;   // of play until it comes, restarts and all: quick games are soon over
constexpr float room = 1.5f;      // since the child did something
constexpr float takesEffect = 3;  // since then, too: a later success came by itself

// On an eye's picture in a headset: below the game and beside the course clock. The gamepad stands above it.
constexpr Vec2 besideClock(400, -1060);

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
    Gesture way;
    if (isDue() && !findOne<PadHint>()) {  // in a headset some games have a sign that tells what steers
        way = gesture();
        if (way.empty()) child.still -= frameTime();  // the child's last move is still at work
    }
    // There the page and the world are seen through different cameras: for what isn't on a page it stands
    // below the game.
    const auto isOnPage = [](const Ref<Object>& thing) {
        return thing && thing->shown() && canvasOf(*thing);
    };
    if (inHeadset() && !way.empty() && !isOnPage(way[0].object)) {
        const Canvas& canvas = *canvasOf(*page);
        const Vec2 place = besideClock / VRCameraControl::scaleOf(canvas.object());
        way = {{canvas.onScreen(canvas.object().toWorld(deep(place))), way[0].hold}};
    }
    if (!hand && way.empty()) return;
    if (!hand) hand = copy(loadTemplate("ui/hint-hand"), page)->get<HintHand>();
    // A thing that one eye sees is shown to that one alone.
    if (behindGlasses() && !way.empty())
        giveToEye(hand->object(), way[0].object ? eyeColorOf(*way[0].object) : Color::white);
    hand->follow(way);
}
