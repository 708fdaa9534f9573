/*
 * Declares the three parts of the game and what they share. Letters and tongue each hold a
 * reference to the manager and ask it whether play is on; the tongue also reports its catch there.
 * The manager knows nothing of the tongue and makes letters by copying a template.
 */
#pragma once
// The child taps where a frog's tongue is to fly. It brings back the first letter in its way, and only the
// one that was named at the start is good to eat.
#include "engine/draw/animator.h"
#include "engine/draw/line.h"
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/draw/world_text.h"
#include "engine/ui/dropdown.h"
#include "games/kit/quiz.h"

namespace literacy::frog_letters {

// The letter and the tongue refer to the manager, which in turn returns letters from place(), so
// one of them has to be announced first.
class RibbittaGameManager;

class RibbittaLetterMove : public Component {
public:
    Ref<RibbittaGameManager> GameManager;
    Ref<Sprite> bubble;
    Ref<WorldText> sign;
    float speed = 0.35f;

    // Drawn at random in created; on reaching it the letter is destroyed.
    Vec2 targetPos{0};
    bool isGrabbed = false;

    // Needs a sign that is not empty; place() gives it one character.
    char letter() const { return sign->text[0]; }
    void Grabbed() { isGrabbed = true; }

    void created() override;
    void frame() override;
    FIELDS(GameManager, bubble, sign, speed)
};

// The tongue.
class RibbittaLine : public Component {
public:
    Ref<RibbittaGameManager> GameManager;
    Ref<Line> line;  // from the mouth to the tip
    Ref<Object> startPoint, PlayerImage;
    float speed = 5, maxDistance = 10;

    // At most one is true. With both false the tongue rests in the mouth and a tap can start a
    // shot.
    bool shooting = false, returning = false;

    void started() override;
    void frame() override;
    FIELDS(GameManager, line, startPoint, PlayerImage, speed, maxDistance)

private:
    void ShootTongue();
    void ReturnTongue();
    Vec2 mouth() const { return flat(startPoint->position()); }
    void moveTip(Vec2 goal, float speed);

    Vec2 tip{0}, target{0};
    // Set from the catch until the tip is back in the mouth.
    Ref<RibbittaLetterMove> grabbedLetter;
};

class RibbittaGameManager : public QuizGame {
public:
    Ref<Object> Letter;  // the template
    Ref<Image> ground;
    Picture Ground1, Ground2;
    Ref<Text> CorrectLetter;
    // The leading colons are needed because the member has the same name as its type.
    Ref<::ProgressBar> ProgressBar;
    std::string BigLetters, SmallLetters;
    Ref<Dropdown> DropdownSelect;
    Ref<Animator> PlayerAnim;
    Ref<SoundSource> AudioSource;
    Sound ClickSound, WrongSound, TipSound, rightSound;
    std::vector<Color> bubbleColors;
    Ref<Particles> sparks;

    // False until SpawnLetter has run once, so taps in the first second after the start shoot
    // nothing.
    bool IsGaming() const { return hasSpawned && running(); }
    char wanted() const { return letters[_currentIndex]; }
    RibbittaLetterMove& place(char letter, Vec2 at);
    void AudioPlay(char letter);
    void CheckCorrectLetter(char letter);

    void created() override;
    void begin(int) override;
    void frame() override;
    FIELDS_OF(QuizGame, Letter, ground, Ground1, Ground2, CorrectLetter, ProgressBar, BigLetters,
              SmallLetters, DropdownSelect, PlayerAnim, AudioSource, ClickSound, WrongSound, TipSound,
              rightSound, bubbleColors, sparks)

private:
    void SpawnLetter();
    Routine PlayAudioSequence();

    std::string letters;  // of the chosen case
    // placed counts all letters made, also those gone again, and so gives each new one its colour
    // and drawing order.
    int _currentIndex = 0, caught = 0, placed = 0;
    float nextLetterIn = 0;
    bool hasSpawned = false;
};

}  // namespace literacy::frog_letters
