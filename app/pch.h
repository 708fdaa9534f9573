// What nearly every screen and game needs, compiled once. A change to any of it compiles them all again,
// so only the engine's settled headers belong here.
#pragma once
#include "engine/base/random.h"
#include "engine/draw/sprite.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/world/pch.h"
