#pragma once
#include "engine/ui/image.h"

namespace literacy::fossil_restorer {

// The slab beside the question: each right answer brushes some earth off a fossil. It is only to look at.
class Dig : public Component {
public:
    std::vector<std::string> fossils;  // pictures
    Ref<Image> fossil;
    Ref<Object> clods, tool, stars;

    void brush();
    void goOn();  // once a fossil lies bare, the next one is buried
    FIELDS(fossils, fossil, clods, tool, stars)

private:
    std::vector<Ref<Object>> covering;
    int shown = -1;
};

}  // namespace literacy::fossil_restorer
