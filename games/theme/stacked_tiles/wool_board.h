#pragma once
// The rules of stacked tiles without the screen: cards in layers, and a tray in which three of a kind vanish.
#include <vector>

#include "engine/base/math.h"

namespace theme::stacked_tiles {

class WoolBoard {
public:
    static constexpr int totalCardNum = 168;
    static constexpr int pictureCount = 16;

    // Where the grid and the four side stacks begin, in card widths.
    struct Origins {
        Vec2 center{0}, leftColumn{-4, 0}, rightColumn{10, 0}, leftDown{-4, -8}, rightDown{10, -8};
    };
    struct Card {
        int id = 0;                                     // of its picture
        Vec2 place{0};                                  // in card widths, y up
        std::vector<int> aboveCardList, coverCardList;  // the cards on it and those that it covers
        bool taken = false;
    };

    WoolBoard() = default;
    WoolBoard(int slots, const Origins& origins);  // a new game

    std::vector<Card> cards;  // in the order in which they were laid
    std::vector<int> tray;    // the cards in its slots, from the first
    int slots = 0, score = 0;

    bool isFree(int card) const { return !cards[card].taken && cards[card].aboveCardList.empty(); }
    // A free card, and it finds a slot even when all cards in flight stay in the tray.
    bool canTake(int card) const { return isFree(card) && int(tray.size()) + flying < slots; }

    // A card leaves the board, flies and lands in the tray, beside its kind.
    std::vector<int> take(int card);  // the cards that are free from now on
    int slotFor(int card) const;      // where it would land now
    void land(int card);
    std::vector<int> ClearCards();  // three of a kind that leave the tray, or none

    bool isEmpty() const { return cardNum == 0; }
    bool isFull() const { return int(tray.size()) >= slots; }

private:
    void place(int id, Vec2 place);

    int cardNum = 0;  // not yet in the tray
    int flying = 0;
};

}  // namespace theme::stacked_tiles
