#pragma once
// Each tap throws the ball up and towards the basket, which changes sides after every hit.
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "games/vision/simultaneous/simultaneous_vision_ui.h"

namespace vision::tap_basketball {

float barSeconds(int score);  // how long a full time bar lasts

// Its own object is the ball.
class BBasketballManager : public SimultaneousVisionUI {
public:
    Ref<Sprite> Court, Net;
    Ref<Object> BasketballStands, BasketballHoop;
    Ref<Particles> Fireworks;
    Ref<ProgressBar> Slider;
    Ref<Image> Sign;
    Picture Sign_1, Sign_2, Net_1, Net_2;  // in play, and in the second after a basket
    Sound ClipScore, throwSound, bounceSound;
    Vec2 MovePos{-1, 0};  // the side of the stand, and the ball's drift

    void ButtonClick();

    void GameStart() override;
    void playFrame() override;
    void overlapEnter(const Overlap& overlap) override;
    void overlapExit(const Overlap& overlap) override;
    void contactEnter(const Contact& contact) override;
    FIELDS_OF(SimultaneousVisionUI, Court, Net, BasketballStands, BasketballHoop, Fireworks, Slider, Sign,
              Sign_1, Sign_2, Net_1, Net_2, ClipScore, throwSound, bounceSound, MovePos, ButtonClick)

private:
    void setUpThrow(Color hoopColor);
    void setCheering(bool on);
    void turnTowardsStand();

    Ref<Body> _rigidbody;
    float _wide = 0, _high = 0;
    bool isTrue = true;  // the next wall that the ball leaves sends it to the other side
    bool cheering = false;
};

}  // namespace vision::tap_basketball
