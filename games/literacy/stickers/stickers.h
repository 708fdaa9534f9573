#pragma once
// One eye sees a sticker, the other one the place where it belongs: a picture, or a letter in a word. The
// child lays the one exactly on the other.
#include "engine/draw/sprite.h"
#include "engine/draw/world_text.h"
#include "engine/world/content.h"
#include "games/kit/draggable.h"
#include "games/kit/kit_game.h"

namespace literacy::stickers {

// A sticker or its place: it shows a picture or a letter.
class StickerFace : public Component {
public:
    Ref<Sprite> sprite;
    Ref<WorldText> letter;
    Ref<Object> plate;  // behind a placed letter, which is black like the ground

    void tint(Color color);
    void reveal(const Picture& coloured);  // none for a letter
    FIELDS(sprite, letter, plate)
};

// On each sticker, beside its face and its Draggable.
class StickersMove : public Component {
public:
    Picture GetSprite;             // in full colour; none in a word
    Ref<StickerFace> OtherSprite;  // its place

    bool placed() const;
    void DistanceMove();
    FIELDS(OtherSprite)
};

class StickersWordConfig : public Component {
public:
    Ref<Object> Perfab;  // the first letter, of which the others are copies

    Ref<StickerFace> SetWordCreat(const std::string& Word, int marked);  // answers the marked letter
    Vec2 size() const { return extent; }                                 // in the world
    static std::string GetSprite(char s);                                // the small letter
    FIELDS(Perfab)

private:
    Vec2 extent{0};
};

class StickersManager : public KitGame {
public:
    enum Mode { pictureMode, wordMode };

    std::vector<Ref<StickersMove>> TspriteList;             // the stickers in the tray
    Data<std::vector<std::string>> ColoeSprites, WordList;  // names of pictures, and English words
    std::vector<Sound> ClipList;                            // placed, missed, and then those of the victory
    Ref<Object> InGame2D, tray, InstantiateTran, Word, Letter;
    Ref<Object> stars;
    Vec2 imageSize{1};  // the room that a target needs

    void StartGame(int inde);
    static void SetRedBuleSprite(StickerFace& s1, StickerFace& s2);

    void begin(int mode) override;
    FIELDS_OF(KitGame, TspriteList, ColoeSprites, WordList, ClipList, InGame2D, tray, InstantiateTran, Word,
              Letter, stars, imageSize, StartGame)

private:
    void RandomNUmber();
    void CreatWord();
    std::vector<Vec2> SetRandomPosition(const std::vector<Vec2>& sizes) const;
    void handOut(StickersMove& sticker);
    void drop(StickersMove& sticker);
    void IsGameSuccen(StickersMove& sticker);
};

}  // namespace literacy::stickers
