#pragma once
// Brings an offscreen picture to where drawing goes on. For engine/draw alone.
class ScreenEffects;
class Offscreen;

void showOffscreen(const Offscreen& picture, const ScreenEffects* effects);
