#pragma once
// The app as a whole: its end, and its way to the background and back.

void quitApp();  // after this frame
bool appQuits();

// What the system reports, and what tests play: tells every shown component.
void setAppPaused(bool paused);
void setAppFocused(bool focused);
