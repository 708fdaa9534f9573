#pragma once
// One layer of the search: a grid of pictures, each drawn once for either eye, in which the child taps every
// copy of the wanted one before time runs out. It ends the shell's game. Which pictures there are, and what
// is carried on to the next layer, is up to the game that deals it. Its screen is board.template.
#include "engine/base/json.h"
#include "engine/draw/animator.h"
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "engine/ui/layout.h"
#include "engine/ui/text.h"
#include "games/kit/kit_game.h"

namespace vision::layered_search {

struct LevelConfig {
    std::string Name;
    int LevelCount = 9, Constraint = 3;  // cells, columns
    float CellSize = 200;
    int SkinCount = 3;  // different pictures; one cell in so many is a target
    int Timer = 40;     // seconds
    RECORD(Name, LevelCount, Constraint, CellSize, SkinCount, Timer)
};

class LayerCell;

class LayerBoard : public Component {
public:
    enum class Motion { cells, cellsAndPictures, eachAtItsOwnPace };
    struct Layer {
        LevelConfig config;
        std::vector<Picture> pictures;  // to draw from
        Motion motion = Motion::cells;
        int number = 1, score = 10;
        int points = 1;  // won or lost with each tap
    };

    Ref<Grid> LevelManager;
    Ref<LayerCell> cellTemplate;
    Ref<Text> TextGameTitle, TextGameScelet;    // the layer's number; found and to find
    Ref<Image> ImageGameScelet, ImageGameTime;  // the wanted picture; the time bar
    Ref<SoundSource> voice;
    std::vector<Sound> _clickTrueStrings, _clickFlaseStrings;
    Sound foundSound;

    void deal(KitGame& game, const Layer& layer);  // from the game's begin(), once in a scene
    void OnClickButton(LayerCell& cell);
    int score() const { return _score; }

    void frame() override;
    FIELDS(LevelManager, cellTemplate, TextGameTitle, TextGameScelet, ImageGameScelet, ImageGameTime, voice,
           _clickTrueStrings, _clickFlaseStrings, foundSound)

private:
    void showNumbers();

    Ref<KitGame> game;
    int _score = 0, points = 0;
    int _skinTrueCount = 0, _clickTrueCount = 0;  // targets dealt and found
    int _time = 0, wholeTime = 1;                 // seconds
    float _timer = 0;                             // towards the next one
};

class LayerCell : public Component {
public:
    Ref<Image> ground;
    std::vector<Ref<Image>> copies;  // of its picture, one for each eye
    bool isTarget = false;

    void dress(int number, const Picture& picture);
    void setMotion(LayerBoard::Motion motion);
    void clear();
    void tap() { object().getAbove<LayerBoard>()->OnClickButton(*this); }
    FIELDS(ground, copies, tap)
};

}  // namespace vision::layered_search
