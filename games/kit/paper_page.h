#pragma once
// A page around a game: its start, its choices, its reward, its pause. Through coloured glasses bright
// colours turn to mud, and to a different one for each eye. So there the page is made of white paper and of
// light, which both eyes get alike, and what colour would say is said by large shapes and by motion. Without
// glasses nothing changes.
#include "engine/world/component.h"

class PaperPage : public Component {
public:
    std::string light;             // a template of what moves above its background
    std::string confetti, sparks;  // and of what a success looks like: above that, and above all

    void fieldsWritten() override;
    void created() override;
    void enabled() override;
    void disabled() override;
    FIELDS(light, confetti, sparks)

private:
    class Colours;
    void turnToPaper();

    std::shared_ptr<Colours> former;  // while it is of paper: for a page that outlives the scene
    std::vector<Ref<Object>> cheers;
    Ref<Object> backdrop;
};
FIELDS_IN_SOURCE(PaperPage)
