#pragma once
// Line driving: the child draws the road on which a car drives on and on.
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "games/physics_drawing/line_driving/car.h"

namespace physics_drawing::line_driving {

class LD_GameController : public Component {
public:
    Ref<Text> DistanceText, CoinsText;
    Ref<LD_CarController> cc;
    Ref<Object> car, lineCreation;
    Vec2 startingPos{0};
    int currentCoins = 0;
    int xPosModifier = 0;   // where it last became faster
    bool maxLevel = false;  // as fast as it gets
    Ref<Object> PanelSet, PanelOver;
    Ref<Text> TextOverScore, TextOverHistory;
    Ref<Toggle> music;
    float distance = 0;

    void Pause();
    void ResumeButton();
    void RestartButton();
    void MainMenuButton();
    void Toggle_Music(bool toggle);

    void started() override;
    void frame() override;
    FIELDS(DistanceText, CoinsText, car, lineCreation, PanelSet, PanelOver, TextOverScore, TextOverHistory,
           music, Pause, ResumeButton, RestartButton, MainMenuButton, Toggle_Music)

private:
    void Drive();
    void GameOver();
};

}  // namespace physics_drawing::line_driving
