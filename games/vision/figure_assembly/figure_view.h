#pragma once
// The figures, and one of them on the screen: whole, or as far as it is put together.
#include "engine/base/json.h"
#include "engine/ui/image.h"

namespace vision::figure_assembly {

struct Player {
    enum class Place { head, hat, left, right, floor };
    struct Part {
        Place place = Place::head;
        std::string picture;
        RECORD(place, picture)
    };

    std::string name, base;
    std::vector<Part> Sprites;
    int Number() const { return int(Sprites.size()); }
    RECORD(name, base, Sprites)
};

class FigureView : public Component {
public:
    Ref<Image> base;
    std::vector<Ref<Image>> places;  // one for each Player::Place

    void showWhole(const Player& figure);
    void showBase(const Player& figure);
    Object& put(const Player::Part& part, Color color);
    void copyLook(const FigureView& other);
    FIELDS(base, places)
};

}  // namespace vision::figure_assembly
