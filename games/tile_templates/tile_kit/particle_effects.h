#pragma once
// Particle effects by name. Each has a pool, and a copy goes back to it when its last particle has died.
//
//     ParticlesController: {particles: [{particleName: Poof, source: Poof}]}
//
//     ParticlesController::PlayParticle("Poof").SetPosition(place);
//     ParticlesController::PlayParticle(sparks).whenDisabled(*this, [this] { destroy(sparks->object()); });
#include "engine/draw/particles.h"
#include "engine/world/round.h"
#include "games/tile_templates/tile_kit/pools.h"

namespace tile_templates {

// Beside an effect's particles, for one that does more than they can.
class ParticleBehaviour : public Component {
public:
    virtual void OnParticleActivated() = 0;
    virtual void OnParticleDisabled() = 0;
    FIELDS()
};

// One play of an effect, as a handle. Whatever is asked of an empty or finished one does nothing.
class ParticleCase {
public:
    explicit operator bool() const { return bool(ParticleSystem()); }
    Ref<Particles> ParticleSystem() const { return play ? play->emitter : nullptr; }

    ParticleCase SetPosition(Vec3 position) const;
    ParticleCase SetRotation(Quat localTurn) const;
    ParticleCase SetTarget(Object& followTarget, Vec3 localPosition = Vec3(0)) const;  // in size too
    ParticleCase SetDuration(float seconds) const;  // then it stops emitting
    void ForceDisable(bool clear = false) const;    // stops it; with `clear` what flies is gone at once
    // When it has died out by itself: not after its duration or a forced stop.
    ParticleCase whenDisabled(Component& owner, std::function<void()> call) const;

private:
    friend class ParticlesController;
    struct Play {
        Ref<Particles> emitter;
        bool ResetParent = false, IsForceStopped = false, delayed = false;
        Vec3 ownScale{1};
        std::optional<double> disableTime;
        Signal<> Disabled;
    };
    bool check() const;  // whether it is over
    void OnCaseDisabled() const;

    std::shared_ptr<Play> play;
};

class ParticlesController : public Component {
public:
    static constexpr int startOrder = -100;

    struct Particle {
        std::string particleName;
        Ref<Object> source;  // a template with Particles on it
        RECORD(particleName, source)
    };
    std::vector<Particle> particles;
    int checkEvery = 7;  // frames
    bool ignoresDelays = false;

    static int RegisterParticle(const Particle& particle);  // its name's hash, or -1 when it is refused
    static ParticleCase PlayParticle(std::string_view particleName, float delay = 0);
    static ParticleCase PlayParticle(int particleHash, float delay = 0);
    static ParticleCase PlayParticle(Ref<Particles> emitter, float delay = 0);  // one that belongs to no pool

    void created() override;
    void frame() override;
    FIELDS(particles, checkEvery, ignoresDelays)

private:
    ParticleCase ActivateParticle(Ref<Particles> emitter, float delay, bool resetParent);

    static inline Ref<ParticlesController> instance;
    std::map<int, ObjectPool> registerParticles;
    std::vector<ParticleCase> activeParticles;
    int frames = 0;
};

}  // namespace tile_templates
