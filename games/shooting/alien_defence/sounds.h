#pragma once
// The sounds of a battle: a group never plays more of them at once than it has voices.
#include "engine/base/json.h"
#include "engine/media/sound.h"
#include "games/shooting/alien_defence/events.h"

namespace shooting::alien_defence {

class AD_SoundManager : public Component, public AD_Singleton<AD_SoundManager> {
public:
    struct Sounds {
        std::vector<Sound> clips;  // one of them each time
        int voices = 3;
        RECORD(clips, voices)
    };
    Sounds coinAS, humanShoot, enemyShootBullet, enemyShootMissileAS, impactAS, explosionAS, enemyDieAS;

    using Group = Sounds AD_SoundManager::*;
    void PlayAudio(Group group);

    void created() override { enter(*this); }
    FIELDS(coinAS, humanShoot, enemyShootBullet, enemyShootMissileAS, impactAS, explosionAS, enemyDieAS)

private:
    std::vector<std::pair<Group, Ref<SoundSource>>> sources;
};

inline void play(AD_SoundManager::Group group) { AD_SoundManager::Instance->PlayAudio(group); }

}  // namespace shooting::alien_defence
