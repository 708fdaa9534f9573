#pragma once
#include "engine/draw/picture.h"
#include "engine/world/object.h"
#include "engine/world/signal.h"

namespace jump::towers {

// A steamer: it slides from side to side until it is dropped, and tells once where it came down.
class TowersObstacle : public Component {
public:
    float minXPosition = -2.5f, maxXPosition = 2.5f;
    float movingSpeed = 5;
    float yPos = 0;
    Signal<bool> landed;  // whether on another one, or on the ground as the first of its tower
    Signal<> slipped;     // off the tower and down to the ground

    void slide(const Picture& texture, int speed, int number);
    void drop();
    bool lies() const { return mode == Mode::down; }
    void takeAway(float delay);  // it is no more in anybody's way

    void frame() override;
    void contactEnter(const Contact& contact) override;
    FIELDS(minXPosition, maxXPosition, movingSpeed)

private:
    enum class Mode { slides, falls, down };
    Mode mode = Mode::slides;
    bool direction = false;  // towards +x
    int index = 0;
};

}  // namespace jump::towers
