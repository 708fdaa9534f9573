#include "games/theme/stacked_tiles/wool_board.h"

#include <algorithm>
#include <cmath>

#include "engine/base/random.h"

namespace theme::stacked_tiles {

namespace {
enum CREATESTATE { NONE, CREATE, RANDOM, ONLYCREATE };  // the last one is never moved

// By layer and row, for the first four of seven columns; the others mirror them.
constexpr int layer = 8, row = 7, column = 7;
constexpr const char* centerDeck[layer][row] = {
    {"0000", "0222", "0222", "0222", "0222", "0222", "0000"},
    {"0000", "0222", "0222", "0222", "0222", "0222", "0000"},
    {"0000", "0222", "0222", "0222", "0222", "0222", "0000"},
    {"0000", "0222", "0222", "0222", "0222", "0222", "0000"},
    {"0000", "0222", "0222", "0222", "0222", "0222", "0000"},
    {"0000", "0111", "0011", "0011", "0122", "0221", "0000"},
    {"0000", "0113", "0022", "3333", "0003", "0033", "0000"},
    {"0312", "0000", "3222", "3333", "0022", "0000", "0013"},
};
constexpr float stackStep = 0.15f;  // between the cards of a side stack
constexpr float apart = 0.999f;     // cards so far from each other only touch

// Every picture as often as it takes to clear them all.
std::vector<int> CardListGenerate(int count) {
    std::vector<int> ids;
    for (int i = 0; i < count / 3; i++) ids.insert(ids.end(), 3, randomInt(0, WoolBoard::pictureCount));
    return shuffled(ids);
}

int randomStep() { return randomInt(0, 2) == 0 ? 0 : randomInt(0, 2) == 0 ? 1 : -1; }
}  // namespace

WoolBoard::WoolBoard(int slots, const Origins& origins) : slots(slots) {
    std::vector<int> skinsRandom = CardListGenerate(totalCardNum);
    auto lay = [&](Vec2 where) {
        if (cards.size() < skinsRandom.size()) place(skinsRandom[cards.size()], where);
    };
    for (int k = 0; k < layer; k++)
        for (int j = 0; j < row; j++) {
            int dirX = randomStep(), dirY = randomStep();
            for (int i = 0; i < column; i++) {
                auto state = CREATESTATE(centerDeck[k][j][std::min(i, column - 1 - i)] - '0');
                if (state == NONE || (state == RANDOM && randomInt(0, 2) != 0)) continue;
                Vec2 half = state == ONLYCREATE ? Vec2(0) : Vec2(dirX, dirY) * 0.5f;
                lay(origins.center + Vec2(float(i) + half.x, -(float(j) + half.y)));
            }
        }

    // What is left lies at the sides.
    int rest = totalCardNum - int(cards.size()), quarter = rest / 4, first = rest - 3 * quarter;
    for (int y = -first; y <= -1; y++) lay(origins.leftColumn + Vec2(0, y) * stackStep);
    for (int y = 0; y > -quarter; y--) lay(origins.rightColumn + Vec2(0, y) * stackStep);
    for (int x = 0; x < quarter; x++) lay(origins.leftDown + Vec2(x, 0) * stackStep);
    for (int x = quarter; x >= 1; x--) lay(origins.rightDown + Vec2(x, 0) * stackStep);
    cardNum = int(cards.size());
}

void WoolBoard::place(int id, Vec2 place) {
    Card card{id, place};
    int number = int(cards.size());
    for (int i = 0; i < number; i++) {
        Vec2 way = glm::abs(cards[i].place - place);
        if (way.x > apart || way.y > apart) continue;
        cards[i].aboveCardList.push_back(number);
        card.coverCardList.push_back(i);
    }
    cards.push_back(std::move(card));
}

std::vector<int> WoolBoard::take(int card) {
    cards[card].taken = true;
    flying++;
    std::vector<int> freed;
    for (int below : cards[card].coverCardList) {
        std::erase(cards[below].aboveCardList, card);
        if (isFree(below)) freed.push_back(below);
    }
    return freed;
}

int WoolBoard::slotFor(int card) const {
    for (int i = 0; i < int(tray.size()); i++)
        if (cards[tray[i]].id == cards[card].id) return i + 1;
    return int(tray.size());
}

void WoolBoard::land(int card) {
    tray.insert(tray.begin() + slotFor(card), card);
    flying--;
    cardNum--;
}

std::vector<int> WoolBoard::ClearCards() {
    for (size_t i = 2; i < tray.size(); i++) {
        if (cards[tray[i - 2]].id != cards[tray[i]].id) continue;  // equal ones lie side by side
        auto begin = tray.begin() + long(i) - 2;
        std::vector<int> run(begin, begin + 3);
        tray.erase(begin, begin + 3);
        score += 3;
        return run;
    }
    return {};
}

}  // namespace theme::stacked_tiles
