#pragma once
#include "engine/draw/picture.h"

class Object;

// Gives a picture to whatever on the object shows one, such as a Sprite or an Image.
void showOn(Object& object, const Picture& picture);
