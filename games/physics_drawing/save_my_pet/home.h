/*
 * Declares the menu, whose level grid and toggles are filled from saved state and whose handlers
 * open a level or switch music and sounds.
 */
#pragma once
#include "engine/ui/parts/level_grid.h"
#include "engine/ui/toggle.h"

namespace physics_drawing::save_my_pet {

class SMPHomeManager : public Component {
public:
    Ref<LevelGrid> levelPanel;
    Ref<Toggle> musicImage, soundImage;

    void Play();  // the highest open level
    // `number` is from 1.
    void GoToLevel(int number);
    void ToggleMusic(bool on);
    void ToggleSound(bool on);

    void started() override;
    FIELDS(levelPanel, musicImage, soundImage, Play, GoToLevel, ToggleMusic, ToggleSound)
};

}  // namespace physics_drawing::save_my_pet
