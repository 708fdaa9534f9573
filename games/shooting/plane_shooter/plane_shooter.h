#pragma once
// A little plane flies through the coils of a sleeping dragon, for as long as it touches nothing.
#include "games/kit/game_shell.h"
#include "games/shooting/plane_shooter/planes.h"
#include "games/shooting/plane_shooter/player.h"

namespace shooting::plane_shooter {

class PlaneGameManage : public KitGame {
public:
    Ref<PlaneList> planes;
    Ref<PlanePlayerControl> player;
    Ref<Object> planePoint;  // where the chosen plane is mounted
    Ref<Text> bulletCountText, coinText;
    std::vector<Sound> Clips;

    int score = 0;  // tens of units flown

    void coinAdd();
    void showBullets();
    void PlayClip(const std::string& name) const;
    void gameOver();

    void begin(int level) override;
    void physicsStep() override;
    FIELDS_OF(KitGame, planes, player, planePoint, bulletCountText, coinText, Clips)
};

}  // namespace shooting::plane_shooter
