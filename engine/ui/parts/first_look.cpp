#include "engine/ui/parts/first_look.h"

#include "engine/ui/parts/takes_input.h"

FIELDS_HERE(FirstLook)

void FirstLook::enabled() { ignoreSecondTap(); }
