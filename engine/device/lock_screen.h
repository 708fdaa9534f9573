#pragma once

void hearLockScreen();  // of the desktop, from now on
bool screenLocked();
void noteScreenUnlocked();
