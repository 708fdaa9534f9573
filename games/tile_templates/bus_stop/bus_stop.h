#pragma once
// Bus stop: the child taps animals whose way is free, so that each gets onto the bus of its colour.
// The controller leads from the menu into a level and on to its end. The level already stands behind the
// menu, and the first tap on a passenger starts it.
#include "games/tile_templates/bus_stop/level_controller.h"
#include "games/tile_templates/tile_kit/ui_pages.h"

namespace tile_templates::bus_stop {

struct BusStopGameData {
    bool activateVehicles = true;  // off: no buses come, and three of a colour in the dock vanish
    RECORD(activateVehicles)
};

class BusStopGameController : public Component {
public:
    static inline Ref<BusStopGameController> Instance;

    BusStopGameData data;
    Ref<BusStopUIController> uiController;
    Ref<BusStopTutorialCanvasController> tutorialController;
    Ref<BusStopBusStopISkinController> skinController;
    bool isGameActive = false;

    static const BusStopGameData& Data() { return Instance->data; }
    void StartGame();
    void WinGame();  // of the two ends the first one counts
    void LoseGame();
    void LoadNextLevel();
    void ReplayLevel();
    void RefreshLevelDev();

    void created() override { Instance = this; }
    void started() override;
    void appQuitting() override;
    FIELDS(data, uiController, tutorialController, skinController)

private:
    template <class T>
    Ref<T> CacheComponent() const;
    bool endGame(bool replay);

    Ref<BusStopLevelController> levelController;
};

// Hands taps to the passengers while it is on.
class BusStopRaycastController : public Component {
public:
    void frame() override;
    FIELDS()
};

// On the camera: comes as near as the level, the dock and the first two buses allow.
class StopView : public Component {
public:
    void lateFrame() override;
    FIELDS()
};

}  // namespace tile_templates::bus_stop
