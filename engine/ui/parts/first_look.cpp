/*
 * Holds the source half of the field list that the header declares.
 */
#include "engine/ui/parts/first_look.h"

FIELDS_HERE(FirstLook)
