#pragma once
#include "engine/ui/parts/motions.h"

// How a level stands in a level grid.
struct LevelState {
    bool open = false;
    int stars = -1;      // out of three; −1: not played yet
    std::string name{};  // its number when empty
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
    int levels = 15, reached = 1;  // for scenes that show() nothing: so many, open up to this one
    Signal<int> onChoose;          // the level, from 1

    void show(int count, std::function<LevelState(int level)> state);
    void showPage(int page);  // from 0
    void turnPage(int by) { showPage(page + by); }
    int pages() const { return std::max((levels + perPage - 1) / std::max(perPage, 1), 1); }

    void created() override;
    FIELDS(tiles, tile, before, after, pageText, perPage, levels, reached, onChoose, showPage, turnPage)

private:
    std::function<LevelState(int)> state;
    int page = 0;
};

// One tile: done, next or locked.
class LevelTile : public Component {
public:
    Ref<Text> number;
    Ref<Object> stars, lock;
    Ref<ButtonLook> look;
    Picture done, next, locked;
    Color starOff = {1, 1, 1, 0.35f};

    void show(int level, const LevelState& state);
    FIELDS(number, stars, lock, look, done, next, locked, starOff)
};
