/*
 * Plays particle effects and hands out a handle that steers a play until it is over. PlayParticle
 * finds a pool by the hash of a name, or takes a given emitter, and ActivateParticle starts it and
 * keeps a handle in activeParticles. Every few frames frame() asks those handles whether they are
 * over, and OnCaseDisabled then switches the object off, which frees a pooled copy. Copies of a
 * handle share one Play, whose emitter goes null at the end, so old handles do nothing.
 */
#include "games/tile_templates/tile_kit/particle_effects.h"

#include "engine/base/hash.h"

namespace tile_templates {
namespace {
void eachEmitter(Particles& top, void (Particles::*operation)()) {
    for (auto& one : top.object().getAllBelow<Particles>()) (*one.*operation)();
}
}  // namespace

// Const, as it changes the shared Play and not the handle; the copy returned for chaining steers
// the same play.
ParticleCase ParticleCase::SetPosition(Vec3 position) const {
    if (*this) play->emitter->object().setPosition(position);
    return *this;
}

ParticleCase ParticleCase::SetRotation(Quat localTurn) const {
    if (*this) play->emitter->object().setLocalTurn(localTurn);
    return *this;
}

// The parent is set first, since the local position is measured from it.
ParticleCase ParticleCase::SetTarget(Object& followTarget, Vec3 localPosition) const {
    if (!*this) return *this;
    play->emitter->object().setParent(followTarget, false);
    play->emitter->object().setLocalPosition(localPosition);
    return *this;
}

// Counts from this call and not from the end of a delay: with a delay of 2 and 3 seconds here,
// emission is stopped about 1 second after it began.
ParticleCase ParticleCase::SetDuration(float seconds) const {
    if (*this) play->disableTime = gameTime() + seconds;
    return *this;
}

// Leaves the emitter in place, so that a later check() ends the play when nothing is alive any
// more. The flag also lets check() past a delay that is still running, and keeps Disabled silent.
void ParticleCase::ForceDisable(bool clear) const {
    if (!*this) return;
    play->IsForceStopped = true;
    if (play->ResetParent) play->emitter->object().setParent({});
    eachEmitter(*play->emitter, clear ? &Particles::clear : &Particles::stop);
}

ParticleCase ParticleCase::whenDisabled(Component& owner, std::function<void()> call) const {
    if (*this) play->Disabled.add(owner, std::move(call));
    return *this;
}

bool ParticleCase::check() const {
    if (!*this) return true;
    // A waiting play has nothing alive yet and would otherwise pass for finished.
    if (play->delayed && !play->IsForceStopped) return false;
    if (play->disableTime && gameTime() > *play->disableTime) ForceDisable();
    // One that was hidden with what it follows would never die.
    if (play->emitter->object().shown() && play->emitter->alive()) return false;
    OnCaseDisabled();
    return true;
}

void ParticleCase::OnCaseDisabled() const {
    // Its pool may give the copy to another play now, which this handle must not steer.
    Object& object = std::exchange(play->emitter, nullptr)->object();
    object.setOn(false);
    if (play->ResetParent) {
        // The size of what it followed must not pass on to the next play.
        object.setParent({});
        object.setLocalScale(play->ownScale);
    }
    if (auto special = object.get<ParticleBehaviour>()) special->OnParticleDisabled();
    // Comes last, when the handle is empty and the object is off, so a listener may play the same
    // effect again or destroy the object.
    if (!play->IsForceStopped) play->Disabled();
}

void ParticlesController::created() {
    // RegisterParticle is static and goes through instance, so this must be set before the loop.
    instance = this;
    for (const Particle& particle : particles) RegisterParticle(particle);
}

int ParticlesController::RegisterParticle(const Particle& particle) {
    const std::string& name = particle.particleName;
    const int key = nameHash(name);
    if (name.empty()) {
        logError("[Particle Controller]: Particle can't be initialized with empty name!");
    } else if (!particle.source) {
        logError("[Particle Controller]: Particle can't be initialized without linked template!");
    } else if (!particle.source->get<Particles>()) {
        logError("[Particles]: Particle ({0}) has a template without a particle emitter", name);
    } else if (instance->registerParticles.contains(key)) {
        logError("[Particle Controller]: Particle with name {0} already register!", name);
    } else {
        // The prefix makes Poof the pool Particle_Poof, apart from a pool that is named Poof
        // itself.
        instance->registerParticles[key] =
            PoolManager::AddPool({.name = "Particle_" + name, .source = particle.source});
        return key;
    }
    return -1;
}

ParticleCase ParticlesController::PlayParticle(std::string_view particleName, float delay) {
    const int key = nameHash(particleName);
    if (instance && instance->registerParticles.contains(key)) return PlayParticle(key, delay);
    logError("[Particles System]: Particle with type {0} is missing!", particleName);
    return {};
}

ParticleCase ParticlesController::PlayParticle(int particleHash, float delay) {
    if (!instance || !instance->registerParticles.contains(particleHash)) {
        logError("[Particles System]: Particle with hash {0} is missing!", particleHash);
        return {};
    }
    ObjectPool& pool = instance->registerParticles[particleHash];
    return instance->ActivateParticle(pool.GetPooledComponent<Particles>(), delay, true);
}

ParticleCase ParticlesController::PlayParticle(Ref<Particles> emitter, float delay) {
    return instance ? instance->ActivateParticle(emitter, delay, false) : ParticleCase();
}

ParticleCase ParticlesController::ActivateParticle(Ref<Particles> emitter, float delay, bool resetParent) {
    ParticleCase made;
    if (!emitter) return made;
    made.play = std::make_shared<ParticleCase::Play>();
    made.play->emitter = emitter;
    made.play->ResetParent = resetParent;
    made.play->ownScale = emitter->object().localScale();
    made.play->delayed = delay > 0 && !ignoresDelays;
    emitter->object().setOn(true);
    eachEmitter(*emitter, made.play->delayed ? &Particles::stop : &Particles::play);
    if (made.play->delayed)
        after(delay, [made] {
            made.play->delayed = false;
            if (made && !made.play->IsForceStopped) eachEmitter(*made.play->emitter, &Particles::play);
        });
    if (auto special = emitter->get<ParticleBehaviour>()) special->OnParticleActivated();
    // This copy keeps the play going when the caller drops its handle.
    activeParticles.push_back(made);
    return made;
}

void ParticlesController::frame() {
    // With checkEvery at 7 the check runs on frames 7, 14 and so on, so an end may be noticed some
    // frames late; max() keeps a 0 from being divided by.
    if (++frames % std::max(checkEvery, 1) != 0) return;
    // Whoever hears of an end may play the next effect.
    for (const ParticleCase& one : std::exchange(activeParticles, {}))
        if (!one.check()) activeParticles.push_back(one);
}

}  // namespace tile_templates
