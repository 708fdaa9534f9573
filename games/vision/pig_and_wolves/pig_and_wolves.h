#pragma once
// The child first steers the pig into its house, then keeps the wolves off with the cannon on the roof.
#include "games/vision/pig_and_wolves/pig.h"
#include "games/vision/pig_and_wolves/wolf.h"
#include "games/vision/simultaneous/simultaneous_vision_ui.h"

namespace vision::pig_and_wolves {

class BigWolfGameManager : public SimultaneousVisionUI {
public:
    Ref<BigWolfPigPlay> SheepPlay;
    Ref<BigWolfSafeHouse> House;
    Ref<BigWolfWolfPlay> Wolf;  // the template
    Sound ClipGameHint, ClipWolfSound;

    void GameStart() override;
    void playFrame() override;
    FIELDS_OF(SimultaneousVisionUI, SheepPlay, House, Wolf, ClipGameHint, ClipWolfSound)

private:
    Vec2 spawnPoint() const;

    std::vector<Ref<BigWolfWolfPlay>> WolfList;
};

}  // namespace vision::pig_and_wolves
