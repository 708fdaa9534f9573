#pragma once
#include "engine/base/json.h"
#include "engine/draw/drawn.h"
#include "engine/draw/mesh.h"

// A number drawn by chance: "speed: 3" or "speed: [2, 4]" in scene files.
struct Range {
    float min = 0, max = 0;
    Range() = default;
    Range(float both) : min(both), max(both) {}
    Range(float min, float max) : min(min), max(max) {}
    float pick() const;
};

enum class ParticleShape : unsigned char { point, cone, circle, ball, box, mesh };

// Many small pictures that fly, change and vanish: sparks, smoke, coins.
class Particles : public Drawn {
public:
    // ---- How they are born
    bool playing = true;  // from the start
    float duration = 1;   // of one round
    bool loop = false;
    float delay = 0;
    float rate = 0;  // a second
    struct Burst {
        float at = 0;
        int count = 10;
        RECORD(at, count)
    };
    std::vector<Burst> bursts;
    int most = 1000;
    ParticleShape shape = ParticleShape::cone;  // a cone opens along the object's y, as a fountain does
    float angle = 25, radius = 0;
    Vec3 box{1, 1, 0};
    Mesh mesh;

    // ---- What they are like
    std::vector<Picture> pictures;  // one of them each
    float rounds = 0;               // above 0 each shows all pictures in turn, so many times in its life
    Range life = 1, speed = 3, size = 0.3f, turn = 0, spin = 0;  // spin: degrees a second
    Color color = Color::white;                                  // at the start
    std::optional<Color> orColor;                                // up to this one, by chance
    Gradient colors;                                             // over their life; multiplies
    KeyCurve sizes;                                              // over their life; multiplies
    float gravity = 0;                                           // units a second squared, down
    float slowing = 0;                                           // part of their speed lost each second
    bool inWorld = true;                                         // they stay behind when their object moves

    struct Particle {
        Vec3 place, speed;
        float age, life, size, turn, spin;
        Color color;
        int picture;
    };
    std::vector<Particle> live;  // may be read and changed; in the world when inWorld is on

    void play();   // from the start; what flies goes on
    void stop();   // no new ones
    void clear();  // stops, and all are gone at once
    void pause() { paused = true; }
    void resume() { paused = false; }
    void emit(int count);
    bool alive(bool below = true) const;           // anything flies or will; with the ones below its object
    void setColor(Color color);                    // of those to come, here and below
    Picture pictureOf(const Particle& one) const;  // the one that it shows now

    void enabled() override;
    void lateFrame() override;
    void paint(Painter& painter) override;
    Color tint() const override { return color; }
    Bounds localBounds() const override;
    Bounds bounds() const override;

    FIELDS_OF(Drawn, playing, duration, loop, delay, rate, bursts, most, shape, angle, radius, box, mesh,
              pictures, rounds, life, speed, size, turn, spin, color, orColor, colors, sizes, gravity,
              slowing, inWorld, play, stop, clear, pause, resume, emit)

private:
    void born();

    bool running = false, paused = false;
    float time = 0, owed = 0;
};
FIELDS_IN_SOURCE(Particles)

template <>
struct FieldType<Range> {
    static void read(Range& field, const Node& node, ContentReader& reader);
    static void copy(Range& to, const Range& from, const CopyMap&) { to = from; }
};
