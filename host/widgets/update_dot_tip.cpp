/*
 * Shows the dot until its button is clicked, and remembers the click in LocalPrefs under the
 * button's object name, so buttons of the same name share one mark.
 */
#include "host/widgets/update_dot_tip.h"

#include "core/state/local_prefs.h"

void UpdateDotTip::started() {
    if (!ButtonDot || LocalPrefs::HasKey(ButtonDot->object().name)) return object().setOn(false);
    ButtonDot->onClick.add(*this, [this] { ButtonDotClick(); });
}

void UpdateDotTip::ButtonDotClick() {
    object().setOn(false);
    LocalPrefs::SetInt(ButtonDot->object().name, 1);
}
