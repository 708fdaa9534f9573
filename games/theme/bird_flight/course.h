#pragma once
// The endless course: a few segments, each with its landscape and two pairs of pipes, that take turns in
// front.
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/physics/collider.h"

namespace theme::bird_flight {

// A pair of pipes. Its own collider is the gap.
class Bird_Pipe : public Component {
public:
    Ref<Object> pipe_up, pipe_down;
    Ref<BoxCollider> boxCollider;
    Ref<Particles> sparks;
    Sound passed;

    void dress(const Picture& pipe);
    void SetUpOrDown(int level);
    void RandomGeneratePosition();
    void MoveGeneratePosition();

    void created() override { RandomGeneratePosition(); }
    void overlapExit(const Overlap& overlap) override;
    FIELDS(pipe_up, pipe_down, boxCollider, sparks, passed)

private:
    void setHeight(float y);
};

// One pipe of a pair.
class Bird_PipeUpOrDown : public Component {
public:
    void contactEnter(const Contact& contact) override;
    FIELDS()
};

// A child of its segment, so far ahead that the segment is out of sight when the bird gets here.
class Bird_MoveTrigger : public Component {
public:
    Ref<Bird_Pipe> pipe1, pipe2;

    void overlapEnter(const Overlap& overlap) override;
    FIELDS(pipe1, pipe2)
};

// A piece of the background. Sky and ground go on in the colours of its edges, as far as any screen sees.
class Landscape : public Component {
public:
    Ref<Sprite> back, ground;

    void dress(const Picture& picture);
    static Color skyOf(const Picture& picture);
    FIELDS(back, ground)
};

}  // namespace theme::bird_flight
