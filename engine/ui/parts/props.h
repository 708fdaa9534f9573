#pragma once
#include "engine/ui/image.h"

// Things that belong to one background: before any other, they hide.
class Props : public Component {
public:
    Ref<Image> background;
    Picture belongTo;

    void started() override;
    FIELDS(background, belongTo)
};
