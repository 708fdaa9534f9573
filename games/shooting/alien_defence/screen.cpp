/*
 * Shows the numbers, lessons, medals and weapon buttons over the field, and decides when a weapon
 * may be used. Unlocks are stored in LocalPrefs: the lessons for levels 3, 6 and 10 write them,
 * and CheckUnlock() turns the buttons and the helper on or off to match. The cover image of a
 * weapon is both its timer and its lock: use() turns it on full, frame() drains it, and once it is
 * off the weapon is ready again. AD_GameController::Instance has to be set before started(), which
 * reaches the helper through it.
 */
#include "games/shooting/alien_defence/screen.h"

#include "core/state/local_prefs.h"
#include "games/shooting/alien_defence/alien_defence.h"

namespace shooting::alien_defence {

namespace {
constexpr float medalTime = 2.5f;  // seconds
// Seconds that each upgrade level takes from a cool-down.
constexpr float missileFaster[] = {0, 1, 2, 2, 3, 4, 4};
constexpr float grenadeFaster[] = {0, 1.5f, 0, 3, 4.5f, 4.5f, 4.5f};

struct Lesson {
    int level, panel;
    const char* unlocks;
};
constexpr Lesson lessons[] = {{1, 0, nullptr},
                              {2, 2, nullptr},
                              {3, 3, AD_Constants::MISSILE_UPGRADE_UNLOCK},
                              {6, 4, AD_Constants::HELPER_UPGRADE_UNLOCK},
                              {10, 5, AD_Constants::GRENADE_UPGRADE_UNLOCK}};

bool isUnlocked(const char* key) { return LocalPrefs::GetInt(key) == 1; }

// Whether the weapon is ready, and cools down from now on.
bool use(const char* unlockKey, Image& coolDown) {
    if (!AD_GameController::Instance->running() || !isUnlocked(unlockKey) || coolDown.object().on())
        return false;
    coolDown.amount = 1;
    coolDown.object().setOn(true);
    return true;
}

// A cover that is off costs nothing here. With 5 seconds and a frame of 0.1, amount falls by 0.02,
// so a full cover is gone after 50 such frames.
void coolDown(Image& cover, float seconds) {
    if (!cover.object().on()) return;
    cover.amount -= frameTime() / seconds;
    if (cover.amount <= 0) cover.object().setOn(false);
}
}  // namespace

void AD_UIManager::created() { enter(*this); }

void AD_UIManager::started() {
    grenadeUsed = LocalPrefs::GetInt(AD_Constants::GRENADES_USED);
    // The fields themselves are shortened, so this may run once for each object; a second run
    // would take the upgrade off again.
    missileTimeCoolDown -= missileFaster[upgradeLevel(AD_Constants::MISSILE_UPGRADE)];
    grenadeTimeCoolDown -= grenadeFaster[upgradeLevel(AD_Constants::GRENADE_UPGRADE)];
    CheckUnlock();
}

void AD_UIManager::CheckUnlock() {
    AD_GameController::Instance->helper->setOn(isUnlocked(AD_Constants::HELPER_UPGRADE_UNLOCK));
    missileBtn->setOn(isUnlocked(AD_Constants::MISSILE_UPGRADE_UNLOCK));
    grenadeBtn->setOn(isUnlocked(AD_Constants::GRENADE_UPGRADE_UNLOCK));
}

void AD_UIManager::frame() {
    coolDown(*missileCoolDownImg, missileTimeCoolDown);
    coolDown(*GrenadeCoolDownImg, grenadeTimeCoolDown);
}

// ---- Numbers

void AD_UIManager::UpdateCoin(float total) const { coinBoardTxt->text = toText(total); }
void AD_UIManager::UpdateWallHP(int hp) const { wallHPTxt->text = toText(hp); }

void AD_UIManager::StageNotify(int stage) const {
    stageTxt->text = formatText("第{0}关 ", stage);
    stageTxt->object().setOn(true);
}

void AD_UIManager::ended(bool won) { againText->text = won ? "下一关" : "再玩一次"; }

// ---- Lessons

bool AD_UIManager::ShowTutorials(int currentLevel) {
    // Found by level, not by place in the table: level 6 gives panel 4. A level without a lesson
    // returns false and leaves the screen as it was.
    const Lesson* lesson = std::ranges::find(lessons, currentLevel, &Lesson::level);
    if (lesson == std::end(lessons)) return false;
    fadeImg->setOn(true);
    tutorials[size_t(lesson->panel)]->setOn(true);
    // Stored before CheckUnlock(), which reads it back, so the new button or helper appears
    // together with its lesson.
    if (lesson->unlocks) LocalPrefs::SetInt(lesson->unlocks, 1);
    CheckUnlock();
    return true;
}

void AD_UIManager::CheckTutorial(int tutorial) {
    for (const Ref<Object>& panel : tutorials) panel->setOn(false);
    // Level 1 has two panels: 1 turns from the first to the second and keeps the fade, any other
    // number ends the lesson. teaches() reads the fade, so it stays true in between.
    if (tutorial == 1) tutorials[1]->setOn(true);
    else fadeImg->setOn(false);
}

// ---- Medals

void AD_UIManager::GetMedal(int index) {
    medalsArray[size_t(index)]->setOn(true);
    playOnce(medalSound);
    after(medalTime, [this] { OffNotify(); });
}

void AD_UIManager::OffNotify() const {
    for (const Ref<Object>& medal : medalsArray) medal->setOn(false);
}

// ---- Weapons

void AD_UIManager::MissileAttack() {
    if (use(AD_Constants::MISSILE_UPGRADE_UNLOCK, *missileCoolDownImg))
        AD_GameController::Instance->SpawnMissileRain();
}

void AD_UIManager::GrenadeAttack() {
    const Ref<Object>& grenade = AD_GameController::Instance->grenade;
    // The grenade is asked about first because use() starts the cool-down as soon as it succeeds;
    // the other way round, a tap during a flight could spend it without a throw.
    if (grenade->on() || !use(AD_Constants::GRENADE_UPGRADE_UNLOCK, *GrenadeCoolDownImg)) return;
    // Turning it on is the throw: AD_Grenada::enabled() does the rest.
    grenade->setOn(true);
    // Equal to ten, not at least ten, so the eleventh grenade doesn't ask for the medal again.
    if (++grenadeUsed == 10) AD_GameController::Instance->EarnMedal(grenades10);
}

}  // namespace shooting::alien_defence
