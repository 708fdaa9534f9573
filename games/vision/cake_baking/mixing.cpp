#include "games/vision/cake_baking/mixing.h"

#include "games/kit/glasses.h"

namespace vision::cake_baking {

namespace {
constexpr int eggs = 5;
constexpr float pressSeconds = 2;
constexpr float waitingAlpha = 0.3f;
constexpr float flightSeconds = 0.5f, workSeconds = pressSeconds - flightSeconds;
constexpr float aboveBowl = 330, inBowl = 90;  // from its middle
constexpr int strokes = 8;
}  // namespace

void Mixing::started() {
    const auto colors = eyeColorPair();
    EggbeaterImage->color = ReminderImage->color = colors[0];
    inHand->color = colors[1];
    allow(due());
}

Ref<Button> Mixing::due() const {
    if (GameIndex < eggs) return EggButton;
    if (GameIndex == eggs) return EggbeaterButton;
    return GameIndex < std::ssize(EggbeaterSp) ? MilkButton : Ref<Button>();
}

void Mixing::allow(const Ref<Button>& tool) {
    for (auto& button : {EggButton, EggbeaterButton, MilkButton}) {
        button->usable = button == tool;
        button->get<Image>()->color = inHand->color.withAlpha(button->usable ? 1 : waitingAlpha);
    }
    if (!tool) return;
    ReminderImage->picture = tool->get<Image>()->picture;
    punchScale(tool->object(), Vec3(0.2f), 0.4f, 4);
}

void Mixing::ButtonMakeChick() {
    const Ref<Button> tool = due();
    if (Manager->IsPause() || !tool || !tool->usable) return;
    allow({});
    showWork(tool);
    Manager->round.add(after(pressSeconds, [this] { pressDone(); }));
}

void Mixing::showWork(const Ref<Button>& tool) {
    Object& thing = inHand->object();
    endTweens(thing);
    inHand->picture = tool->get<Image>()->picture;
    thing.setOn(true);
    thing.setPosition(tool->object().position());
    thing.setLocalAngles(Vec3(0));
    thing.setLocalScale(1);

    const Vec3 bowl = EggbeaterImage->object().localPosition();
    const Vec3 above = bowl + Vec3(0, aboveBowl, 0), inside = bowl + Vec3(0, inBowl, 0);
    Sequence work = sequence(*this);
    if (tool == EggButton) {
        work.add(moveLocalTo(thing, above, flightSeconds).ease(Ease::OutQuad));
        work.call([this] { playOnce(eggSound); });
        work.add(punchTurn(thing, {0, 0, 30}, workSeconds / 2));
        work.add(moveLocalTo(thing, inside, workSeconds / 2).ease(Ease::InQuad));
        work.with(scaleTo(thing, 0.35f, workSeconds / 2));
    } else if (tool == EggbeaterButton) {
        const Vec3 stroke(90, 0, 0), held = inside + Vec3(-60, 70, 0);
        work.add(moveLocalTo(thing, held, flightSeconds).ease(Ease::OutQuad));
        work.call([this] { playOnce(eggbeaterSound); });
        for (int i = 0; i < strokes; i++)
            work.add(moveLocalTo(thing, i % 2 ? held - stroke : held + stroke, workSeconds / strokes)
                         .ease(Ease::InOutSine));
    } else {
        work.add(moveLocalTo(thing, above + Vec3(110, 0, 0), flightSeconds).ease(Ease::OutQuad));
        work.add(turnTo(thing, Vec3(0, 0, 120), workSeconds / 3));
        work.call([this] { playOnce(milkSound); });
        work.add(punch(thing, {0, -30, 0}, workSeconds / 2, 5));
    }
}

void Mixing::pressDone() {
    inHand->object().setOn(false);
    EggbeaterImage->picture = EggbeaterSp.at(GameIndex++);
    punchScale(EggbeaterImage->object(), Vec3(0.06f), 0.3f, 4);
    playOnce(doneSound);
    allow(due());
    if (due()) return;
    ReminderImage->picture = EggbeaterImage->picture;
    NextButton->setOn(true);
}

}  // namespace vision::cake_baking
