#pragma once
// A page around a game: its start, its choices, its reward. Through coloured glasses bright colours turn to
// mud, and to a different one for each eye. So there the page is made of white paper and of light, which both
// eyes get alike, and what colour would say is said by large shapes and by motion. Without glasses nothing
// changes.
#include "engine/world/component.h"

class PaperPage : public Component {
public:
    std::string light, sparks;  // templates of what moves on it: above its background, and above all

    void created() override;
    FIELDS(light, sparks)
};
FIELDS_IN_SOURCE(PaperPage)
