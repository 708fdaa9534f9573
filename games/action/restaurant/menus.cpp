/*
 * Leads from the start menu to free play or to the map, and from the map into a level. Scenes
 * share nothing but LocalPrefs: the mode and the level's numbers have to be stored before the
 * scene that reads them is loaded. Each change of scene plays a sound and waits a little first.
 */
#include "games/action/restaurant/menus.h"

#include "core/state/local_prefs.h"

namespace action::restaurant {

namespace {
constexpr float tapTime = 0.25f, backTime = 1;  // seconds until the next scene comes
}

void storeLevel(int level, const RK_CareerLevelSetup& setup) {
    LocalPrefs::SetString("RK_gameMode", "RK_CAREER");
    LocalPrefs::SetInt("RK_careerLevelID", level);
    LocalPrefs::SetInt("RK_careerGoalBallance", setup.careerGoalBallance);
    LocalPrefs::SetInt("RK_careerAvailableTime", setup.careerAvailableTime);
    // The count goes with the numbered keys: entries left over from a longer list stay stored, but
    // lie beyond it.
    LocalPrefs::SetInt("RK_availableProducts", int(setup.availableProducts.size()));
    for (size_t i = 0; i < setup.availableProducts.size(); i++)
        LocalPrefs::SetInt("RK_careerProduct_" + std::to_string(i), setup.availableProducts[i]);
    LocalPrefs::SetInt("RK_canUseCandy", setup.canUseCandy);
}

void RK_MenuController::ButtonStartGame() {
    LocalPrefs::SetString("RK_gameMode", "RK_FREEPLAY");
    LoadScene("RestaurantKitGame");
}

void RK_MenuController::ButtonLevelSelcet() {
    LocalPrefs::SetString("RK_gameMode", "RK_CAREER");
    LoadScene("RestaurantLevel");
}

Routine RK_MenuController::LoadScene(std::string scene) {
    playOnce(tapSfx);
    co_await seconds(tapTime);
    loadScene(scene);
}

void RK_CareerMapManager::created() {
    const int userLevelAdvance = LocalPrefs::GetInt("RK_userLevelAdvance");  // levels won
    const int count = int(levels->size());
    grid->show(count, [this, userLevelAdvance](int level) {
        const float time = float((*levels)[size_t(level - 1)].careerAvailableTime);
        // The stored value is the time used. Without one, the full time stands in, which leaves 0
        // seconds and no stars; 100 of 300 used leaves 200, so three stars.
        const float levelSavedTime = LocalPrefs::GetFloat("RK_Level-" + std::to_string(level), time);
        const bool won = level <= userLevelAdvance;
        // One level beyond those won is open: after 9 wins, level 10 but not 11.
        return LevelState{.open = level - 1 <= userLevelAdvance,
                          .stars = won ? starsFor(time - levelSavedTime) : -1};
    });
    if (userLevelAdvance >= count) grid->showPage(0);
}

void RK_CareerMapManager::choose(int level) {
    // A second tap during the wait would store another level and load twice.
    if (!std::exchange(canTap, false)) return;
    storeLevel(level, (*levels)[size_t(level - 1)]);
    LoadScene("RestaurantKitGame", tapTime);
}

void RK_CareerMapManager::back() { LoadScene("RestaurantKit", backTime); }

Routine RK_CareerMapManager::LoadScene(std::string scene, float after) {
    playOnce(menuTap);
    co_await seconds(after);
    loadScene(scene);
}

}  // namespace action::restaurant
