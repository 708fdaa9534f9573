#pragma once
// From one value to another: mixes, steps and smoothing. Angles in degrees.
#include "engine/base/math.h"

// The part t of the way from a to b; t is clamped to 0..1. Turns go the shorter way.
float mix(float a, float b, float t);
Vec2 mix(Vec2 a, Vec2 b, float t);
Vec3 mix(Vec3 a, Vec3 b, float t);
Quat mix(const Quat& a, const Quat& b, float t);
float mixAngle(float a, float b, float t);
// Along the great circle, at even speed; for places as seen from the origin, the length is mixed.
Quat mixRound(const Quat& a, const Quat& b, float t);
Vec3 mixRound(Vec3 a, Vec3 b, float t);
// Slow at both ends.
float mixSmooth(float a, float b, float t);
// Where a value lies between a and b, 0..1.
float partOf(float a, float b, float value);

// One step towards the goal, never beyond it.
float stepTowards(float from, float goal, float step);
Vec2 stepTowards(Vec2 from, Vec2 goal, float step);
Vec3 stepTowards(Vec3 from, Vec3 goal, float step);
Quat stepTowards(const Quat& from, const Quat& goal, float degrees);
float stepTowardsAngle(float from, float goal, float degrees);

// Follows a goal like a critically damped spring: about `time` seconds behind it, without overshoot.
// The caller keeps the velocity, zero at first.
float smoothTowards(float from, float goal, float& velocity, float time, float seconds);
Vec2 smoothTowards(Vec2 from, Vec2 goal, Vec2& velocity, float time, float seconds);
Vec3 smoothTowards(Vec3 from, Vec3 goal, Vec3& velocity, float time, float seconds);

float angleBetween(float from, float to);   // the shorter way, -180..180
float wrapped(float value, float length);   // 0..length, also for negative values
float pingPong(float value, float length);  // to and fro in 0..length

Vec2 turned(Vec2 v, float degrees);  // counter-clockwise

// Halves go to the even neighbour: 0.5 → 0, 1.5 → 2.
int rounded(float value);
float rounded(float value, int decimals);
