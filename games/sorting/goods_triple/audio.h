#pragma once
#include "engine/media/sound.h"
#include "engine/world/single.h"

namespace sorting::goods_triple {
// Four sounds on one source: each cuts off the one before.
class GoodsTripleAudioManager : public Component {
public:
    Sound GetStar, SetBottle, LevelCompleted, LevelFailed;
    Ref<SoundSource> audioSource;

    static Ref<GoodsTripleAudioManager> Instance() { return findSingle(_instance); }
    bool IsMute();  // takes over what is stored
    void SetMute(bool mute);

    void PlayGetStarSound() { play(GetStar); }
    void PlaySetBottleSound() { play(SetBottle); }
    void PlayerLevelCompletedSound() { play(LevelCompleted); }
    void PlayerLevelFailedSound() { play(LevelFailed); }
    FIELDS(GetStar, SetBottle, LevelCompleted, LevelFailed, audioSource, SetMute)

private:
    void play(const Sound& clip);

    static inline Ref<GoodsTripleAudioManager> _instance;
    bool _isMute = false;
};
}  // namespace sorting::goods_triple
