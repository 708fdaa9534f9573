#pragma once
// Pairs of cards lie open for a moment and then turn over. The child finds the pairs again before time or
// points run out. Behind glasses every other pair belongs to the other eye.
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "engine/ui/layout.h"
#include "games/kit/kit_game.h"
#include "games/vision/silhouettes/silhouettes.h"

namespace vision::card_memory {

class CardGame_Card;

class CardGame_GameManager : public KitGame {
public:
    struct Config {
        std::string Name;
        int Height = 2, Width = 2;
        int CellSize = 200, Spacing = 16;
        float CountDownTime = 5, GamePlayTime = 60;  // seconds at the hardest level
        RECORD(Name, Height, Width, CellSize, Spacing, CountDownTime, GamePlayTime)
    };

    Data<std::vector<Config>> LevelDataList;
    Data<PictureSets> SkinList;  // none: the app's common skins
    Ref<Dropdown> DropdownSkin, DropdownLevel;
    Ref<Grid> GridGroup;
    Ref<CardGame_Card> TileTemplate;
    Ref<Object> BtnNext, BtnAgain, BtnAfresh;  // after a win the last one stands in for BtnAgain
    std::vector<Sound> pairSounds;
    Sound firstSound, missSound, closeSound;

    void CardRevealed(CardGame_Card& card);
    void NextLevel();

    void created() override;
    Task<bool> prepare() override;
    void begin(int level) override;
    void frame() override;
    void ended(bool won) override;
    void leaving(bool toStartPage) override;
    FIELDS_OF(KitGame, LevelDataList, SkinList, DropdownSkin, DropdownLevel, GridGroup, TileTemplate, BtnNext,
              BtnAgain, BtnAfresh, pairSounds, firstSound, missSound, closeSound, NextLevel)

private:
    enum class Phase { none, preview, play };

    void RandomCards(const std::vector<Picture>& pictures);
    void closeCards();
    void YesCardMatching(CardGame_Card& first, CardGame_Card& second);
    void NoCardMatching(CardGame_Card& first, CardGame_Card& second);

    Phase phase = Phase::none;
    std::vector<Ref<CardGame_Card>> _cardList;  // still in play
    Ref<CardGame_Card> _firstPick;
    int _score = 0, _diffent = 1;
    float _gamePlayTime = 0;
    float _totalTime = 0, _timer = 0;  // of the phase: its length, and how much is spent
    bool goesOn = false;               // to the next round, with the score
};

class CardGame_Card : public Component {
public:
    Ref<CardGame_GameManager> GameManager;
    Ref<Object> face;  // covers the back, which shows when the face has shrunk
    Ref<Image> ImageMain;
    Ref<Object> star;  // on a pair that is found
    Ref<Button> ButtonCard;
    int Id = 0;  // of its pair

    void SetSpriteOrIndex(int index, const Picture& sprite);
    void OnClickCardBtu();
    void CloseCard();
    Tween ShowCard();
    FIELDS(GameManager, face, ImageMain, star, ButtonCard, OnClickCardBtu)
};

}  // namespace vision::card_memory
