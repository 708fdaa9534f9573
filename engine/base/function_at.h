#pragma once
#include <string>

// The program's function that holds this address, as "jump::frog::Frog::hop()". Empty for others, and without
// symbols.
std::string functionAt(const void* address);
