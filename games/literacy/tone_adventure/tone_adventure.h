#pragma once
// A picture stands on the stage. The child listens to four sounds and picks the one that belongs to it.
#include "engine/world/content.h"
#include "games/kit/quiz.h"

namespace literacy::tone_adventure {

// One of the four options, with a button to listen and one to choose.
class ToneAdventureItem : public Component {
public:
    Ref<SoundSource> Source;
    Ref<Object> waves;  // shown while it sounds
    Ref<VerdictMark> mark;

    Sound ToneClip;
    bool IsRight = false;

    void SetItem(const Sound& clip, bool right);
    void VoiceBtnOnClick();
    void ChooseBtnOnClick();

    void frame() override { waves->setOn(Source->playing()); }
    FIELDS(Source, waves, mark, VoiceBtnOnClick, ChooseBtnOnClick)
};

class ToneAdventureManager : public QuizGame {
public:
    struct Tone {
        std::string Name, ToneClips, ToneSprites;
        RECORD(Name, ToneClips, ToneSprites)
    };
    static inline Ref<ToneAdventureManager> Instance;

    int GameTime = 200;
    int ScorePerAdd = 5, ScorePerMinus = 3;
    Data<std::vector<Tone>> Tones;
    Ref<Image> ShowImage;
    Ref<Object> ChoiceGroup;
    std::vector<Sound> WinClips, WrongClips;  // none: the shared voices

    std::vector<Tone> SelectionClips;

    void RightAnswer();
    void WrongAnswer();
    void silenceOptions();
    ToneAdventureItem& option(int place) const { return *ChoiceGroup->child(place).get<ToneAdventureItem>(); }

    void created() override { Instance = *this; }
    void begin(int) override;
    void ended(bool) override;
    FIELDS_OF(QuizGame, GameTime, ScorePerAdd, ScorePerMinus, Tones, ShowImage, ChoiceGroup, WinClips,
              WrongClips)

private:
    void SetGame();
};

}  // namespace literacy::tone_adventure
