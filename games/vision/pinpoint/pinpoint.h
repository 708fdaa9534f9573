#pragma once
// Six pictures are each shown twice, side by side. The child taps the pair that lies closest together.
#include "engine/draw/animator.h"
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "games/kit/kit_game.h"

namespace vision::pinpoint {

struct Skin {
    std::vector<std::string> Sprites;  // by name: a game shows only few of them
    RECORD(Sprites)
};

// One pair of a round.
struct Item {
    float X = 0;  // of each copy from their middle
    int Diffent = 0;
    bool IsClick = false;  // the closest one
    Picture Sprite;
};

class PinpointManager : public KitGame {
public:
    Data<std::vector<Skin>> SceletSkins, QuanSkins;  // for the pairs, and for the ring between them
    std::vector<Ref<Object>> Zhuans;                 // each holds the two copies of a pair
    std::vector<Ref<Image>> QuantityImagae;          // the ring
    std::vector<Sound> rightSounds;
    Sound wrongSound;
    int Timer = 300;

    void StartRandZhuan();
    void SetScore(bool isRight);

    void begin(int level) override;
    void frame() override;
    void ended(bool won) override;
    FIELDS_OF(KitGame, SceletSkins, QuanSkins, Zhuans, QuantityImagae, rightSounds, wrongSound, Timer)

private:
    void showRing();

    std::vector<std::string> _sceletSprites;
    int _score = 0, _diff = 0, _quantityIndex = 0;
    float _timer = 0, _quantityTimer = 0;
};

// One copy of a pair.
class PinpointMoving : public Component {
public:
    float Speed = 0;         // units a second
    bool OnTheMove = false;  // it starts on the right; while it glides: it heads there
    Ref<ClipPlayer> Animator;
    Ref<::Image> Image;
    Ref<PinpointManager> Manager;

    void SetItem(const Item& item);
    void ButtOnIsOnClick();

    void physicsStep() override;
    FIELDS(Speed, OnTheMove, Animator, Image, Manager, ButtOnIsOnClick)

private:
    float side() const { return OnTheMove ? _item.X : -_item.X; }

    Item _item;
    bool isOnTheMove = false;
};

}  // namespace vision::pinpoint
