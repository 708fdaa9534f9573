#pragma once
// Where the next thorns grow, apart from the screen. Never three in a row on one wall.
namespace jump::watch_out_thorns {

struct Growth {
    struct Step {
        int side;   // 0: the left wall, 1: the right one
        float gap;  // above what grew last
    };

    // Of the gap between the first thorns, which leave much time to cross, and later between two on one wall.
    float minY = 4.2f, maxY = 5.4f;

    Step first();  // those that are there from the start may stand closer together
    Step next();

private:
    bool changeSide();

    int lastDirection = 0, directionCount = 0;
};

}  // namespace jump::watch_out_thorns
