#pragma once
#include "engine/ui/image.h"
#include "games/shooting/superior_trial/roster.h"

namespace shooting::superior_trial {

// One of the roster on a page.
class Portrait : public Component {
public:
    Ref<Image> face, hat;
    void show(const SuperiorTrialPlayerCharacter& one);
    FIELDS(face, hat)
};

}  // namespace shooting::superior_trial
