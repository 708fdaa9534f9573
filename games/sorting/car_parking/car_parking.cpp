#include "games/sorting/car_parking/car_parking.h"

#include "core/state/local_prefs.h"
#include "games/kit/name_has.h"
#include "games/sorting/car_parking/screens.h"
#include "games/sorting/car_parking/sound_manager.h"

namespace sorting::car_parking {
namespace {
using Global = CarParkingGlobalValue;

constexpr std::string_view highestKey = "LevelHighest";
constexpr float victoryDelay = 1;

bool holdsALevel(const Object& object) {
    return object.shown() &&
           (nameHas(object, "level ") ||
            std::ranges::any_of(object.childList(), [](Object* child) { return holdsALevel(*child); }));
}
}  // namespace

int Global::LevelHighest() { return std::clamp(LocalPrefs::GetInt(highestKey, 1), 1, MaxLevelCount); }

void Global::SetLevelHighest(int level) { LocalPrefs::SetInt(highestKey, std::min(level, MaxLevelCount)); }

void Global::SetLevelPlaying(int level) {
    levelPlaying = level;
    const auto& levels = CarParkingGameManager::Instance->Levels;
    LevelTemplate = level <= int(levels.size()) ? levels[level - 1] : Ref<Object>();
}

void Global::SetLevelScore(int score) {
    const std::string key = toText(levelPlaying);
    if (!LocalPrefs::HasKey(key) || LocalPrefs::GetInt(key) < score) LocalPrefs::SetInt(key, score);
}

int Global::GetLevelScore() { return LocalPrefs::GetInt(toText(levelPlaying)); }

void Global::forgetProgress() {
    LocalPrefs::DeleteKey(highestKey);
    for (int level = 1; level <= MaxLevelCount; level++) LocalPrefs::DeleteKey(toText(level));
}

void CarParkingGameManager::LoadLevel() {
    if (Global::LevelTemplate) copy(Global::LevelTemplate, object());
}

void CarParkingGameManager::started() {
    CarParkingSoundManager::PauseMusic(false);
    countDown();
}

Routine CarParkingGameManager::countDown() {
    while (MaxScore >= 1 && !IsPaused) {
        co_await seconds(1);
        MaxScore--;
    }
}

void CarParkingGameManager::CarLineConnected() {
    if (!std::ranges::all_of(listOfCars, [](auto& car) { return car->isReadyToGo; })) return;
    IsPaused = true;
    CarParkingMenuManager::Instance->ShowStartButton();
    CurtScore = MaxScore / Global::Second;
}

void CarParkingGameManager::StartGame() {
    State = GameState::Playing;
    for (auto& listener : findAll<CarParkingIListener>()) listener->IPlay();
}

void CarParkingGameManager::PauseGame(bool pause) {
    for (auto& listener : findAll<CarParkingIListener>()) pause ? listener->IPause() : listener->IUnPause();
}

void CarParkingGameManager::CheckCarFinish() {
    if (!std::ranges::all_of(listOfCars, [](auto& car) { return car->isReachToTheDestination; })) return;
    if (std::ranges::all_of(listOfCars, [](auto& car) { return car->isParkedCarCorrectly; })) GameSuccess();
    else GameOver();
}

void CarParkingGameManager::GameSuccess() {
    if (State != GameState::Playing) return;
    State = GameState::Finish;
    CarParkingSoundManager::PlaySfx(CarParkingSoundManager::Instance->soundSuccess);
    if (Global::levelPlaying >= Global::LevelHighest()) Global::SetLevelHighest(Global::LevelHighest() + 1);
    after(victoryDelay, [] { CarParkingMenuManager::Instance->GameSuccess(); });
}

void CarParkingGameManager::GameOver() {
    if (State == GameState::Finish) return;  // a car may still bump into something while it brakes
    CarParkingSoundManager::PlaySfx(CarParkingSoundManager::Instance->soundGameover);
    if (State == GameState::Dead) return;
    for (auto& listener : findAll<CarParkingIListener>()) listener->IGameOver();
    State = GameState::Dead;
    CarParkingMenuManager::Instance->GameOver();
    CarParkingSoundManager::PauseMusic(true);
}

void CarParkingLevelManager::created() {
    if (std::ranges::any_of(rootObjects(), [](auto& root) { return holdsALevel(*root); }))
        return logError("There are a level in the scene, Remove it after testing it");

    if (Ref<Object> source = loadTemplate(formatText("Level/Level {}", Global::levelPlaying))) {
        level = copy(source, object());
        return;
    }
    logError("Can't find the Level {}", Global::levelPlaying);
    logError("Goto Home scene");
    after(0, [] { CarParkingMenuManager::Instance->HomeScene(); });  // once this screen stands
}

}  // namespace sorting::car_parking
