#pragma once
// One eye sees a picture, the other a frame. The child drags the frame onto the picture.
#include "engine/draw/animator.h"
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "games/kit/kit_game.h"

namespace vision::drag_to_target {

class FaunevillePlayer;
class FaunevilleMove;

class FaunevilleGameManager : public KitGame {
public:
    int Timer = 300;  // seconds left
    std::vector<Sound> audioClips;
    std::vector<std::string> SkinList, Bglist;  // by name: each is loaded when its turn comes
    Ref<FaunevillePlayer> faunevillePlayer;
    Ref<FaunevilleMove> faunevilleMove;
    Ref<Image> BGImage;
    std::vector<Ref<Object>> covers;  // what lies over the view; nothing is put beneath them
    Ref<Particles> sparkle;

    bool IsMouseInput = false;  // the frame is in the hand
    bool IsCollision = false;   // it was put down since the last point

    void RangeSprite();
    void PlaySound();  // counts the point too
    Vec3 RangePosition2() const;

    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, Timer, audioClips, SkinList, Bglist, faunevillePlayer, faunevilleMove, BGImage, covers,
              sparkle)

private:
    void placeBoth();
    void wander();
    Vec2 randomPlace(const Sprite& sprite) const;
    bool isCovered(Vec2 place, const Sprite& sprite) const;
    float apart(Vec2 target, Vec2 piece) const;

    int level = 0, _score = 0;
    float _timer = 0;  // of the present second
};

// The picture.
class FaunevillePlayer : public Component {
public:
    Ref<FaunevilleGameManager> Instance;
    Ref<Sprite> sprite;
    Ref<ClipPlayer> animator;  // for the hardest level

    void overlapStay(const Overlap& overlap) override;
    FIELDS(Instance, sprite, animator)
};

// The frame; beside a Draggable.
class FaunevilleMove : public Component {
public:
    Ref<FaunevilleGameManager> Instance;
    Ref<Sprite> sprite;

    void created() override;
    FIELDS(Instance, sprite)
};

}  // namespace vision::drag_to_target
