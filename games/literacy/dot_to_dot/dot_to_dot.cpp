#include "games/literacy/dot_to_dot/dot_to_dot.h"

#include "core/state/local_prefs.h"
#include "engine/base/format.h"
#include "engine/ui/fill_list.h"
#include "games/kit/game_shell.h"
#include "games/kit/levels_in_order.h"
#include "games/kit/score.h"
#include "games/kit/words.h"

namespace literacy::dot_to_dot {
namespace {
constexpr char unlockedKey[] = "SmartConnectionUnLockedLevel";  // the highest open level, from 0
constexpr int closedLevels = 6;                                 // in these the line goes back to dot 1
constexpr float closingStep = 0.4f;                             // seconds before it does, and after
constexpr float palest = 0.4f, colourTime = 0.3f;
constexpr float hopTime = 0.35f, hopSize = 0.25f;
constexpr float shakeTime = 0.3f, shakeWidth = 10;
constexpr float largestDot = 1.35f;

// Where there is room, as in the first levels, the dots are larger.
float dotSizeFor(const std::vector<Vec2>& dots) {
    float size = largestDot;
    for (size_t i = 0; i < dots.size(); i++)
        for (size_t k = 0; k < i; k++) size = std::min(size, glm::distance(dots[i], dots[k]) / dotGap);
    return size;
}
}  // namespace

void SmartGameManager::created() { shell().levels = int(LevelData->size()); }

void SmartGameManager::SpawnLevel(int levelIndex) {
    played = levelIndex;
    const SmartLevelData& level = LevelData->at(levelIndex);
    startQuiz(level.Time);
    LevelText->text = formatText("第{0}关", levelIndex + 1);
    Picture->picture = resultPicture->picture = findPicture(level.Picture);
    Picture->setNativeSize();
    Picture->color.a = palest;

    const float size = dotSizeFor(level.spawnPoints);
    fillList(*SpawnPos, dotTemplate, level.spawnPoints, [&](Object& dot, Vec2 place, int k) {
        dot.name = dot.child(0).get<Text>()->text = toText(k + 1);
        dot.rectangle()->setAnchoredPosition(place);
        dot.setLocalScale(size);
        dot.get<Button>()->onClick.add(*this, [this, dot = Ref<Object>(dot)] { OnItemClicked(*dot); });
    });
}

void SmartGameManager::OnItemClicked(Object& item) {
    if (!asking()) return;
    if (item.name != toText(_currentItemIndex)) {
        AudioSource->playOnce(FailClip);
        punch(item, {shakeWidth, 0, 0}, shakeTime);
        return;
    }
    const std::vector<Vec2>& dots = LevelData->at(played).spawnPoints;
    AudioSource->play(findSound(wordList("numbers").at(_currentItemIndex).voice));
    item.get<Image>()->color = _clickedColor;
    punchScale(item, Vec3(hopSize), hopTime, 3);
    LineDrawer->AddPoint(dots[_currentItemIndex - 1]);
    colourPicture(float(_currentItemIndex) / float(dots.size()));
    _currentItemIndex++;
    if (LineDrawer->CheckGameOver(int(dots.size()))) WinGame();
}

// Most of the colour comes with the last dots.
void SmartGameManager::colourPicture(float part) {
    change(*Picture, Picture->color.a, std::lerp(palest, 1.0f, part * part), colourTime).alone();
}

void SmartGameManager::WinGame() {
    keepBest(unlockedKey, (played + 1) % int(LevelData->size()));
    if (played < closedLevels) {
        shell().overAfter = 2 * closingStep;
        after(closingStep, [this] { LineDrawer->AddPoint(LevelData->at(played).spawnPoints[0]); });
    }
    end(0, true);
}

void SmartGameManager::ended(bool won) {
    resultPicture->color.a = won ? 1 : palest;
    nextButton->setOn(won);
    againButton->setOn(!won);
}

void SmartGameManager::BtnNextLevel() {
    // From the level played: in a rest the scene stays, and a second tap must not skip one.
    CurLevelIndex = (played + 1) % int(LevelData->size());
    shell().leave(false);
}

// ---- The level page

void SmartLevelManager::enabled() {
    grid->show(int(GameManager->LevelData->size()), levelsInOrder(LocalPrefs::GetInt(unlockedKey)));
}

void SmartLevelManager::BtnSelectLevel(int number) {
    SmartGameManager::CurLevelIndex = number - 1;
    GameManager->shell().choose(number - 1);
}

}  // namespace literacy::dot_to_dot
