#pragma once
// Small help with the graphics card, for engine/draw alone.
#include <string>

// Compiles and links, and logs what is wrong. Both texts start after the version and precision lines.
unsigned makeProgram(const std::string& vertex, const std::string& fragment);
