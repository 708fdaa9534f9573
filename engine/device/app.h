#pragma once
// The app as a whole: its end, and its way to the background and back.

void quitApp();  // after this frame
bool appQuits();

// Turns what the system reports into input and the calls below. Comes before each frame, also while the app
// is paused. Within a frame the rest of it would start the sounds again that a pause has just stopped.
void readDevices();

// Tell every shown component.
bool appPaused();
void setAppPaused(bool paused);
void setAppFocused(bool focused);
