/*
 * Colours the box by level and lets it react to the game: it opens when play begins, closes with a
 * smile on completion, and cries for a moment after a miss. The ball's arrival is only reported to
 * the controller; the closing follows in a later check of the game state. Opening and closing each
 * wait for a static flag as well as the right state.
 */
#include "games/physics_drawing/box_throw/box.h"

#include "games/physics_drawing/box_throw/box_throw.h"

namespace physics_drawing::box_throw {
namespace {
constexpr int levelsInColor = 10;
constexpr Color red{1, 0, 0, 1}, green{0, 1, 0, 1};
constexpr float glowOfLamp = 0.5f;
constexpr float criesFor = 1.6f;

void light(Model& lamp, const Color& color) {
    lamp.own().color = color;
    lamp.own().glow = {color.r * glowOfLamp, color.g * glowOfLamp, color.b * glowOfLamp, 1};
}
}  // namespace

void TBBoxThemeController::setboxTheme(int LevelNo, Model& renderer) const {
    const Picture* colors[] = {&TBlue, &TGreen, &TPink, &TPurple, &TYellow};
    // Levels 0 to 9 are blue and 40 to 49 yellow; from 50 on the body stays black.
    const int ten = LevelNo / levelsInColor;
    renderer.own().picture = ten < int(std::size(colors)) ? *colors[ten] : TBlack;
}

void TBBoxThemeController::setboxCapTheme(int LevelNo, Model& renderer) const {
    const Picture* colors[] = {&TBlueCap, &TGreenCap, &TPinkCap, &TPurpleCap, &TYellowCap, &TBlackCap};
    const int ten = LevelNo / levelsInColor;
    renderer.own().picture = ten < int(std::size(colors)) ? *colors[ten] : TBlack;
}

void TBBoxScript::started() {
    const int level = TBGameManager::instance().CurrentLevel;
    const TBBoxThemeController& theme = *TBBoxThemeController::instance;
    theme.setboxTheme(level, *object().child(1).get<Model>());
    for (int flap : {2, 3}) theme.setboxCapTheme(level, *object().child(flap).getBelow<Model>());
}

void TBBoxScript::overlapEnter(const Overlap& overlap) {
    if (overlap.other.name == "Ball") TBGameController::GControlManager->OnLevelCompletion();
}

void TBBoxScript::frame() {
    const TBGameState state = TBGameManager::instance().CurrentGameState;
    // The state is tested first, so a request made too early stays set until its state comes. The
    // exchange then clears it, and the animation is triggered once instead of every frame.
    if (state == TBGameState::CompletedState && std::exchange(isBoxCloseReady, false)) {
        get<Animator>()->trigger("CloseTrigger");
        light(*signalLight, green);
        blastPart->play();
        // A timer left from crying would otherwise put the idle face over the smile.
        calm.cancel();
        show(smileFace);
    }
    if (state == TBGameState::PlayState && std::exchange(isBoxOpenReady, false)) {
        get<Animator>()->trigger("OpenTrigger");
        light(*signalLight, red);
        show(idleFace);
    }
}

void TBBoxScript::cry() {
    show(cryingFace);
    // A second miss starts the 1.6 seconds anew; the older timer would end the crying too soon.
    calm.cancel();
    calm = after(criesFor, [this] { show(idleFace); });
}

void TBBoxScript::show(const Ref<Object>& face) {
    for (const Ref<Object>& one : {smileFace, cryingFace, idleFace}) one->setOn(one == face);
}

}  // namespace physics_drawing::box_throw
