#pragma once
// Penguin adventure: a penguin runs through the heat by itself, jumps, slides and throws snowballs, and looks
// for a castle of ice-cream.
#include "engine/media/sound.h"
#include "games/reaction/penguin_adventure/progress.h"

namespace reaction::penguin_adventure {

class PA_PlayerController;

enum class GameState { Menu, Playing };

class PA_SoundManager : public Component {
public:
    static inline Ref<PA_SoundManager> instance;
    std::vector<Sound> sounds;

    static void PlaySfx(const Sound& clip, float volume = 1);
    static void PlaySfx(const std::string& nameSound);

    void created() override { instance = *this; }
    void started() override;
    FIELDS(sounds)

private:
    Ref<SoundSource> soundFx;
};

class PA_GameManager : public Component {
public:
    static inline Ref<PA_GameManager> instance;

    bool isFinishWorld = false;  // the last level of its world
    int bullets = 10, score = 0, stars = 0, heart = 5;
    int star1 = 100, star2 = 500, star3 = 1000;  // the score for so many stars
    Sound soundSuccess, soundFail;

    GameState state = GameState::Menu;
    Ref<PA_PlayerController> player;

    bool playing() const { return state == GameState::Playing; }
    bool waiting() const { return waits; }  // for the first touch
    void addHearts(int number) { heart = std::clamp(heart + number, 0, mostHearts); }
    void earn(int points) { score += playing() ? points : 0; }

    void Play();
    void GameOver();
    void GameSuccess();

    void created() override;
    void frame() override;
    FIELDS(isFinishWorld, bullets, score, stars, heart, star1, star2, star3, soundSuccess, soundFail)

private:
    static constexpr int mostHearts = 7;
    bool waits = true;
};

// Where a lost level goes on from now on.
class PA_CheckPoint : public Component {
public:
    Sound checkpointSound;
    Ref<Object> flag;  // rises

    void started() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(checkpointSound, flag)
};

class PA_Castle : public Component {
public:
    Ref<Object> Light;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(Light)
};

// Water, and whatever else swallows what falls into it.
class PA_DestroyFalling : public Component {
public:
    Sound soundWater;
    Ref<Object> splash;  // template
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(soundWater, splash)
};

bool isPlayer(const Overlap& overlap);

}  // namespace reaction::penguin_adventure
