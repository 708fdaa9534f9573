/*
 * Times how fast someone fires at a target. Loading starts a routine that waits a random while and
 * then shows the target, frame() counts the seconds meanwhile, and firing stops both and judges
 * the shot by whether the target is up. Loading again starts over.
 */
#include "games/shooting/sharpshooter/reaction_drill.h"

#include "engine/base/random.h"
#include "games/kit/on_screen.h"
#include "games/kit/pops.h"

namespace shooting::sharpshooter {

namespace {
constexpr float soonest = 1.5f, latest = 5;  // from loading to the target
constexpr float popSeconds = 0.1f, markSeconds = 1;
}  // namespace

void ReactionDrill::enabled() {
    clockRuns = false;
    TextFanYin->text = "";
    ImageFanYin->object().setOn(false);
    loaded->setOn(false);
}

void ReactionDrill::ButShangZiDan() {
    playOnce(load);
    loaded->setOn(true);
    growIn(*loaded, 0.4f, popSeconds);
    waiting.stop();  // or the old wait would start the clock again under the target
    waiting = waitForTarget();
}

Routine ReactionDrill::waitForTarget() {
    Object& target = ImageFanYin->object();
    target.setOn(false);
    TextFanYin->text = "";
    clockRuns = true;
    time = 0;
    skin = "sharpshooter/" + SkinList[randomInt(0, int(SkinList.size()))];
    co_await seconds(randomFloat(soonest, latest));
    ImageFanYin->picture = findPicture(skin);
    target.setOn(true);
    growIn(target, 0.6f, popSeconds);
    // From here on the time is that of the reaction; a shot before this shows the time since
    // loading.
    time = 0;
}

void ReactionDrill::frame() {
    if (!clockRuns) return;
    time += frameTime();
    if (ImageFanYin->object().on()) TextFanYin->text = formatText("{0:F2}秒", time);
}

void ReactionDrill::ButKaiQiang() {
    if (!clockRuns) return;  // nothing is loaded
    clockRuns = false;
    // Otherwise the target would still pop up after a shot that came too early.
    waiting.stop();
    const bool inTime = ImageFanYin->object().on();
    loaded->setOn(false);
    gun->shoot(placeOnScreen(ImageFanYin->object()));
    playOnce(inTime ? hit : dry);
    // skin was drawn at loading, so this is the same figure after the shot.
    if (inTime) ImageFanYin->picture = findPicture(skin + "-hit");
    TextFanYin->text = formatText(inTime ? "你用时{0:F2}秒!" : "你空枪{0:F2}秒!", time);
    destroyAfter(copy(inTime ? stars : cross, object()), markSeconds);
}

}  // namespace shooting::sharpshooter
