#include "games/theme/stacked_tiles/stacked_tiles.h"

#include "games/kit/pops.h"
#include "games/theme/framework/theme_asset_load.h"
#include "games/theme/framework/theme_canvas_ctr.h"

namespace theme::stacked_tiles {

namespace {
constexpr float cardWidth = 213;
constexpr Color coveredColor = {0.5f, 0.5f, 0.5f}, freeBack = {0.9372549f, 0.95686275f, 0.7921569f};
constexpr float flightTime = 0.5f, sortDelay = 0.1f, settleTime = 0.1f, vanishTime = 0.25f;

struct Tray {
    int slots;
    float width;
};
constexpr Tray trays[] = {{12, 2800}, {10, 2330}, {7, 1650}};  // by difficulty
constexpr float trayHeight = 450;

Vec2 placeOf(const Ref<Object>& origin) { return origin->rectangle()->anchoredPosition() / cardWidth; }
}  // namespace

void W_O_O_L_Deck::begin(int difficulty) {
    const Tray& tray = trays[difficulty];
    Img_PickDeck->setSize({tray.width, trayHeight});
    for (int i = 0; i < tray.slots; i++)
        pickDeckPosTrans.push_back(copy(Emp_CardPos, Ref<Object>(Img_PickDeck->object())));

    board = WoolBoard(tray.slots,
                      {placeOf(centerDeckTrans), placeOf(leftColumnDeckTrans), placeOf(rightColumnDeckTrans),
                       placeOf(leftDownDeckTrans), placeOf(rightDownDeckTrans)});
    std::vector<Picture> CardList = shuffled(LoadCharSprite());
    for (const WoolBoard::Card& one : board.cards) {
        Ref<W_O_O_L_Card> card = copy(cardGo, deckTrans);
        card->object().rectangle()->setAnchoredPosition(one.place * cardWidth);
        card->imgCard->picture = CardList.at(one.id);
        card->number = int(cards.size());
        card->SetCovered(!board.isFree(card->number));
        cards.push_back(card);
    }
    showScore(0);
}

void W_O_O_L_Deck::Take(W_O_O_L_Card& card) {
    if (!running() || !board.canTake(card.number)) return;
    playOnce(takeSound);
    for (int freed : board.take(card.number)) cards[freed]->SetCovered(false);
    card.btnCard->usable = false;
    card.object().setLast();
    Vec3 slot = pickDeckPosTrans[board.slotFor(card.number)]->position();
    round.add(
        moveTo(card.object(), slot, flightTime).ease(Ease::OutQuad).then(*this, [this, number = card.number] {
            JudgeClearCard(number);
        }));
}

// A card arrives in the tray.
void W_O_O_L_Deck::JudgeClearCard(int card) {
    board.land(card);
    SortGridPos();
    if (std::vector<int> run = board.ClearCards(); !run.empty()) {
        for (int gone : run) cards[gone]->Vanish();
        playOnce(clearSound);
        showScore(board.score);
        round.add(after(sortDelay, [this] { SortGridPos(); }));
    }
    if (board.isEmpty()) end(board.score, inThemes(true));
    else if (board.isFull()) end(board.score);
}

void W_O_O_L_Deck::SortGridPos() {
    for (size_t i = 0; i < board.tray.size(); i++) cards[board.tray[i]]->Settle(pickDeckPosTrans[i]);
}

// ---- One card

void W_O_O_L_Card::SetCovered(bool covered) {
    btnCard->usable = !covered;
    frame->color = imgCard->color = covered ? coveredColor : Color::white;
    back->color = covered ? coveredColor : freeBack;
}

void W_O_O_L_Card::Settle(Ref<Object> slot) {
    if (object().parent() == slot) return;
    object().setParent(slot);
    moveLocalTo(object(), Vec3(0), settleTime);
}

void W_O_O_L_Card::Vanish() { shrinkAway(object(), vanishTime).thenDestroy(); }

// ---- In a theme

std::vector<Picture> WoolstackDeck::LoadCharSprite() { return ThemeAssetLoad::Instance->GameAsset; }

void WoolstackCard::SetCovered(bool covered) {
    btnCard->usable = !covered;
    imgCard->color = covered ? coveredColor : Color::white;
}

}  // namespace theme::stacked_tiles
