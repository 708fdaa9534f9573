#pragma once
// The monkey asks for so many fruits of one to three kinds. The child drags them from baskets onto a plate.
#include "games/kit/draggable.h"
#include "games/kit/quiz.h"

namespace math::fruit_count {

// One kind of fruit in the monkey's wish.
class FruitIcon : public Component {
public:
    Ref<Image> fruit;
    Ref<Text> label;
    Ref<VerdictMark> mark;

    int kind = 0, wanted = 0, dropped = 0;

    void ask(int kind, Picture picture, int count);
    FIELDS(fruit, label, mark)
};

// It never runs empty: what the finger carries is its grip, which shows a fruit meanwhile and then goes back.
class FruitBasket : public Component {
public:
    Ref<Object> heap;
    Ref<Draggable> grip;
    Ref<Image> held;

    int kind = 0;

    void fill(int kind, Picture picture, float size);
    void take() { held->object().setOn(true); }
    void letGo();
    FIELDS(heap, grip, held, take, letGo)
};

class LookPicTakeObj : public QuizGame {
public:
    std::vector<Ref<FruitIcon>> FruitIcons;
    std::vector<Ref<FruitBasket>> ObjRenderLst;
    std::vector<Picture> ObjSpriteLst;
    Ref<Object> plateObj, fruitTemplate;
    Ref<Image> MonKeyImg;
    std::vector<Picture> MonkeySprLst;  // waiting, pleased, sad
    Sound dropSound, missSound;

    int _typeSingleNum = 0;  // kinds in this round

    void ToRubbish();
    void FinishRoundGame();

    void created() override;
    void begin(int) override;
    FIELDS_OF(QuizGame, FruitIcons, ObjRenderLst, ObjSpriteLst, plateObj, fruitTemplate, MonKeyImg,
              MonkeySprLst, dropSound, missSound, ToRubbish, FinishRoundGame)

private:
    void ResetRound();
    void putOnPlate(const FruitBasket& basket);
};

}  // namespace math::fruit_count
