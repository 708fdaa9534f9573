#pragma once
// Greedy snake: it steps from cell to cell, grows with each fruit, and must meet neither the edge nor itself.
#include "engine/draw/particles.h"
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "games/kit/cell_board.h"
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
    Sound bump;

    const std::vector<Cell>& body() const { return cells; }  // the head first
    Cell fruit() const { return fruitCell; }

    void OnClick_BtnFangXiang(int way);

    void created() override;
    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, SheParent, SheNewRes, SheResGm, ImgGuoZi, SkinList, SoundList, crumbs, bump,
              OnClick_BtnFangXiang)

private:
    Routine She_Move();
    void Move_1();
    void eat();
    void She_ADD();
    bool GuoZi_RandomPosition();  // false: the snake leaves no room
    bool isBlocked(Cell cell) const;
    void GameOver(Cell hit);

    Color SheColor, ShuiColor;
    Ref<Object> snake;
    std::vector<Cell> cells;
    std::vector<Ref<Object>> segments;
    Cell fruitCell;
    Way way = left;
    int pointsEach = 1, points = 0;
    float stepTime = 1;
};

}  // namespace reaction::greedy_snake
