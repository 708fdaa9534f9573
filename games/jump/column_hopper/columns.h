#pragma once
#include "engine/base/random.h"
#include "engine/draw/animator.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/world/signal.h"

namespace jump::column_hopper {

// An organ pipe to land on. It sounds its own note: the higher it stands, the higher.
class VAColumn : public Component {
public:
    static constexpr float height = 3;  // of its top, above its place

    bool movingColumn = false;
    float moveSpeed = 1;  // radians a second
    Sound note;

    Ref<Sprite> sp;         // its picture, for one eye
    bool giveBonus = true;  // the next landing scores
    float startingHeight = 0;
    Vec2 moveRange{0};

    float top() const { return object().position().y + height; }
    float topAt(float time) const;  // of the scene
    void SetMoveRange(Vec2 range) { moveRange = range; }
    void NoBonus() { giveBonus = false; }

    void created() override;
    void frame() override;
    void contactEnter(const Contact& contact) override { land(contact); }
    void contactStay(const Contact& contact) override { land(contact); }
    FIELDS(movingColumn, moveSpeed, note)

private:
    void land(const Contact& contact);
};

// Lies on a column until the hopper touches it.
class VAItem : public Component {
public:
    enum class Prize { token, tenPoints, twentyPoints, none };

    std::string hitTargetTag = "Player";
    Prize PrefsType = Prize::token;
    Signal<> onHit;  // for a power-up
    Sound soundHit;

    void overlapEnter(const Overlap& overlap) override;
    FIELDS(hitTargetTag, PrefsType, onHit, soundHit)
};

// Things with the same clip don't move in step.
class VARandomizeAnimation : public Component {
public:
    Vec2 randomSpeed{0.5f, 1};
    bool randomOffset = true;

    void started() override {
        Ref<ClipPlayer> clips = object().get<ClipPlayer>();
        clips->speed = randomFloat(randomSpeed.x, randomSpeed.y);
        if (randomOffset) clips->setTime(randomFloat(0, clips->length()));
    }
    FIELDS(randomSpeed, randomOffset)
};

}  // namespace jump::column_hopper
