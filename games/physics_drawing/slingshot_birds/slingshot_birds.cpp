/*
 * Leads from the choice of a level to its end and on to the next. The choice travels through
 * `LocalPrefs`: the start page stores difficulty and level, `begin` reads them and has the manager
 * lay the level, and `NetLevel` stores the following one before the scene loads again. Stars are
 * kept there too, under a key for each level.
 */
#include "games/physics_drawing/slingshot_birds/slingshot_birds.h"

#include "core/state/local_prefs.h"
#include "engine/base/format.h"
#include "games/kit/game_shell.h"
#include "games/kit/host_level.h"
#include "games/kit/in_world.h"

namespace physics_drawing::slingshot_birds {
namespace {
constexpr const char* modeKey = "SlingfowlDiffent";
constexpr const char* levelKey = "SlingfowlLevel";
// Below zero, so that `starsOf` counts it as no stars and any real result replaces it.
constexpr int reached = -1;  // stored in place of stars
constexpr int starsOfLevel = 3;
constexpr float calmFrom = 5.4f;  // above the view's middle

int storedMode() { return LocalPrefs::GetInt(modeKey); }
int storedLevel() { return LocalPrefs::GetInt(levelKey); }
void store(int mode, int level) {
    LocalPrefs::SetInt(modeKey, mode);
    LocalPrefs::SetInt(levelKey, level);
}
}  // namespace

void SlingfowlUICanvas::created() {
    instance = *this;
    int mode = storedMode(), level = storedLevel();
    if (levelAsked) {  // of all levels, one difficulty after the other
        // The exchange empties the request, so it is followed once. With 45 levels in each
        // difficulty, 50 becomes level 5 of difficulty 1. The last difficulty takes whatever is
        // left, and the clamp below cuts it to a level that exists.
        level = *std::exchange(levelAsked, {});
        for (mode = 0; mode + 1 < int(Levels->size()) && level >= levelsIn(mode); mode++)
            level -= levelsIn(mode);
    }
    mode = std::clamp(mode, 0, int(Levels->size()) - 1);
    store(mode, std::clamp(level, 0, levelsIn(mode) - 1));
}

// ---- The start page

int SlingfowlUICanvas::starsOf(int mode, int level) const {
    return std::max(LocalPrefs::GetInt(config(mode).SaveKeyName + toText(level)), 0);
}

void SlingfowlUICanvas::started() {
    for (int mode = 0; mode < int(Levels->size()); mode++) {
        int stars = 0;
        const int levels = levelsIn(mode);
        for (int level = 0; level < levels; level++) stars += starsOf(mode, level);
        StarTexts[mode]->text = formatText("{0}/{1}", starsOfLevel * levels, stars);
    }
}

void SlingfowlUICanvas::ButtonModelLevel(int index) {
    // `Selected` is told only the level, so the difficulty has to be stored before the list is
    // shown.
    LocalPrefs::SetInt(modeKey, index);
    Content->show(levelsIn(index), [this, index](int level) {
        // The list counts from 1, the keys from 0. A level without stars is passed on as -1, not
        // 0.
        const int stars = starsOf(index, level - 1);
        return LevelState{.open = true, .stars = stars > 0 ? stars : -1};
    });
    Content->object().setOn(true);
}

void SlingfowlUICanvas::Selected(int level) {
    store(storedMode(), level - 1);
    shell().choose(0);
}

// ---- A level

void SlingfowlUICanvas::begin(int) {
    const int mode = storedMode(), level = storedLevel();
    // The manager saves the stars under this name, so it is set before the level can end.
    CurrentSceneLevel = config(mode).SaveKeyName + toText(level);
    levelPlayed = level;
    // The reverse of the sum in `created`: level 5 of difficulty 1 becomes 45 + 5 = 50, by which
    // the manager picks the room.
    for (int before = 0; before < mode; before++) *levelPlayed += levelsIn(before);
    levelText->text = formatText("第{0}关", level + 1);
    showScore(_score = 0);
    manager->lay(config(mode).ModeLevels[level], *levelPlayed);
}

void SlingfowlUICanvas::AddScore(int points) {
    if (running()) showScore(_score += points);
}

// The level is won once the bird in the sling or in the air is done.
void SlingfowlUICanvas::hushed() {
    // The clock must already be out of `target` when this is called. The game goes on running;
    // `NextBird` ends it.
    if (!running() || !manager->target.empty()) return;
    playOnce(allQuiet);
    quiet->setOn(true);
    // Taking away the camera's own depth puts the copy at z = 0.
    copy(calm, mainCamera()->object().position() + Vec3(0, calmFrom, -mainCamera()->object().position().z));
}

void SlingfowlUICanvas::GameOver(bool isWin) {
    // A second call changes nothing, so stars and score are settled once. `end` comes last, after
    // the page is filled in.
    if (!running()) return;
    if (isWin) OverStars->set(manager->GetStarsNum());
    else overClock->picture = awake;
    for (const Ref<Object>& button : winButtons) button->setOn(isWin);
    againBtn->setOn(!isWin);
    end(_score, isWin);
}

void SlingfowlUICanvas::NetLevel() {
    const int mode = storedMode(), next = storedLevel() + 1;
    // After the last level nothing is stored, so the choice stays within its difficulty.
    if (next >= levelsIn(mode)) return LoadScene(true);
    const std::string key = config(mode).SaveKeyName + toText(next);
    // Stars won earlier stay; only a level without any is marked as reached.
    if (LocalPrefs::GetInt(key) <= 0) LocalPrefs::SetInt(key, reached);
    store(mode, next);
    LoadScene(false);
}

}  // namespace physics_drawing::slingshot_birds
