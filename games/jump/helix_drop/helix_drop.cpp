#include "games/jump/helix_drop/helix_drop.h"

#include "games/kit/game_shell.h"
#include "games/kit/played_with.h"

namespace jump::helix_drop {

namespace {
constexpr float headsetPause = 4;  // seconds
constexpr float flowerTime = 0.9f;

// Bright as a toy, and neither the ball's colour nor that of the thorns.
Color randomPaint() {
    for (;;) {
        const Color color(randomFloat(), randomFloat(), randomFloat());
        const Hsv looks = toHsv(color);
        const bool isOrange = looks.h < 0.14f || looks.h > 0.95f, isPurple = looks.h > 0.78f;
        if (looks.s > 0.4f && looks.v > 0.8f && !isOrange && !isPurple) return color;
    }
}
}  // namespace

void SpiraldropUI::started() {
    const int level = currentLevel.here();
    Platform_Ref->color = randomPaint();
    camera->background = skies[size_t(level) % skies.size()];
    txt_chapter->text = startChapter->text = toText(level + 1);
    startScore->text = toText(score.here());
    BaseGame->CreateLevel(level);
    McGame->scored.add(*this, [this](int points) { showScore(score.here() += points); });
    McGame->finished.add(*this, [this] { finish(); });
    McGame->failed.add(*this, [this] { end(score.here()); });
}

void SpiraldropUI::begin(int) {
    waiting->setOn(false);
    showScore(score.here());
    McGame->start(currentLevel.here());
}

// The best score counts from here on, or a course without a mistake would leave none.
void SpiraldropUI::finish() {
    keepBest(shell().bestKey, score.here());
    int& level = currentLevel.here();
    level = std::min(level + 1, int(BaseGame->beginCountConfig.size()) - 1);
    playOnce(arrived);
    petals->object().setPosition(McGame->object().position());
    petals->play();
    round.add(after(flowerTime, [this] { shell().nextStage({}); }));
}

// The end page offers to go on from where the ball was caught.
void SpiraldropUI::Revive() {
    shell().resume();
    McGame->Revive();
}

// In a headset nobody can press a button: the same level begins again, with its score.
void SpiraldropUI::ended(bool) {
    if (!inHeadset()) return;
    shell().overPage->find("Ways")->setOn(false);
    goOn();
}

Routine SpiraldropUI::goOn() {
    co_await seconds(headsetPause);
    co_await until([] { return !GameStatic::IsGameVRPause; });
    shell().nextStage({});
}

void SpiraldropUI::leaving(bool) { currentLevel.here() = score.here() = 0; }

}  // namespace jump::helix_drop
