#pragma once
#include <string_view>

// The library that draws Lottie files trusts them: it never returns from a shape that is scaled beyond all
// measure, and follows a circle of references until the stack ends. Whether this one can be given to it.
bool isSoundLottie(std::string_view json);
