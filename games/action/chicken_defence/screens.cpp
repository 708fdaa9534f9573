/*
 * Changes screens behind a mask that fades to black and back, and runs the loading bar before the
 * title. ChangeSceneState darkens, runs the caller's swap and then calls HideMask. The static
 * isDark carries the darkness over into a scene that the swap opens.
 */
#include "games/action/chicken_defence/screens.h"

#include "engine/media/tap_sound.h"
#include "games/action/chicken_defence/progress.h"

namespace action::chicken_defence {

namespace {
constexpr float fadeTime = 2;
constexpr float loadsAfter = 0.6f, loadTime = 1.4f;
}  // namespace

PeotectChickenUIFacade& screens() { return *findOne<PeotectChickenUIFacade>(); }

// ---- From dark to light

void PeotectChickenUIFacade::created() {
    for (auto& button : findAll<TapSound>(true)) button->clip = Button;
    if (isDark) HideMask();
}

// It also runs while the settings hold the game.
Tween PeotectChickenUIFacade::fade(Color from, Color to) {
    maskImage->object().setOn(true);
    maskImage->color = from;
    return change(*maskImage, maskImage->color, to, fadeTime).unscaled();
}

// Nothing can be pressed until it is dark.
void PeotectChickenUIFacade::ChangeSceneState(std::function<void()> swap) {
    // While it gets dark the mask takes the presses, and its touchable flag also marks a change
    // under way: a second request is dropped, along with its swap.
    if (maskImage->touchable) return;
    maskImage->touchable = true;
    endTweens(*maskImage);
    // A mask still fading out darkens on from its present colour, so the picture doesn't jump.
    fade(maskImage->object().on() ? maskImage->color : Color::clear, Color::black)
        .then(*this, [this, swap = std::move(swap)] {
            // Set before swap, because created() in a newly opened scene reads it.
            isDark = true;
            GameLoadPanel->setOn(false);
            swap();
            HideMask();
        });
}

void PeotectChickenUIFacade::HideMask() {
    maskImage->touchable = false;
    fade(Color::black, Color::clear).then(*this, [this] {
        isDark = false;
        maskImage->object().setOn(false);
    });
}

// ---- The first screen

void PeotectChickenStartLoadPanel::started() {
    // The exchange clears the request, so the next start shows the loading bar again.
    if (std::exchange(leadsToLevels, false)) {
        object().setOn(false);
        return levels->setOn(true);
    }
    PeotectChickenPlayerManager::initPlayerManager = initPlayerManager;
    load();
}

Routine PeotectChickenStartLoadPanel::load() {
    loadingImg->value = 0;
    co_await seconds(loadsAfter);
    for (float count = 0; count < loadTime; co_await nextFrame()) {
        count += frameTime();
        loadingImg->value = std::min(count / loadTime, 1.0f);
        // Halfway, at 0.7 of 1.4 seconds, this gives 50. The last frame may overshoot, and the
        // clamp holds it at 100.
        const int part = std::clamp(int(count * 100 / loadTime), 1, 100);
        loadingTxt->text = "Loading...  " + std::to_string(part) + "%";
    }
    screens().ChangeSceneState([this] {
        object().setOn(false);
        mainPanel->setOn(true);
    });
}

}  // namespace action::chicken_defence
