#pragma once

// Draws the outlines of all colliders over the scene: solid ones green, triggers orange.
// For developers: build/look SCENE --colliders --png shots/
void showColliders(bool shown);
