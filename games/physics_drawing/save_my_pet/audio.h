#pragma once
#include "engine/media/sound.h"

namespace physics_drawing::save_my_pet {

// In both scenes. The menu switches the sounds of the game and those of the heath around it.
class SMPAudioManager : public Component {
public:
    static constexpr int startOrder = 200;  // all buttons are there
    static inline Ref<SMPAudioManager> instance;

    Ref<SoundSource> heath;

    static bool soundState();
    static bool musicState();
    void setSound(bool on);
    void setMusic(bool on);
    void play(const Sound& sound) const;

    void created() override;
    void started() override;
    FIELDS(heath)

private:
    void follow() const;
};

}  // namespace physics_drawing::save_my_pet
