/*
 * Carries out slow motion, shakes and changes of colour. Slow motion and shake each run as a
 * routine that a new call stops and replaces, so two never work against each other; a slow motion
 * may end in a shake. A change of style writes straight into the materials.
 */
#include "games/jump/speed_box/effects.h"

#include "engine/base/random.h"
#include "games/jump/speed_box/events.h"

namespace jump::speed_box {

namespace {
constexpr int afterSlowMotion = 3;  // the shake

void putOther(Picture& picture, const std::vector<Picture>& all) {
    std::vector<Picture> others;
    for (const Picture& one : all)
        if (!(one == picture)) others.push_back(one);
    // With no other picture in the list the present one stays.
    if (!others.empty()) picture = pick(others);
}
}  // namespace

void SpeedBox_SlowMotion::DoSlow(float duration, float scale, bool shake) {
    running.stop();
    SpeedBox_Event::Global.OnSlowMotion(duration);
    running = slow(duration, scale, shake);
}

Routine SpeedBox_SlowMotion::slow(float duration, float scale, bool shake) {
    playOnce(SlowInAudio);
    setTimeScale(scale);
    // Real seconds, since scene time is slowed by the very scale set above.
    co_await realSeconds(duration);
    // If something else has set the scale meanwhile, say to 0, that value stands.
    if (timeScale() == scale) setTimeScale(1);  // or the game would run on behind the rest
    playOnce(SlowOutAudio);
    if (shake) SpeedBox_Shaker::Instance().Do(afterSlowMotion);
}

void SpeedBox_Shaker::created() {
    if (!ShakeObject) return;
    startPlace = ShakeObject->localPosition();
    startTurn = ShakeObject->localTurn();
}

void SpeedBox_Shaker::Do(int preset) {
    if (!ShakeObject || preset >= int(ShakesPresents.size())) return;
    running.stop();
    running = shake(ShakesPresents[preset]);
}

// The preset is taken by value, so the routine keeps its own copy while it waits.
Routine SpeedBox_Shaker::shake(Info how) {
    co_await seconds(how.Delay);
    // Loses strength in real time, whatever the time scale: 0.02 at a decay of 0.002 lasts 10
    // sixtieths of a second.
    for (float intensity = how.ShakeIntensity; intensity > 0;
         intensity -= how.ShakeDecay * frameTimeReal() * 60) {
        auto off = [&] { return randomFloat(-intensity, intensity) * how.ShakeAmount; };
        // Each offset is added to the place at rest, not to the last one, so a shake cut short by
        // another leaves no drift.
        ShakeObject->setLocalPosition(startPlace + randomInBall() * intensity);
        ShakeObject->setLocalTurn(glm::normalize(startTurn + Quat(off(), off(), off(), off())));
        co_await nextFrame();
    }
    ShakeObject->setLocalPosition(startPlace);
    ShakeObject->setLocalTurn(startTurn);
}

void SpeedBox_Stylish::ChangeStyle(int palette) {
    if (!ApplyNewStyles || Palettes.empty()) return;
    const Palette& colors = Palettes[palette % Palettes.size()];
    PlayerMat->color = colors.PlayerColor;
    PlayerMat->rim = colors.PlayerRimColor;
    WallHorizonatalMat->color = colors.WallHorizontal;
    WallVerticalMat->color = colors.WallVertical;
    WallHorizonatalMatTexyrue();
    ObstaclesMat->color = ObstaclesMat->rim = colors.Obstacles;
    ItemMat->color = colors.ItemColor;
    // The text keeps its own transparency, so a new colour does not make a faded one visible.
    const float seen = LevelText->color.a;
    LevelText->color = colors.LevelText;
    LevelText->color.a = seen;
}

void SpeedBox_Stylish::WallHorizonatalMatTexyrue() {
    putOther(WallHorizonatalMat->picture, WallHorizonatalMatList);
    putOther(WallVerticalMat->picture, WallHorizonatalMatList);
}

}  // namespace jump::speed_box
