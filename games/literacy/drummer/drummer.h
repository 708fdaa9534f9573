#pragma once
// The child strikes a big drum while a card glides over it, and hears the card's word.
#include "games/kit/quiz.h"
#include "games/kit/quiz_draws.h"
#include "games/kit/words.h"

namespace literacy::drummer {

// All words that are short enough to stand large on a card.
std::vector<Word> TextDatas();

class DrummerCharacter : public Component {
public:
    Ref<Text> CharacterText;
    Ref<Object> Target;
    std::vector<Picture> NoteSprites;
    Ref<Object> _drum, _effect;
    Ref<Image> _note;
    float _duration = 6;

    Sound Clip;

    void InitData(const Word& word);
    void PlayAnim();

    void frame() override;
    FIELDS(CharacterText, Target, NoteSprites, _drum, _effect, _note, _duration)

private:
    float _timer = 0;
    Vec3 _startPos{0};
    bool _isHit = false;
};

class DrummerGameManager : public QuizGame {
public:
    static inline Ref<DrummerGameManager> Instance;

    Ref<Object> Drum, Character, CharacterParent;
    Ref<Image> PlayerImage;
    Picture PlayerSpriteNormal, PlayerSpriteHit;
    Ref<SoundSource> AudioSource;
    Sound HitClip, MissClip;
    Ref<Object> drumLook;

    std::vector<Ref<DrummerCharacter>> _characters;  // on their way, the oldest first

    void SpawnCharacters();
    void HitDrum();
    void RemoveCharacter(DrummerCharacter& character, bool isHit);
    Ref<DrummerCharacter> cardOverDrum() const;

    void created() override { Instance = *this; }
    void begin(int) override;
    void frame() override;
    FIELDS_OF(QuizGame, Drum, Character, CharacterParent, PlayerImage, PlayerSpriteNormal, PlayerSpriteHit,
              AudioSource, HitClip, MissClip, drumLook, HitDrum)

private:
    ShuffledPass<Word> _shuffleTextDatas;
    float nextCardIn = 0;
    Timer hitLook;
};

}  // namespace literacy::drummer
