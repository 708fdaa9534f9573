#pragma once
#include "engine/device/input.h"

inline std::vector<Finger> playingFingers(const Input& from = input) { return from.held(); }
