#include "tools/covers/sitting.h"

#include <cstdio>
#include <thread>

#include "app/script.h"
#include "core/state/game_static.h"
#include "engine/base/clock.h"
#include "engine/base/settings.h"
#include "engine/device/window.h"
#include "engine/draw/eyes.h"
#include "engine/draw/frame.h"
#include "engine/net/http.h"
#include "engine/ui/image.h"
#include "engine/ui/parts/companion.h"
#include "engine/ui/parts/motions.h"
#include "engine/ui/test_hand.h"
#include "games/kit/game_shell.h"
#include "games/kit/hint_hand.h"
#include "tools/covers/framing.h"

namespace {
constexpr double frameLength = 1.0 / 60;
constexpr double pageTime = 1;  // until a page stands
constexpr int mostPages = 6;    // before play
constexpr double tapTime = 0.1;
constexpr int laterMoments = 2, tapsBetween = 5;
constexpr double tapPause = 0.5;
constexpr float middleReach = 0.25f;   // of the screen's width, to each side
constexpr float worthWaiting = 1.03f;  // a later moment must show so much more

void tap(Vec2 point) {
    input.feed(FingerDown{0, point});
    pass(tapTime);
    input.feed(FingerUp{0, point});
}

// What leads on towards play: a start button, or the first card or level to choose.
Ref<Control> wayIn() {
    static const std::set<std::string> texts = {"开始", "开始游戏", "开始训练", "知道了"};
    const auto controls = reachable();
    for (auto& control : controls)
        if (control->object().name == "BtnStart" || texts.contains(readable(control->object())))
            return control;
    for (auto& control : controls) {
        const Object& object = control->object();
        bool card = object.parent() && object.parent()->name == "Cards" && object.find("Face/Text");
        if (card || object.find("Face/Lock")) return control;
    }
    return {};
}

bool inPlay() {
    Ref<GameShell> shell = findOne<GameShell>();
    return shell && shell->running();
}

// Clock, score, companion, hint hand and the buttons at the sides look alike in all games, and a cover would
// cut them in two.
Pixels withoutFurniture(const CoverWishes& wishes) {
    std::vector<Ref<Object>> hidden;
    for (const std::string& name : wishes.hides)
        if (Ref<Object> object = findObject(name)) hidden.push_back(object);
    for (auto& image : findAll<Image>())
        if (image->picture && image->picture.name() == "shape/pill") hidden.push_back(&image->object());
    for (auto& companion : findAll<Companion>()) hidden.push_back(&companion->object());
    for (auto& control : findAll<Control>())
        if ((!wishes.keepsButtons || control->object().name == "BtnSetting") &&
            control->object().get<ButtonLook>() && canvasOf(control->object()) &&
            std::abs(fingerPlace(*control).x / screenSize().x - 0.5f) > middleReach)
            hidden.push_back(&control->object());
    for (auto& object : hidden) object->setOn(false);
    Pixels picture = drawnFrame();
    for (auto& object : hidden)
        if (object) object->setOn(true);
    return picture;
}

void start() {
    for (int page = 0; page < mostPages && !inPlay(); page++) {
        Ref<Control> control = wayIn();
        if (!control) return;
        tap(fingerPlace(*control));
        pass(pageTime);
    }
}

void playAsWished(const CoverWishes& wishes) {
    Script script;
    script.addTaps(wishes.taps);
    script.addDrags(wishes.drags);
    script.addKeys(wishes.keys);
    for (double time = 0; time < *wishes.seconds; time += frameLength) {
        script.play(time);
        pass(frameLength);
    }
}

// Taps about the middle of the screen, and keeps the moment with the most to see.
void findBestMoment(Shots& shots, const CoverWishes& wishes) {
    Random chance(wishes.seed);
    const bool inShell = inPlay();
    for (int moment = 0; moment < laterMoments; moment++) {
        for (int i = 0; i < tapsBetween; i++) {
            tap(screenSize() * Vec2(randomFloat(0.35f, 0.65f, chance), randomFloat(0.3f, 0.7f, chance)));
            pass(tapPause);
            if ((inShell && !inPlay()) || findControl("BtnAgain") || (!inShell && wayIn())) return;
        }
        Pixels picture = drawnFrame();
        if (detailOf(picture) < worthWaiting * detailOf(shots.play)) continue;
        shots.play = std::move(picture);
        shots.bare = withoutFurniture(wishes);
    }
}
}  // namespace

void pass(double seconds) {
    for (double left = seconds; left > 1e-9; left -= frameLength) {
        while (http().busy()) {  // skins and themes come from files, between two frames
            http().pump();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        runFrame(frameLength, false);
        moveVirtualClock(frameLength);
    }
}

Pixels drawnFrame() {
    // The game's own hand. Its object would come back, and the hand itself sets its size.
    for (auto& hand : findAll<HintHand>()) {
        hand->setOn(false);
        hand->object().setLocalScale(0);
    }
    runFrame(0, true);
    return readFrame();
}

Shots takeShots(const std::string& scene, const CoverWishes& wishes) {
    seedRandom(wishes.seed);
    if (wishes.levelKey.empty()) GameStatic::GameTrainDifficulty = wishes.level;
    else settings().setInt(wishes.levelKey, wishes.level);
    GameStatic::IsGameMain = true;
    loadScene(scene);
    runFrame(0, false);
    if (sceneName() != scene) throw std::runtime_error("it does not open");
    pass(pageTime);

    start();
    const bool inShell = inPlay();
    if (wishes.seconds) playAsWished(wishes);
    if (inShell && !inPlay()) {  // the game has changed since; its end page would be no cover
        std::fprintf(stderr, "%s is over before the moment that its covers.data names\n", scene.c_str());
        endWorld();
        CoverWishes anyMoment = wishes;
        anyMoment.seconds.reset();
        return takeShots(scene, anyMoment);
    }
    Shots shots;
    shots.play = drawnFrame();
    shots.bare = withoutFurniture(wishes);
    shots.behindGlasses = eyesKeptApart();
    if (!wishes.seconds) findBestMoment(shots, wishes);
    endWorld();
    return shots;
}
