#pragma once
// What covers the whole area in which drawing goes on. For engine/draw alone.
#include "engine/base/color.h"

class ScreenEffects;
class Offscreen;

void showGradient(Color top, Color bottom);
void showOffscreen(const Offscreen& picture, const ScreenEffects& effects);
// As it is. With its depths, its solid things hide what is drawn behind them afterwards.
void showOffscreen(const Offscreen& picture, bool seeThrough, bool withDepths);
