/*
 * Holds an exercise back behind its start panel until that is closed, and finds its sounds by
 * name.
 */
#include "games/vision/exercise.h"

#include "games/kit/game_shell.h"
#include "games/kit/sound_named.h"

namespace vision {

Task<> Exercise::intro() {
    if (shell().beganAtOnce()) co_return;
    PanelIntro->setOn(true);
    // A panel that has been destroyed ends the wait too.
    co_await until([page = PanelIntro] { return !page || !page->on(); });
}

Sound Exercise::GetSoundCilp(const std::string& name) const { return soundNamed(SoundClips, name); }

}  // namespace vision
