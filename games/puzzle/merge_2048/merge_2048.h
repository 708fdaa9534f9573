#pragma once
// Doubling tiles: each swipe slides all tiles to one edge, and two equal ones become the next.
#include "engine/base/json.h"
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/image.h"
#include "engine/world/content.h"
#include "games/kit/kit_game.h"
#include "games/kit/swipe.h"
#include "games/puzzle/merge_2048/tile_board.h"

namespace puzzle::merge_2048 {

// A tile on the screen.
class Two_Trellis : public Component {
public:
    Ref<Image> card, image;
    Ref<Text> largeNumber, smallNumber;  // without a picture, and below one
    std::vector<Color> colors;           // of the card, by level; none behind glasses
    bool isShow = false;                 // see Tile

    void UpdateImage(int level, const Picture& picture);
    FIELDS(card, image, largeNumber, smallNumber, colors, isShow)
};

struct Two_Skin {
    std::string Name;
    std::vector<std::string> Skin;  // a picture for each level; none: the numbers alone
    RECORD(Name, Skin)
};

class Two_GameManager : public KitGame {
public:
    Data<std::vector<Two_Skin>> Skins;
    Ref<Dropdown> D_Skin;
    std::vector<Sound> SoundClips, mergeSounds;  // of a move by chance; of a merge by its level
    Ref<SoundSource> audioSource;
    Ref<Object> SetParent, cellTemplate;
    Ref<Two_Trellis> itemTemplate;
    bool takesArrows = false;
    bool padDrawsSkin = false;  // with a gamepad nobody sees the start page

    TileBoard board;

    void move(Swipe::Direction direction);
    void showBoard();  // anew, as it stands
    Picture GetTrellisSprite(int index) const;

    void created() override;
    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, Skins, D_Skin, SoundClips, mergeSounds, audioSource, SetParent, cellTemplate,
              itemTemplate, takesArrows, padDrawsSkin)

private:
    void showSlide(const Slide& slide);
    void showNewTile(Cell cell);
    void UpdateScore();

    CellBoard<Ref<Two_Trellis>> tiles{boardSide, boardSide};
    SwipeReader swipes;
};

}  // namespace puzzle::merge_2048
