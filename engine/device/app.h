#pragma once
// The app as a whole: its end, and its way to the background and back.

void quitApp();  // after this frame
bool appQuits();

// Turns what the system reports into input and the calls below. Each frame does it; a paused app does it
// itself.
void readDevices();

// Tell every shown component.
bool appPaused();
void setAppPaused(bool paused);
void setAppFocused(bool focused);
