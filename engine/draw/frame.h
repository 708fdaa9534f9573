#pragma once
// What was drawn on the screen, as a picture.
#include "engine/draw/picture.h"

Pixels readFrame();                       // as it stands at this moment of the drawing
void finishFrame();                       // waits until the graphics card has drawn it all
void saveFrame(const std::string& path);  // as PNG
