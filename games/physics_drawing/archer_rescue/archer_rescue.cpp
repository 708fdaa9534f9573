/*
 * Holds the level menu and the course of one level. The number of the level is shared by both and
 * outlives the change of scene: the menu or NextLevel sets it, created brings it into range and
 * begin lays out that level. Rescued friends and spent arrows then lead to finish, which stores
 * progress before it ends the game.
 */
#include "games/physics_drawing/archer_rescue/archer_rescue.h"

#include "core/state/local_prefs.h"
#include "engine/base/format.h"
#include "engine/device/window.h"
#include "games/kit/game_shell.h"
#include "games/kit/host_level.h"

namespace physics_drawing::archer_rescue {
namespace {
constexpr const char* reachedKey = "RTMlevelReached";
constexpr const char* totalKey = "RTMtotalLevel";
std::string perfectKey(int level) { return formatText("RTMperfectLevel{}", level); }

constexpr int perfectScore = 1000, perfectFriend = 350;  // one or two friends can't bring a thousand
constexpr float outOfArrowsAfter = 0.5f, pageAfter = 1.5f;
constexpr Vec2 pullFrom{0.8f, 0.44f}, pullTo{0.46f, 0.28f};  // by the hand; parts of the screen

// An arrow counts as flying while isFiring is set, wherever in the scene it is.
bool anyFlies() {
    return std::ranges::any_of(findAll<RTMArrow>(), [](const auto& one) { return one->isFiring; });
}
}  // namespace

// ---- The menu

void RTMLevelChoose::started() {
    const int total = int(levels->size());
    // The star keys below are read for levels 1 to total, as levels count from 1 here.
    LocalPrefs::SetInt(totalKey, total);
    int stars = 0;
    for (int level = 1; level <= total; level++) stars += LocalPrefs::GetInt(perfectKey(level)) == 1;
    totalStarText->text = formatText("{}/{}", stars, total);
    grid->show(total, [](int level) {
        const bool perfect = LocalPrefs::GetInt(perfectKey(level)) == 1;
        return LevelState{.open = true, .stars = perfect ? 1 : -1};
    });
}

void RTMLevelChoose::LoadLevel(int level) {
    RTMGameManager::levelNumber = level;
    loadScene("RTMLoadScene");
}

// ---- A level

void RTMGameManager::created() {
    instance = *this;
    // levelAsked counts from 0, so 0 asks for level 1. It is emptied on reading, or it would
    // override the choice again when the scene is next loaded.
    if (levelAsked) levelNumber = *std::exchange(levelAsked, {}) + 1;
    // The number may come from elsewhere, and level() needs one that exists.
    levelNumber = std::clamp(levelNumber, 1, int(levels->size()));
}

void RTMGameManager::begin(int) {
    levelPlayed = levelNumber;
    arrowCurrent = level().arrows;
    RemainMonsters = int(level().friends.size());
    levelText->text = formatText("第{0}关", levelNumber);
    stage->lay(level(), levelNumber);
    showScore(0);
    if (levelNumber == 1) tutorial->slide(pullFrom * screenSize(), pullTo * screenSize());
}

void RTMGameManager::frame() {
    arrow->text = toText(arrowCurrent);
    // The hand has done its work once the first arrow is off.
    if (firedFirstShoot) tutorial->hide();
}

// The settings only hold the bow and the friends' strength; arrows fly on.
void RTMGameManager::Rescued(int points) {
    if (!shell().inPlay) return;
    score += points;
    showScore(score);
    if (--RemainMonsters == 0) finish(true);
}

// Lost once the last arrow lies still. It may have set off another one, which still can win.
void RTMGameManager::ArrowFinish() {
    if (arrowCurrent > 0 || !shell().inPlay) return;
    // Looks again after the wait; if another arrow is flying by then, this call decides nothing. A
    // friend rescued during the wait may also have won the level, and then finish turns the late
    // Fail away.
    round.add(after(outOfArrowsAfter, [this] {
        if (anyFlies()) return;
        OutOfArrow->setOn(true);
        Fail();
    }));
}

void RTMGameManager::Fail() { finish(false); }

void RTMGameManager::finish(bool won) {
    // The first outcome stands: whatever comes after the end neither stores nor changes anything.
    if (!shell().inPlay) return;
    if (won) {
        reportScore(score);
        // One friend asks for 350 points and two for 700; three would make 1050, so from there on
        // 1000 is enough.
        if (score >= std::min(perfectScore, perfectFriend * int(level().friends.size())))
            LocalPrefs::SetInt(perfectKey(levelNumber), 1);
        // Moves on only from the furthest level: with 4 reached, winning 4 stores 5 and winning 2
        // changes nothing. The last level has no next one to store.
        if (levelNumber < int(levels->size()) && levelNumber >= LocalPrefs::GetInt(reachedKey, 1))
            LocalPrefs::SetInt(reachedKey, levelNumber + 1);
    }
    // Just one of the two buttons shows. After the last level that is the one for playing again,
    // even after a win.
    nextBtn->setOn(won && levelNumber < int(levels->size()));
    againBtn->setOn(!nextBtn->on());
    if (!won) {
        // Has to be cleared before end, so that a lost game has no key to keep its score under.
        shell().bestKey = "";
        for (Ref<Image>& face : faces) face->picture = worried;
    }
    shell().overAfter = pageAfter;
    end(score, won);
}

void RTMGameManager::NextLevel() {
    // Raised before the scene is loaded, because created and begin take the level from it.
    levelNumber++;
    LoadScene(false);
}

}  // namespace physics_drawing::archer_rescue
