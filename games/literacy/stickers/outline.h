#pragma once
#include "engine/draw/picture.h"

namespace literacy::stickers {

// A coloured picture as a thick white line around a dimmer inside, to be tinted for one eye.
Picture outlineOf(const Picture& coloured);

}  // namespace literacy::stickers
