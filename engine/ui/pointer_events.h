#pragma once
// Who hears the pointer on a canvas. Each kind of event goes to the nearest object upward that has a hook for
// it; enter and exit go to all of them, so that a list knows that the pointer is on one of its rows.
//
// A press keeps its drag and its release wherever the pointer goes, and each pointerDown() gets its
// pointerUp(). Once a drag begins, only whoever takes the drag can still be clicked: a button on a list
// scrolls the list.
#include <functional>

#include "engine/device/pointer.h"
#include "engine/world/world.h"

// What opens under a finger would take the second tap of a double tap, which was meant for what lay there
// before. So the app may say for how many seconds an object takes no press once it has come into view; it can
// be dragged at once. Games are too quick for that, but for their pages with a FirstLook.
inline std::function<double(const Object&)> timeToSee;
bool takesPress(const Object& object);

// ---- Questions, also between the events

std::vector<Ref<Object>> uiUnder(Vec2 screenPoint);  // everything touchable there, the topmost first
bool overUi(Vec2 screenPoint, const Ref<Object>& except = {});

// The control that was pressed last; a press elsewhere clears it, before frame().
Ref<Object> selectedControl();
void select(Ref<Object> control);
