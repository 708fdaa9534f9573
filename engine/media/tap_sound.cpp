#include "engine/media/tap_sound.h"

#include "engine/ui/button.h"

void TapSound::pointerClick(const Pointer&) {
    Ref<Control> control = get<Control>();
    if (control && control->canUse()) playOnce(clip, volume);
}
