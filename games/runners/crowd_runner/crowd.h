#pragma once
// Dozens of figures that are cheap to draw: each is one thing, which leafs through the ready pictures of its
// movement, as a film does.
#include "games/kit/figure.h"

namespace runners::crowd_runner {

class Crowd : public Component {
public:
    enum class Movement { idle, run, cheer };
    struct Member {
        Vec3 place;
        float turn = 0;  // from +z to the right
        Movement movement = Movement::idle;
        int number = 0;  // each begins elsewhere in its movement
    };

    Ref<Figure> figure;  // the template
    bool cheers = true;  // else that movement isn't made

    void dress(const std::string& animal, std::optional<Color> color = {});  // none: the animal's own
    void started() override;  // as the template is, unless it was dressed before
    void setColor(Color color) { material->color = color; }
    Color color() const { return material->color; }
    const std::string& animal() const { return worn; }

    void show(const std::vector<Member>& wanted);

    FIELDS(figure, cheers)

private:
    std::string worn;
    Material material;
    struct Film {
        std::vector<Mesh> frames, rough;
        float seconds = 1;
    };
    Film films[3];  // for each movement
    std::vector<Ref<Object>> members;
    int shown = 0;
};

}  // namespace runners::crowd_runner
