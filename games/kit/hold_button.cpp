// Scene files alone name it.
#include "games/kit/hold_button.h"
