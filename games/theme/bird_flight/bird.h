#pragma once
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/physics/body.h"

namespace theme::bird_flight {

class Bird_Bird : public Component {
public:
    float speed = 1;  // frames a second
    Ref<Body> rb;
    Ref<Sprite> rbSprite;
    Ref<Particles> stars;  // of a crash
    Sound wingbeat;

    void SetSkinChar(std::vector<Picture> frames);
    void GetLife();
    void Freeze() { rb->type = BodyType::fixed; }
    bool frozen() const { return rb->type == BodyType::fixed; }
    void Animate();  // in each frame of its flight
    void Flap();
    void Tumble();

    FIELDS(speed, rb, rbSprite, stars, wingbeat)

private:
    std::vector<Picture> _skinList;
    float timer = 0;
    size_t frameCount = 0;
};

}  // namespace theme::bird_flight
