#include "games/sorting/screw_sorting/screw_sorting.h"

#include "core/state/local_prefs.h"
#include "engine/device/input.h"
#include "engine/ui/parts/level_grid.h"
#include "engine/world/single.h"
#include "games/kit/levels_in_order.h"
#include "games/kit/on_screen.h"
#include "games/kit/score.h"
#include "games/kit/sound_named.h"
#include "games/kit/tapped_solid.h"
#include "games/sorting/screw_sorting/boxes.h"
#include "games/sorting/screw_sorting/view_controls.h"

namespace sorting::screw_sorting {
namespace {
constexpr const char* reachedKey = "ScrewSortLevel";
constexpr float retryDelay = 0.5f, winDelay = 1, growTime = 0.5f;
constexpr float coinVolume = 0.2f;

constexpr Vec3 firstView{-14, 22, 0};  // front, top and one side
constexpr float turningSpeed = 3;      // half a turn for a swipe across the toy

void growIn(Object& panel) {
    panel.parent()->setOn(true);
    scaleTo(panel, 1, growTime).from(0.0f).ease(usualEase);
}
}  // namespace

void CSKGameManager::started() {
    if (std::exchange(_isRestart, false)) StartGame();
}

void CSKGameManager::frame() {
    if (!_isGaming) return;
    // Only the first hit counts, so a part shields the screws behind it.
    if (auto hit = tappedSolid())
        if (Ref<CSKMouseDown> head = hit->object().get<CSKMouseDown>()) head->MouseDownRay();
}

void CSKGameManager::StartGame() {
    if (GamePanel->on()) return;
    PlayClickSound();
    MainPanel->setOn(false);
    GamePanel->setOn(true);
    playing = CurLevelIndex.value_or(std::clamp(LocalPrefs::GetInt(reachedKey), 0, levelCount() - 1));
    SpawnLevelTemplate(playing);
    _isGaming = true;
    levelText->text = formatText("第{0}关", playing + 1);
    ColorAssigner->setOn(true);
}

void CSKGameManager::SpawnLevelTemplate(int lvlNo) {
    const Level& level = levelTemplates->at(size_t(lvlNo));
    Ref<Object> root = buildModel(toys->at(size_t(level.toy)), level);
    root->setAngles(firstView);
    root->add<CSKRotateObject>().rotationSpeed = turningSpeed;
    root->add<CSKPinchZoom>();
    ColorAssigner->get<CSKColorAssigner>()->colors.resize(size_t(level.colors));
}

void CSKGameManager::Retry() {
    if (isWin || std::exchange(isRetry, true)) return;
    after(retryDelay, [this] { InvokeRetryGame(); });
}

void CSKGameManager::InvokeRetryGame() {
    CSKAudioManager::Instance->Play("Retry");
    growIn(*retryPanel);
}

void CSKGameManager::Win() {
    if (isRetry || std::exchange(isWin, true)) return;
    CurLevelIndex = (playing + 1) % levelCount();
    keepBest(reachedKey, *CurLevelIndex);
    after(winDelay, [this] { InvokeWinGame(); });
}

void CSKGameManager::InvokeWinGame() {
    CSKAudioManager::Instance->Play("Win");
    if (CurLevelIndex > 0) growIn(*winPanel);
    else Next();
}

void CSKGameManager::Next() {
    BtnRestart(true);
    CurLevelIndex = (playing + 1) % levelCount();
}

void CSKGameManager::BtnRestart(bool isStart) {
    PlayClickSound();
    if (!reopenScene(!isStart, Restart::held)) return;
    _isRestart = isStart;
    if (isStart) CurLevelIndex = playing;  // also once it is won
}

void CSKGameManager::PlayClickSound() { CSKAudioManager::Instance->Play("Click"); }

void CSKLevelManager::enabled() {
    get<LevelGrid>()->show(GameManager->levelCount(), levelsInOrder(LocalPrefs::GetInt(reachedKey)));
}

void CSKLevelManager::BtnSelectLevel(int number) {
    CSKGameManager::CurLevelIndex = number - 1;
    object().setOn(false);
    GameManager->StartGame();
}

void CSKAudioManager::created() { claim(Instance, *this, Newcomer::leaves); }

void CSKAudioManager::Play(const std::string& name) const {
    playOnce(soundNamed(audioClips, name), name == "Coin" ? coinVolume : 1);
}

}  // namespace sorting::screw_sorting
