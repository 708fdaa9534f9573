#pragma once
// The shop of characters, a scene of its own: a CharacterManager with a CharacterContainer and SoundManager.
// The play scene has the latter two as well.
#include "engine/draw/particles.h"
#include "games/kit/runner_shop.h"
#include "games/kit/runner_sounds.h"
#include "games/road_runners/road_kit/road.h"

namespace road_runners {

// A game derives its own from it for more sounds.
class SoundManager : public RunnerSounds {
public:
    Runner& runner() const override { return road(); }
    FIELDS_OF(RunnerSounds)
};

// On each template. A price of 0 makes it everybody's.
class CharacterInforController : public RunnerCharacter {
public:
    Runner& runner() const override { return road(); }
    std::string key() const override { return road().own.boughtAs + characterName; }
    void created() override { isFree = price == 0; }
    FIELDS_OF(RunnerCharacter)
};

class CharacterContainer : public RunnerCharacters {
public:
    Runner& runner() const override { return road(); }
    FIELDS_OF(RunnerCharacters)
};

// The chosen character stands on its object: in play, and at home.
class ChosenCharacter : public Component {
public:
    void created() override;
    FIELDS()
};

class CharacterManager : public RunnerCarousel {
public:
    std::vector<Ref<Particles>> confettiEffects;  // when one is bought

    Runner& runner() const override { return road(); }
    void OnClickSelectButton();
    void OnClickCloseButton();

    void created() override;
    void frame() override;
    void laidOut(RunnerCharacter& character) override;
    void bought(RunnerCharacter& character) override;
    FIELDS_OF(RunnerCarousel, confettiEffects, OnClickSelectButton, OnClickCloseButton)
};

}  // namespace road_runners
