#pragma once
// Three words above, their opposites below. The child draws a line from each card to its partner.
#include "engine/ui/lines.h"
#include "games/kit/quiz.h"
#include "games/kit/quiz_draws.h"
#include "games/kit/words.h"

namespace literacy::text_cards {

struct TextDataArray {
    Word Data, DataReversed;
};
// The pairs of a word list in which each word is followed by its counterpart.
std::vector<TextDataArray> TextDatas(const std::string& list);

class TRSCard : public Component {
public:
    Ref<::Text> Text;
    Ref<VerdictMark> mark;
    Ref<Polyline> _lineRenderer;  // behind all cards, so that it never crosses a word
    Color _lineMatRight, _lineMatWrong;

    int Id = 0;  // its partner has the same
    bool _isConnected = false;

    void InitData(const Word& data, int id);
    void ResetData();

    void pointerEnter(const Pointer&) override;
    void pointerDown(const Pointer& pointer) override;
    void drag(const Pointer& pointer) override;
    void pointerUp(const Pointer& pointer) override;
    FIELDS(Text, mark, _lineRenderer, _lineMatRight, _lineMatWrong)

private:
    void UpdateLine(Vec2 screenPoint);
    Ref<TRSCard> freeCardAt(Vec2 screenPoint) const;
    void Right();
    void Wrong();
    void clearMarkAndLine();

    Sound AudioClip;
    Timer wrongShown;
    bool _isClicked = false;
};

class TRSGameManager : public QuizGame {
public:
    static inline Ref<TRSGameManager> Instance;

    std::vector<Ref<TRSCard>> CardTexts;  // the upper three, then the lower three
    std::string TextDataEasy;             // a word list
    float _totalTime = 30;                // for each set
    Ref<SoundSource> AudioSource;
    Sound RightClip, WrongClip;

    void CheckIsSpawn();
    void CheckIsOver();

    void created() override;
    void destroyed() override;
    void begin(int) override;
    FIELDS_OF(QuizGame, CardTexts, TextDataEasy, _totalTime, AudioSource, RightClip, WrongClip)

private:
    void SpawnText();

    ShuffledPass<TextDataArray> _textDatas;
    std::vector<int> _textIndex{3, 4, 5};  // where the partners of the upper cards lie
    int _curRightCount = 0;
};

}  // namespace literacy::text_cards
