#include "engine/draw/particles.h"

#include "engine/base/random.h"

FIELDS_HERE(Particles)

float Range::pick() const { return min == max ? min : randomFloat(min, max); }

void FieldType<Range>::read(Range& field, const Node& node, ContentReader& reader) {
    if (node.isList()) reader.readNumbers(node, &field.min, 2, 2);
    else field = float(reader.readNumber(node));
}

void Particles::enabled() {
    live.clear();
    running = false;
    if (playing) play();
}

void Particles::play() {
    running = true;
    paused = false;
    time = -delay;
    owed = 0;
}

void Particles::stop() { running = false; }

void Particles::clear() {
    stop();
    live.clear();
}

void Particles::emit(int count) {
    for (int i = 0; i < count && int(live.size()) < most; i++) born();
}

bool Particles::alive(bool below) const {
    if (running || !live.empty()) return true;
    if (below)
        for (const Ref<Particles>& one : object().getAllBelow<Particles>())
            if (one->running || !one->live.empty()) return true;
    return false;
}

void Particles::setColor(Color color) {
    for (const Ref<Particles>& one : object().getAllBelow<Particles>(true)) one->color = color;
}

void Particles::born() {
    Particle one{};
    float around = randomFloat(0, 360), out = std::sqrt(randomFloat(0, 1));
    Vec3 ring(std::cos(radians(around)), 0, std::sin(radians(around)));
    Vec3 way(0, 1, 0);
    if (shape == ParticleShape::cone) {
        float lean = radians(angle * out);
        one.place = ring * (radius * out);
        way = Vec3(0, std::cos(lean), 0) + ring * std::sin(lean);
    } else if (shape == ParticleShape::circle) {  // in the plane of the screen
        way = {ring.x, ring.z, 0};
        one.place = way * (radius * out);
    } else if (shape == ParticleShape::ball) {
        float high = randomFloat(-1, 1);
        way = ring * std::sqrt(1 - high * high) + Vec3(0, high, 0);
        one.place = way * radius;
    } else if (shape == ParticleShape::box) {
        one.place = box * Vec3(randomFloat(-0.5f, 0.5f), randomFloat(-0.5f, 0.5f), randomFloat(-0.5f, 0.5f));
    } else if (shape == ParticleShape::mesh && !mesh.shape().triangles.empty()) {
        const MeshShape& solid = mesh.shape();
        size_t first = size_t(randomInt(0, int(solid.triangles.size() / 3))) * 3;
        float a = randomFloat(0, 1), b = randomFloat(0, 1);
        if (a + b > 1) a = 1 - a, b = 1 - b;
        uint32_t corner = solid.triangles[first], second = solid.triangles[first + 1],
                 third = solid.triangles[first + 2];
        one.place =
            solid.corners[corner] * (1 - a - b) + solid.corners[second] * a + solid.corners[third] * b;
        way = solid.normals[corner];
    }
    one.speed = way * speed.pick();
    if (inWorld) {
        one.place = object().toWorld(one.place);
        one.speed = object().turn() * one.speed;
    }
    one.life = std::max(life.pick(), 0.001f);
    one.size = size.pick();
    one.turn = turn.pick();
    one.spin = spin.pick();
    one.color = orColor ? mix(color, *orColor, randomFloat(0, 1)) : color;
    one.picture = pictures.size() > 1 ? randomInt(0, int(pictures.size())) : 0;
    live.push_back(one);
}

void Particles::lateFrame() {
    if (paused) return;
    float step = frameTime();
    for (Particle& one : live) {
        one.age += step;
        one.speed.y -= gravity * step;
        one.speed *= std::max(0.0f, 1 - slowing * step);
        one.place += one.speed * step;
        one.turn += one.spin * step;
    }
    std::erase_if(live, [](const Particle& one) { return one.age >= one.life; });
    if (!running) return;
    float before = time;
    time += step;
    if (time < 0) return;
    before = std::max(before, 0.0f);
    auto burst = [&](float from, float to, bool first) {
        for (const Burst& one : bursts)
            if ((one.at > from || (first && one.at == from)) && one.at <= to) emit(one.count);
    };
    owed += rate * (std::min(time, loop ? time : duration) - before);
    int due = int(owed + 1e-4f);
    owed -= float(due);
    emit(due);
    burst(before, std::min(time, duration), before == 0);
    if (time < duration) return;
    if (loop && duration > 0) {
        time = std::fmod(time, duration);
        burst(0, time, true);
    } else running = false;
}

Picture Particles::pictureOf(const Particle& one) const {
    if (pictures.empty()) return {};
    const float turn = rounds > 0 ? one.age / one.life * rounds * float(pictures.size()) : float(one.picture);
    return pictures[size_t(turn) % pictures.size()];
}

void Particles::paint(Painter& painter) {
    Mat4 own = inWorld ? Mat4(1) : object().matrix();
    float scale = glm::length(Vec3(object().matrix()[1]));
    for (const Particle& one : live) {
        float part = one.age / one.life;
        Color tint = colors.keys.empty() ? one.color : one.color * colors.at(part);
        float wide = one.size * scale * (sizes.keys.empty() ? 1 : sizes.at(part));
        if (tint.a <= 0 || wide <= 0) continue;
        painter.faceViewer(Vec3(own * Vec4(one.place, 1)), one.turn);
        const Picture picture = pictureOf(one);
        Vec2 size(wide);
        if (picture && picture.size().x > 0) size.y *= picture.size().y / picture.size().x;
        painter.picture(picture, Bounds2D::around({0, 0}, size), {tint});
    }
}

Bounds Particles::localBounds() const {
    Bounds box;
    for (const Particle& one : live) box.add({one.place - one.size / 2, one.place + one.size / 2});
    return box;
}

Bounds Particles::bounds() const { return inWorld ? localBounds() : Drawn::bounds(); }
