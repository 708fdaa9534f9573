/*
 * Declares the balloon and the game that deals balloons out. A balloon knows only its picture, its
 * letter, whether it is right and where it is heading; a tap makes it call the manager through
 * Instance. The manager holds the settings, the letters to draw from and the timer that repeats
 * the sound.
 */
#pragma once
// The child hears a letter and taps the balloon that carries it.
#include "engine/ui/button.h"
#include "games/kit/quiz.h"

namespace literacy::letter_balloons {

struct Letter {
    std::string LetterName;
    Sound LetterAudio;
    RECORD(LetterName, LetterAudio)
};

class ICBallon : public Component {
public:
    Ref<Image> BallonSprite;
    Ref<Text> ItemLetter;
    Sound ClickClip;
    // Not a speed in units but the share of the remaining way covered per second. FloatSpeed is
    // how far that share swings at random to either side; if it were larger than MoveSpeed, a
    // balloon could step backwards.
    float MoveSpeed = 20, FloatSpeed = 10;

    bool IsCorrect = false;

    void InitItem(Picture ballonImg, const Letter& letter, bool correct);
    void MoveToPos(Vec2 targetPos);
    void FloatAway();
    void BallonOnClick();

    void frame() override;
    FIELDS(BallonSprite, ItemLetter, ClickClip, MoveSpeed, FloatSpeed, BallonOnClick)

private:
    // Empty while the balloon rests.
    std::optional<Vec2> target;
};

class ICManager : public QuizGame {
public:
    static inline Ref<ICManager> Instance;

    // Both counts can be drawn themselves; the smaller must be at least 1.
    int AddScore = 0, DeLife = 0, BallonCountMin = 1, BallonCountMax = 1;
    // Balloons come to rest between -HeightRange and HeightRange.
    float HeightRange = 0, NextRoundDelay = 4, SoundInterval = 3.5f;
    std::vector<Letter> Letters;
    std::vector<Picture> BallonSprites;
    // BallonItem is the template, and BallonParent may hold nothing but its copies.
    Ref<Object> BallonItem, BallonParent, TipGO;
    Ref<Object> ClickAni, BrustAni;  // templates
    Ref<SoundSource> AuSouce;
    Sound RoundClip, WrongClip;
    Ref<Object> found;  // shows the right letter until the next question
    Ref<Text> foundLetter;

    Sound CorrectClip;

    void PlayCorrectSound();
    void CorrectBallonClick(ICBallon& go);
    void WrongBallonClick(ICBallon& go);

    void created() override { Instance = *this; }
    void begin(int) override;
    void ended(bool) override { TipGO->setOn(false); }
    FIELDS_OF(QuizGame, AddScore, DeLife, BallonCountMin, BallonCountMax, HeightRange, NextRoundDelay,
              SoundInterval, Letters, BallonSprites, BallonItem, BallonParent, TipGO, ClickAni, BrustAni,
              AuSouce, RoundClip, WrongClip, found, foundLetter, PlayCorrectSound)

private:
    void StartRound();
    void showEffect(Object& effect, const ICBallon& at, float seconds);

    // Kept so that a right answer can cancel it.
    Timer speaking;
};

}  // namespace literacy::letter_balloons
