/*
 * Switches a camera's object on and off together with the picture that shows it.
 */
#include "games/action/restaurant/guest_picture.h"

namespace action::restaurant {

void GuestPicture::enabled() { camera->object().setOn(true); }
void GuestPicture::disabled() {
    if (camera) camera->object().setOn(false);
}

}  // namespace action::restaurant
