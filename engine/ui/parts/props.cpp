#include "engine/ui/parts/props.h"

void Props::started() {
    if (background && background->picture != belongTo) object().setOn(false);
}
