#pragma once
// What the exercises on vision/exercise share.
#include "engine/media/sound.h"
#include "games/kit/kit_game.h"

namespace vision {

class Exercise : public KitGame {
public:
    Ref<Object> PanelIntro;
    std::vector<Sound> SoundClips;

    Task<> intro() override;  // not when play begins at once
    FIELDS_OF(KitGame, PanelIntro, SoundClips)

protected:
    Sound GetSoundCilp(const std::string& name) const;  // without its folder; silence when there is none
    void GameOver() { end(0); }
};

}  // namespace vision
