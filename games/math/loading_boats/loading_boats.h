#pragma once
// A boat brings crates that all bear one number. How many of them make the product? The child drags that
// number into the gap and presses OK.
#include "engine/ui/button.h"
#include "games/kit/draggable.h"
#include "games/kit/quiz.h"

namespace math::loading_boats {

class MaritimeBoat : public Component {
public:
    Ref<Object> Goods, GoodsList1, GoodsList2;
    Sound comeSound, leaveSound;

    void InstantiateGoods(int text, int num);
    Tween BoatCome();
    Tween BoatLeave();
    FIELDS(Goods, GoodsList1, GoodsList2, comeSound, leaveSound)

private:
    float outOfSight() const;
};

// A number card. It has a place of its own in the row, so the others never move.
class MaritimeDrag : public Component {
public:
    int Id = 0;
    Ref<Object> place;

    void created() override { place = object().parent(); }
    void ResetPos() { get<Draggable>()->settle(*place, true); }
    FIELDS(Id)
};

class MaritimeGameManager : public QuizGame {
public:
    float _totalTime = 120;
    Ref<MaritimeBoat> Boat;
    Ref<Object> numbers, TargetImage;
    Ref<Button> ButtonOK;
    Ref<Text> CurNumText, ResultText;
    Ref<VerdictMark> mark;
    Sound PlaceClip, lastWrongClip;

    int _answerNum = 0;
    std::vector<Ref<MaritimeDrag>> cards;

    void CheckAnswer();

    void begin(int) override;
    void frame() override;
    FIELDS_OF(QuizGame, _totalTime, Boat, numbers, TargetImage, ButtonOK, CurNumText, ResultText, mark,
              PlaceClip, lastWrongClip, CheckAnswer)

private:
    void SetCurrentLevel();
    void SetAnswer(Ref<MaritimeDrag> drag, bool active);
    void ScoreUpdate(bool isRight);
    void ResetData();

    Ref<MaritimeDrag> _curDrag;
};

}  // namespace math::loading_boats
