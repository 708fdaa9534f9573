#pragma once
#include "engine/ui/parts/motions.h"

// How a level stands in a level grid.
struct LevelState {
    bool open = false;
    int stars = -1;       // out of the grid's `stars`; −1: not played yet
    std::string name{};   // its number when empty
    bool marked = false;  // it holds something special: the tile shows its `mark`
};

// Pages of levels. Its tiles are copies of a template, see ui/level-tile.
//
//     levels->show(90, [&](int level) { return LevelState{level <= reached, stars[level]}; });
//     levels->onChoose.add(*this, [this](int level) { play(level); });   // or in the scene file
class LevelGrid : public Component {
public:
    Ref<Object> tiles, tile;    // where they go, the template
    Ref<Object> before, after;  // the arrows
    Ref<Text> pageText;         // "2/6"
    int perPage = 15;
    int stars = 3;                  // that a level can give: 1, 3 or 5; 0: none are shown
    bool wraps = false;             // after the last page comes the first
    bool opensAtFirstPage = false;  // and not where the player goes on
    float slidesFrom = 0;           // a page that is turned to comes in from so far beside, deaf to taps
    int levels = 15, reached = 1;   // for scenes that show() nothing: so many, open up to this one
    Signal<int> onChoose;           // the level, from 1

    void show(int count, std::function<LevelState(int level)> state);
    void showPage(int page);  // from 0
    void turnPage(int by);
    int pages() const { return std::max((levels + perPage - 1) / std::max(perPage, 1), 1); }

    void created() override;
    FIELDS(tiles, tile, before, after, pageText, perPage, stars, wraps, opensAtFirstPage, slidesFrom, levels,
           reached, onChoose, showPage, turnPage)

private:
    bool slides() const { return slidesFrom != 0 && tiles->localPosition().x != 0; }

    std::function<LevelState(int)> state;
    int page = 0;
};

// One tile: done, next or locked. With a `Sway` the next one breathes.
class LevelTile : public Component {
public:
    Ref<Text> number;
    Ref<Object> stars, lock, mark;
    Ref<ButtonLook> look;
    Picture done, next, locked;
    Ref<Object> pointedSign;  // shown while the pointer is on an open one
    Color starOff = {1, 1, 1, 0.35f};

    void show(int level, const LevelState& state, int mostStars);

    void pointerEnter(const Pointer&) override { showPointed(get<Button>()->usable); }
    void pointerExit(const Pointer&) override { showPointed(false); }
    void disabled() override { showPointed(false); }
    FIELDS(number, stars, lock, mark, look, done, next, locked, pointedSign, starOff)

private:
    void showPointed(bool pointed);
};
