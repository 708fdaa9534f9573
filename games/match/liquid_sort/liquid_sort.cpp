#include "games/match/liquid_sort/liquid_sort.h"

#include "core/state/local_prefs.h"
#include "engine/draw/camera.h"
#include "engine/world/timers.h"
#include "games/kit/host_level.h"

namespace match::liquid_sort {

namespace {
constexpr float startSeconds = 2;  // no level is won before
constexpr float tubeSpacing = 4.1f, rackOverhang = 0.9f;
// The view has room above the rack for a tube that pours, and beside it for most of one.
constexpr float leastViewSize = 10.2f, roomBeside = 7.5f;
constexpr float rackFoot = -8.6f, footInView = 0.86f;  // of the way from the view's middle to its lower edge

std::string reachedKey(int index) { return "ColorSortPuzzleLevels" + std::to_string(index); }
}  // namespace

// ---- A level

void ColorSortPuzzleGameManager::begin(const pouring::Tubes& tubes) {
    const float outermost = (tubes.size() - 1) * tubeSpacing / 2;
    for (size_t i = 0; i < tubes.size(); i++) {
        tubesInGame.push_back(copy(tubeTemplate, level));
        tubesInGame.back()->object().setPosition(Vec2(i * tubeSpacing - outermost, 0));
        tubesInGame.back()->begin(*this, tubes[i]);
    }
    rack->size.x = (tubes.size() * tubeSpacing + 2 * rackOverhang) / rack->object().localScale().x;
    view->size = std::max(leastViewSize, (outermost + roomBeside) * 9 / 16);
    view->lateFrame();  // the rack stands on the table on a tablet, too
    view->object().setPosition(Vec2(0, rackFoot + footInView * view->get<Camera>()->size));

    after(startSeconds, [this] {
        islevelStart = false;
        testWin();
    });
}

pouring::Tubes ColorSortPuzzleGameManager::contents() const {
    pouring::Tubes all;
    for (const auto& tube : tubesInGame) all.push_back(tube->colorsInTube);
    return all;
}

void ColorSortPuzzleGameManager::TubeClicked(ColorSortPuzzleTubeController& tube) {
    const Ref<ColorSortPuzzleTubeController> lifted = std::exchange(selectedTube, {});
    if (lifted && lifted != &tube) lifted->PourColor(tube);
    else {
        if (!lifted) selectedTube = tube;
        tube.setLifted(!lifted);
        playOnce(lifted ? putClip : liftClip);
    }
}

void ColorSortPuzzleGameManager::pourEnded() {
    poured = true;
    testWin();
}

void ColorSortPuzzleGameManager::testWin() {
    if (islevelStart || isGameOver || !poured) return;
    for (const auto& tube : tubesInGame)
        if (!tube->colorsInTube.empty() && !tube->isFull()) return;
    isGameOver = true;
    onWin();
}

// ---- Between levels

void ColorSortPuzzleLevelHandler::started() {
    if (const auto asked = std::exchange(levelAsked, {})) currentLevel = *asked;
    if (currentLevel < 0 || currentLevel >= int(Levels->size())) return ShowLevelHome();
    levelPlayed = currentLevel;
    MainPanel->object().setOn(false);
    playPage->setOn(true);
    Play();
    levelText->text = formatText("第 {0} 关", currentLevel + 1);
    manager->begin((*Levels)[currentLevel]);
}

// All are open. Those that were won look done, so that the child finds its place again.
void ColorSortPuzzleLevelHandler::ShowLevelHome() {
    currentLevel = -1;
    MainPanel->show(int(Levels->size()), [this](int number) {
        const bool done = LocalPrefs::GetInt(reachedKey(levelAfter(number - 1))) == 1;
        return LevelState{.open = true, .stars = done ? 0 : -1};
    });
}

void ColorSortPuzzleLevelHandler::SceletLevel(int i) {
    currentLevel = i;
    loadScene("ColorSortPuzzle");
}

void ColorSortPuzzleLevelHandler::Next() { SceletLevel(levelAfter(currentLevel)); }

void ColorSortPuzzleLevelHandler::showWin() {
    LocalPrefs::SetInt(reachedKey(levelAfter(currentLevel)), 1);
    Pause();
    playPage->setOn(false);
    settings->setOn(false);
    Win->setOn(true);
}

}  // namespace match::liquid_sort
