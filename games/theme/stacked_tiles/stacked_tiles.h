#pragma once
// Stacked tiles: the child takes free cards off a pile, and three of a kind vanish from the tray.
#include "engine/base/json.h"
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "games/kit/kit_game.h"
#include "games/theme/stacked_tiles/wool_board.h"

namespace theme::stacked_tiles {

class W_O_O_L_Card;

class W_O_O_L_Deck : public KitGame {
public:
    struct Skin {
        std::vector<Picture> CharSpriteList;
        RECORD(CharSpriteList)
    };
    static inline Ref<W_O_O_L_Deck> Instance;

    std::vector<Skin> skins;
    Ref<Dropdown> D_skin;
    Ref<W_O_O_L_Card> cardGo;  // template
    Ref<Object> deckTrans;     // holds the cards on the board
    Ref<Object> centerDeckTrans, leftColumnDeckTrans, rightColumnDeckTrans, leftDownDeckTrans,
        rightDownDeckTrans;
    Ref<Rectangle> Img_PickDeck;  // the tray
    Ref<Object> Emp_CardPos;      // template of its slots
    Sound takeSound, clearSound;

    void Take(W_O_O_L_Card& card);

    void created() override { Instance = *this; }
    void begin(int difficulty) override;
    FIELDS_OF(KitGame, skins, D_skin, cardGo, deckTrans, centerDeckTrans, leftColumnDeckTrans,
              rightColumnDeckTrans, leftDownDeckTrans, rightDownDeckTrans, Img_PickDeck, Emp_CardPos,
              takeSound, clearSound)

    WoolBoard board;
    std::vector<Ref<W_O_O_L_Card>> cards;  // by their numbers on the board

protected:
    virtual std::vector<Picture> LoadCharSprite() { return skins.at(D_skin->chosen).CharSpriteList; }

private:
    void JudgeClearCard(int card);
    void SortGridPos();

    std::vector<Ref<Object>> pickDeckPosTrans;  // the slots
};

class W_O_O_L_Card : public Component {
public:
    Ref<Button> btnCard;
    Ref<Image> frame, back, imgCard;
    int number = 0;

    virtual void SetCovered(bool covered);
    void CardClickEvent() { W_O_O_L_Deck::Instance->Take(*this); }
    void Settle(Ref<Object> slot);
    void Vanish();
    FIELDS(btnCard, frame, back, imgCard, CardClickEvent)
};

// The same in the dress of a theme course.
class WoolstackDeck : public W_O_O_L_Deck {
public:
    void begin(int) override { W_O_O_L_Deck::begin(1); }
    FIELDS_OF(W_O_O_L_Deck)

protected:
    std::vector<Picture> LoadCharSprite() override;
};

class WoolstackCard : public W_O_O_L_Card {
public:
    void SetCovered(bool covered) override;  // only its picture turns dark
    FIELDS_OF(W_O_O_L_Card)
};

}  // namespace theme::stacked_tiles
