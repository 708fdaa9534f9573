/*
 * Runs a round from the choice of a level to its stars. LoadScene sets currLevel, begin copies it
 * into playing, and Win saves the stars under playing and moves currLevel on, so that a reload
 * plays the next level. While the child draws, spend turns length into ink and ink into stars;
 * StopDraw lets the water out and starts Restart, whose wait runs against Win. What is open or won
 * lives in LocalPrefs and outlasts the scene.
 */
#include "games/physics_drawing/draw_line_to_glass/draw_line_to_glass.h"

#include "core/state/local_prefs.h"
#include "engine/base/format.h"
#include "games/kit/game_shell.h"
#include "games/kit/host_level.h"
#include "games/kit/toss.h"

namespace physics_drawing::draw_line_to_glass {
namespace {
constexpr float longestLine = 20;
constexpr float starsFrom[] = {0.25f, 0.5f, 0.75f};  // of the ink
constexpr float toFill = 6, toGiveUp = 1;            // seconds
constexpr float betweenStars = 0.5f;
}  // namespace

std::string starKey(int level) { return formatText("DrawLineToGlassStar{}", level); }

// ---- The way in

void HCDL_GameManager::created() {
    instance = *this;
    if (levelAsked) {
        // levelAsked counts from 0 and currLevel from 1. The exchange empties the request, so it
        // holds for one opening only.
        currLevel = *std::exchange(levelAsked, {}) + 1;
        shell().startsAtOnce = GameShell::Start::always;
    }
    for (int number = 2; number <= maxLevel; number++)
        if (!LocalPrefs::HasKey(starKey(number))) LocalPrefs::SetInt(starKey(number), -1);
}

void HCDL_GameManager::started() {
    // A level may be won without a star; then the next one is open.
    levels->show(maxLevel, [](int number) {
        const int earned = std::min(LocalPrefs::GetInt(starKey(number)), 3);
        const bool won = earned > 0 || (number < maxLevel && LocalPrefs::GetInt(starKey(number + 1)) >= 0);
        return LevelState{.open = earned >= 0, .stars = won ? earned : -1};
    });
    if (std::exchange(toLevels, false)) levels->object().setOn(true);
}

// Where the child was yesterday: at the last open one.
void HCDL_GameManager::StartGame() {
    int next = maxLevel;
    while (next > 1 && LocalPrefs::GetInt(starKey(next)) < 0) next--;
    LoadScene(next);
}

void HCDL_GameManager::LoadScene(int number) {
    // Zero means open without a star. The default of -1 keeps the first level quiet, which has no
    // key before it is won.
    if (LocalPrefs::GetInt(starKey(number), -1) == 0) playOnce(unlock);
    currLevel = number;
    shell().choose(0);
}

void HCDL_GameManager::begin(int) {
    // Also catches the -1 that Win leaves after the last level.
    if (currLevel < 1 || currLevel > maxLevel) currLevel = maxLevel;
    playing = currLevel;
    levelPlayed = playing - 1;
    stage->lay(level(), playing - 1);
    for (const Ref<Text>& text : levelText) text->text = formatText("关 卡 {}", playing);
}

// ---- The ink

void HCDL_GameManager::spend(float length) {
    // Five units of the twenty cost a quarter: 1 becomes 0.75, which just keeps the third star. A
    // negative length gives ink back, up to 1.
    ink = std::clamp(ink - length / longestLine, 0.0f, 1.0f);
    slider->amount = ink;
    PercentText->text = formatText("{}%", int(ink * 100));
    starCount = 0;
    for (size_t i = 0; i < stars.size(); i++) {
        const bool stays = ink >= starsFrom[i];
        // A copy falls off while the star itself is merely switched off, so it can return with the
        // ink.
        if (!stays && stars[i]->object().on())
            toss(*copy(stars[i], stars[i]->object().parent()),
                 {.velocity = {160, 420}, .spin = -300, .gravity = 1600, .seconds = 1.2f})
                .thenDestroy();
        stars[i]->object().setOn(stays);
        starCount += stays;
    }
}

// ---- Water

void HCDL_GameManager::StopDraw() {
    canDraw = false;
    hint->setOn(false);
    stage->tap->setOn(true);
    stage->release();
    round.add(Restart());
}

void HCDL_GameManager::Win() {
    // A second call after the end would move currLevel on again.
    if (!running()) return;
    IsWin = true;
    playOnce(win);
    LocalPrefs::SetInt(starKey(playing), starCount);
    currLevel = playing + 1;
    // Only a locked level is set to 0; stars already earned there stay.
    if (currLevel > maxLevel) currLevel = -1;
    else if (LocalPrefs::GetInt(starKey(currLevel)) < 0) LocalPrefs::SetInt(starKey(currLevel), 0);
    for (const Ref<Object>& one : winPanel) one->setOn(true);
    for (const Ref<Object>& one : losePanel) one->setOn(false);
    for (const Ref<Object>& one : WinStar) one->setOn(false);
    end(0, true);
    showStars();
}

Routine HCDL_GameManager::showStars() {
    co_await seconds(shell().overAfter);
    // Three stars light up 0.5, 1 and 1.5 seconds after the wait above.
    for (int i = 0; i < starCount; i++) {
        co_await seconds(betweenStars);
        playOnce(star);
        WinStar[i]->setOn(true);
    }
}

// Water that comes in the last second still counts.
Routine HCDL_GameManager::Restart() {
    co_await seconds(toFill);
    playOnce(failed);
    stage->galss->show(2);
    co_await seconds(toGiveUp);
    for (const Ref<Object>& one : winPanel) one->setOn(false);
    for (const Ref<Object>& one : losePanel) one->setOn(true);
    shell().overAfter = 0;  // the child has waited long enough
    end(0, false);
}

// ---- The ways out

void HCDL_GameManager::Reload() { shell().leave(false); }

void HCDL_GameManager::Home() {
    toLevels = true;
    shell().leave(true);
}

// After a loss currLevel is still the level just played, so the same reload repeats it.
void HCDL_GameManager::NextLevel() { currLevel == -1 ? Home() : Reload(); }

void HCDL_GameManager::Hint() {
    if (canDraw) hint->setOn(true);
}

}  // namespace physics_drawing::draw_line_to_glass
