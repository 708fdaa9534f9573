#include "games/vision/exercise.h"

#include "games/kit/game_shell.h"

namespace vision {

Task<> Exercise::intro() {
    if (shell().beganAtOnce()) co_return;
    PanelIntro->setOn(true);
    co_await until([page = PanelIntro] { return !page || !page->on(); });
}

Sound Exercise::GetSoundCilp(const std::string& name) const {
    for (const Sound& clip : SoundClips)
        if (clip && clip.name().ends_with("/" + name)) return clip;
    return {};
}

}  // namespace vision
