#pragma once
#include "engine/draw/picture.h"

namespace vision {

// A coloured picture in white, to be tinted for one eye: as bright as a silhouette, and only what is darker
// than most of it, eyes and stripes, stays dark.
Pixels whitened(const Picture& picture);

}  // namespace vision
