#pragma once
// The child watches one of three calm films, with music, for as long as the course lasts.
#include "core/media/url_loaders.h"
#include "engine/ui/dropdown.h"
#include "games/kit/kit_game.h"

namespace vision::afterimage_relax {

class AIRGameController : public KitGame {
public:
    Ref<::LoadVideoUrl> LoadVideoUrl;
    Ref<VideoPlayer> videoPlayer;
    Ref<SoundSource> audioSource;
    Ref<Dropdown> DropdownSkin;

    void Setting();
    void Continue();
    void Restart();

    void begin(int) override;
    FIELDS_OF(KitGame, LoadVideoUrl, videoPlayer, audioSource, DropdownSkin, Setting, Continue, Restart)

private:
    void SlectSkin(int index);
};

}  // namespace vision::afterimage_relax
