/*
 * Runs the game's menu and its levels, with progress kept in LocalPrefs. The menu stores the
 * chosen level under LevelCount and loads the game scene, where created reads it back and begin
 * lays the level out. Each star taken checks for a win, and each opened bottle checks whether it
 * was the last. Both outcomes end in showResult.
 */
#include "games/physics_drawing/bottle_tap/bottle_tap.h"

#include "core/state/local_prefs.h"
#include "engine/base/format.h"
#include "games/kit/game_shell.h"
#include "games/kit/host_level.h"

namespace physics_drawing::bottle_tap {
namespace {
constexpr const char* levelCountKey = "LevelCount";  // the level to play next
constexpr float lastCapFlies = 3.5f;                 // seconds for it to fetch what is left
// The foam starts after 1 second and rises for 0.5, so it is up just when the page comes at 1.5.
constexpr float foamAfter = 1, pageAfter = 1.5f;     // seconds from the win
constexpr float foamSeconds = 0.5f;
constexpr float foamBelow = -1500, foamRisen = -370;  // where it waits, out of sight

enum Progress { reached = 1, won = 2 };
std::string progressKey(int level) { return formatText("BTLevel{}", level); }
// Progress only rises: a level that was won stays won when it is lost or merely reached later.
void keepProgress(int level, Progress progress) {
    if (LocalPrefs::GetInt(progressKey(level)) < progress) LocalPrefs::SetInt(progressKey(level), progress);
}
}  // namespace

// ---- The menu

void BTSelectUI::started() {
    content->show(content->levels, [](int level) {
        return LevelState{.open = true, .stars = LocalPrefs::GetInt(progressKey(level)) == won ? 0 : -1};
    });
}

void BTSelectUI::StartGameButton() { loadScene("BottleTapLoad"); }

void BTSelectUI::PlayLevelGame(int level) {
    logInfo("this level is {}", level);
    LocalPrefs::SetInt(levelCountKey, level);
    StartGameButton();
}

// ---- A level

void BTGameManager::created() {
    instance = *this;
    // levelAsked counts from 0, the stored number from 1. The exchange clears it, so it counts
    // once.
    if (levelAsked) LocalPrefs::SetInt(levelCountKey, *std::exchange(levelAsked, {}) + 1);
    // Winning the last level stores a number one past the end, which is brought back here.
    levelNo = std::clamp(LocalPrefs::GetInt(levelCountKey, 1), 1, int(levels->size()));
    if (levelNo == 1) keepProgress(1, reached);
}

void BTGameManager::begin(int) {
    levelPlayed = levelNo;
    starsCollect = bottleCapsDestroied = 0;
    LevelManager->lay(level(), levelNo);
    for (Ref<Text>& text : TextTitle) text->text = formatText("第{0}关", levelNo);
}

void BTGameManager::starTaken() {
    starsCollect++;
    GameWin();
}

void BTGameManager::bottleOpened() {
    bottleCapsDestroied++;
    GameFaill();
}

void BTGameManager::GameWin() {
    if (!running() || starsCollect < int(level().stars.size())) return;
    keepProgress(levelNo, won);
    keepProgress(levelNo + 1, reached);
    LocalPrefs::SetInt(levelCountKey, levelNo + 1);
    showResult(true);
    slideTo(*fader, Axis::y, foamRisen, foamSeconds).delay(foamAfter).ease(Ease::OutCubic);
}

void BTGameManager::GameFaill() {
    if (bottleCapsDestroied < int(level().bottles.size())) return;
    // The last cap is still in flight, so a star it takes within this time can still win the
    // level.
    round.add(after(lastCapFlies, [this] {
        keepProgress(levelNo, reached);
        showResult(false);
    }));
}

void BTGameManager::showResult(bool won) {
    for (const Ref<Object>& button : {ButtonNext, ButtonRetry1}) button->setOn(won);
    ButtonRetry->setOn(!won);
    if (!won)
        for (Ref<Image>& face : faces) face->picture = shaken;
    shell().overAfter = won ? pageAfter : 0;
    end(0, won);
}

void BTGameManager::NextLevel() {
    if (levelNo == int(levels->size())) return loadScene("BottleTap");
    levelNo++;
    shell().leave(false);
    slideTo(*fader, Axis::y, foamBelow, foamSeconds).alone().ease(Ease::InCubic);
}

void BTGameManager::Retry() {
    // A win has already stored the next level, so this one must be put back before the scene opens
    // again.
    LocalPrefs::SetInt(levelCountKey, levelNo);
    reopenScene(false, Restart::byName);
}

}  // namespace physics_drawing::bottle_tap
