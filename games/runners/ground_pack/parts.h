/*
 * Binds the shared runner classes to ground pack by having each return the same Runner, so that
 * coins, shop and sounds work on one state. Characters add their way of moving and a price, and
 * sounds can also be played by name.
 */
#pragma once
// What ground pack shares with the other runners, under its own names.
#include "games/kit/runner_coin.h"
#include "games/kit/runner_game.h"
#include "games/kit/runner_shop.h"
#include "games/kit/runner_sounds.h"

namespace runners::ground_pack {

Runner& groundPack();

using ER_GameState = RunnerState;

// ROLL tips the cube over its edge, while JUMP plays a clip and takes its pace from that.
enum class ER_AnimationType { ROLL, JUMP };

// Its object's name is a number, which sets the price.
class ER_Character : public RunnerCharacter {
public:
    Runner& runner() const override { return groundPack(); }
    ER_AnimationType animationType = ER_AnimationType::ROLL;

    // The full object name goes in, with any (Clone) at its end, so renaming a character loses its
    // stored purchase.
    std::string key() const override { return "ER_Price" + object().name; }
    void created() override;
    FIELDS_OF(RunnerCharacter, animationType)
};

class ER_CharacterManager : public RunnerCharacters {
public:
    Runner& runner() const override { return groundPack(); }
    FIELDS_OF(RunnerCharacters)
};

class ER_CharacterScroller : public RunnerCarousel {
public:
    Runner& runner() const override { return groundPack(); }
    void selected(RunnerCharacter& character) override;
    FIELDS_OF(RunnerCarousel)
};

class ER_SoundManager : public RunnerSounds {
public:
    Runner& runner() const override { return groundPack(); }
    std::vector<Sound> SoundList;

    using RunnerSounds::PlaySound;
    void PlaySound(const std::string& name);
    FIELDS_OF(RunnerSounds, SoundList)
};
void playSound(const std::string& name);

}  // namespace runners::ground_pack
