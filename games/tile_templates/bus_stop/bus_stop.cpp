#include "games/tile_templates/bus_stop/bus_stop.h"

#include "engine/draw/camera.h"
#include "games/kit/tapped_solid.h"
#include "games/tile_templates/bus_stop/pages.h"

namespace tile_templates::bus_stop {
namespace {
using UI = BusStopUIController;

constexpr int coinsForWin = 100;
constexpr float boardPart = 0.66f;            // of the screen's width; the buttons stand beside it
constexpr float boardMargin = 0.35f;          // units around the map
constexpr Vec3 busCorner{-0.9f, 1.6f, 0.9f};  // of the waiting bus, that must be in sight
}  // namespace

template <class T>
Ref<T> BusStopGameController::CacheComponent() const {
    if (!get<T>()) logError("Scripts Holder doesn't have {0} script added to it", typeName<T>());
    return get<T>();
}

void BusStopGameController::started() {
    levelController = CacheComponent<BusStopLevelController>();
    uiController->Init();
    tutorialController->Initialise();
    CacheComponent<PUController>()->Init();
    skinController->Init();
    uiController->InitPages();
    levelController->Init();

    UI::ShowPage<BusStopBusStopUIMainMenu>();
    levelController->LoadLevel();
}

void BusStopGameController::StartGame() {
    isGameActive = true;
    UI::GetPage<BusStopBusStopUIMainMenu>()->RefreshUI();
    UI::ShowPage<BusStopBusStopUIGame>();
}

bool BusStopGameController::endGame(bool replay) {
    if (!std::exchange(isGameActive, false)) return false;
    get<BusStopRaycastController>()->setOn(false);
    levelSave().ReplayingLevelAgain = replay;
    UI::HidePage<BusStopBusStopUIGame>();
    return true;
}

void BusStopGameController::WinGame() {
    if (!endGame(false)) return;
    BusStopCoins().add(coinsForWin);
    levelController->AdjustLevelNumber();
    UI::ShowPage<BusStopBusStopUIComplete>();
    BusStopSaveController::Save();
}

void BusStopGameController::LoseGame() {
    if (endGame(true)) UI::ShowPage<BusStopBusStopUIGameOver>();
}

void BusStopGameController::LoadNextLevel() {
    if (isGameActive) return;
    UI::GetPage<BusStopBusStopUIMainMenu>()->RefreshUI();
    levelSave().ReplayingLevelAgain = false;
    levelController->LoadLevel();
    BusStopSaveController::Save();
}

void BusStopGameController::ReplayLevel() {
    isGameActive = false;
    levelSave().ReplayingLevelAgain = true;
    levelController->LoadLevel();
}

void BusStopGameController::RefreshLevelDev() {
    UI::ShowPage<BusStopBusStopUIGame>();
    ReplayLevel();
}

// The level that was left is the one to come back to, unless it is won.
void BusStopGameController::appQuitting() {
    if (get<BusStopRaycastController>()->on()) levelSave().ReplayingLevelAgain = true;
    BusStopSaveController::Save(true);
    finishWriting();
}

void BusStopRaycastController::frame() {
    if (UI::IsPopupOpened()) return;
    std::optional<CastHit3D> hit = tappedSolid();
    Ref<Passenger> passenger = hit ? hit->object().get<Passenger>() : nullptr;
    if (!passenger) return;
    if (!BusStopGameController::Instance->isGameActive) BusStopGameController::Instance->StartGame();
    passenger->OnObjectClicked();
}

void StopView::lateFrame() {
    Ref<BusStopLevelController> level = BusStopLevelController::Instance;
    if (!level || !level->LoadedBusStopStageData) return;
    const Vec3 backLeft = level->GetPosition({0, level->LevelMap.rows - 1});
    const float beyond = 0.5f + boardMargin;
    const Vec3 lowest = backLeft - Vec3(beyond, 0, beyond);
    const Vec3 highest = level->BusStopEnvironment->busWaitPos->position() + busCorner;

    // Along the camera's own axes: how far back it must stand to see both ends, and to have room at the
    // sides.
    const Vec3 up = object().up(), ahead = object().forward();
    const float slope = std::tan(radians(get<Camera>()->fieldOfView / 2)),
                wide = slope * get<Camera>()->aspect();
    const float top = glm::dot(highest, up - slope * ahead), bottom = glm::dot(lowest, -up - slope * ahead);
    const float depth = std::min({-(top + bottom) / (2 * slope),
                                  glm::dot(lowest, ahead) - std::abs(lowest.x) / (wide * boardPart),
                                  glm::dot(highest, ahead) - std::abs(highest.x) / wide});
    const Vec3 place = up * ((top - bottom) / 2) + ahead * depth;
    if (!same(place, object().position())) object().setPosition(place);
}

}  // namespace tile_templates::bus_stop
