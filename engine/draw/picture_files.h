#pragma once
// Decoders for files that may be damaged or far too large. They answer nothing then, and run on any thread.
// decodePicture() is declared in picture.h.
#include "engine/draw/picture.h"

struct GifFrame {
    Pixels pixels;  // the whole picture as it shows then
    int milliseconds = 0;
};
std::vector<GifFrame> decodeGif(const Bytes& file, size_t mostFrames = SIZE_MAX);
