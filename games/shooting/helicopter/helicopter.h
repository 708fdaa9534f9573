#pragma once
// Helicopter: saves the grapes of a vineyard from thieving toy planes. Six levels in a row, each with a
// leader at its end; the grapes that are brought back buy a stronger helicopter.
#include "engine/draw/sprite.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "games/kit/kit_game.h"
#include "games/kit/per_scene.h"
#include "games/shooting/helicopter/controller.h"
#include "games/shooting/helicopter/player.h"

namespace shooting::helicopter {

class Helicopter_UIManager : public KitGame {
public:
    Ref<Toggle> ToggleBoy;                                       // on: the boy flies, off: the girl
    std::vector<Ref<Object>> Helicopterboy3D, Helicoptergirl3D;  // also on the start page
    Ref<Text> Text_Coin, Text_Level;
    Ref<Object> newArmor, newGun, newDrone;  // signs of what was bought
    Sound strongerSound;
    struct Sight {
        Picture sky;
        Ref<Object> landmark;
        Color light = Color::white;  // on the ground
        RECORD(sky, landmark, light)
    };
    std::vector<Sight> sights;  // of each level
    std::vector<Ref<Sprite>> ground;

    void choosePilot(bool boy);

    void started() override;
    void begin(int level) override;
    void frame() override;
    void ended(bool won) override;
    void leaving(bool toStartPage) override;
    FIELDS_OF(KitGame, ToggleBoy, Helicopterboy3D, Helicoptergirl3D, Text_Coin, Text_Level, newArmor, newGun,
              newDrone, strongerSound, sights, ground, choosePilot)

private:
    void buyUpgrades();
    void showSight(const Sight& sight);
    void showNumbers();
    void finish();
    Routine goOn();

    static inline PerScene<bool> boyFlies{true};
};

}  // namespace shooting::helicopter
