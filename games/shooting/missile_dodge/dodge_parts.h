#pragma once
// What missile dodge shares with the endless runners, under its own names, and what its coins improve.
#include "games/kit/runner_game.h"
#include "games/kit/runner_shop.h"
#include "games/kit/runner_sounds.h"

namespace shooting::missile_dodge {

Runner& skyduel();

using E_M_GameState = RunnerState;

// What the plane can do better from level to level, as stored.
struct Upgrade {
    static constexpr int highest = 30;

    std::string key;
    float original = 0, most = 0;  // before the first level, and at the highest

    int level() const;
    float value() const { return original + float(level()) * (most - original) / highest; }
    void raise() const;
};
extern const Upgrade shieldTime;    // seconds
extern const Upgrade turningSpeed;  // degrees a second, at full steering

// On the template of a plane, with its Sprite and its outline.
class E_M_CharacterInfo : public RunnerCharacter {
public:
    Runner& runner() const override { return skyduel(); }
    std::string key() const override { return "EM_" + RunnerCharacter::key(); }
    FIELDS_OF(RunnerCharacter)
};

class E_M_CharacterManager : public RunnerCharacters {
public:
    Runner& runner() const override { return skyduel(); }
    FIELDS_OF(RunnerCharacters)
};

class E_M_CharacterScroller : public RunnerCarousel {
public:
    Runner& runner() const override { return skyduel(); }
    void selected(RunnerCharacter&) override;
    FIELDS_OF(RunnerCarousel)
};

class E_M_UIManager : public RunnerScreens {
public:
    Runner& runner() const override { return skyduel(); }
    FIELDS_OF(RunnerScreens)
};

namespace Wendrisk {

class E_M_SoundManager : public RunnerSounds {
public:
    Runner& runner() const override { return skyduel(); }
    static inline Ref<E_M_SoundManager> Instance;

    RunnerSound protector;
    RunnerSound whistle;  // of a missile that sets out

    void created() override;
    FIELDS_OF(RunnerSounds, protector, whistle)
};

}  // namespace Wendrisk

}  // namespace shooting::missile_dodge
