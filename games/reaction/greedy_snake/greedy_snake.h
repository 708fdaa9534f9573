#pragma once
// Greedy snake: it steps from cell to cell, grows with each fruit, and must meet neither the edge nor itself.
#include "engine/draw/particles.h"
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "games/kit/cell_board.h"
#include "games/kit/hint_hand.h"
#include "games/kit/kit_game.h"

namespace reaction::greedy_snake {

enum Way { up = 1, down, left, right };

class GreedyBattle : public KitGame {
public:
    Ref<Object> SheParent;  // the board
    Ref<Object> SheNewRes;  // a new snake: its children are the segments, the head first
    Ref<Object> SheResGm;   // one more segment
    Ref<Image> ImgGuoZi;    // the fruit
    std::vector<Picture> SkinList;
    std::vector<Sound> SoundList;  // a step, then those of eating
    Ref<Particles> crumbs;
    Ref<Object> sign;  // shows beside the head where to turn
    Ref<HintHand> hand;
    std::vector<Ref<Object>> buttons;  // for up, down, left and right
    Sound bump;
    int lessons = 3;  // so many fruits, for which it waits wherever it must turn

    const std::vector<Cell>& body() const { return cells; }  // the head first
    Cell fruit() const { return fruitCell; }
    std::optional<Way> turnWanted() const;  // to come nearer to the fruit

    void OnClick_BtnFangXiang(int way);

    void created() override;
    void begin(int level) override;
    void ended(bool won) override;
    void frame() override;
    FIELDS_OF(KitGame, SheParent, SheNewRes, SheResGm, ImgGuoZi, SkinList, SoundList, crumbs, sign, hand,
              buttons, bump, lessons, OnClick_BtnFangXiang)

private:
    Routine She_Move();
    void Move_1();
    void eat();
    void She_ADD();
    bool GuoZi_RandomPosition();  // false: the snake leaves no room
    bool isBlocked(Cell cell) const;
    void GameOver(Cell hit);
    bool awaitsTurn() const;
    void showTheWay();

    Color SheColor, ShuiColor;
    Ref<Object> snake;
    std::vector<Cell> cells;
    std::vector<Ref<Object>> segments;
    Cell fruitCell;
    Way way = left;
    int pointsEach = 1, points = 0, eaten = 0;
    float stepTime = 1;
    float sinceStep = 0, sinceTurn = 0, idle = 0;  // seconds
    std::optional<Way> shown;                      // by the hand
};

}  // namespace reaction::greedy_snake
