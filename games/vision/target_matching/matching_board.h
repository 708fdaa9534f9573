#pragma once
// One level of matching: one eye gets the wanted picture and a turning grating, the other one the scattered
// pictures, of which the child taps every copy of the wanted one. It ends the shell's game. Which pictures
// there are, and what a win or loss does to level and score, is up to the game that deals it. Its screen is
// board.template.
#include "engine/draw/animator.h"
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "games/kit/kit_game.h"

namespace vision::target_matching {

// What goes from level to level. A game keeps it in a static field.
struct Progress {
    int _level = 1, _score = 10;

    bool operator==(const Progress&) const = default;
};

class MatchingPicture;

class MatchingBoard : public Component {
public:
    struct Numbers {
        int _numberOfObjects = 5;
        float gratingSpeed = 0.1f;
        int _diffent = 1;  // points for each tap; the grating changes every 5 − so many seconds
    };

    std::vector<Picture> RasterSkins;
    Ref<Image> grating, targetDisplay;
    std::vector<Ref<Image>> ColorOne;  // all for one eye; the scattered pictures go to the other
    Ref<ClipPlayer> ResterAnimator;
    Ref<Object> CanvasRect;
    Ref<MatchingPicture> ImageTemplate;
    Ref<Object> GameTipTrue, GameTipFalse;
    Ref<Text> TextGameTitle;
    std::vector<Sound> rightSounds;
    Sound wrongSound;

    // From the game's begin(), once in a scene. Each tap changes the score in `progress`.
    void deal(KitGame& game, const Numbers& numbers, const std::vector<Picture>& pictures,
              Progress& progress);
    void ButtonImageOncilk(MatchingPicture& picture);

    void frame() override;
    FIELDS(RasterSkins, grating, targetDisplay, ColorOne, ResterAnimator, CanvasRect, ImageTemplate,
           GameTipTrue, GameTipFalse, TextGameTitle, rightSounds, wrongSound)

private:
    Ref<KitGame> game;
    Progress* progress = nullptr;
    int _diffent = 1;
    int _trueImage = 0;  // copies still to find
    int _spriteIndex = 0;
    float _timer = 0;  // since the grating changed
};

class MatchingPicture : public Component {
public:
    Ref<Image> image;
    bool isTarget = false, tapped = false;

    void tap() { object().getAbove<MatchingBoard>()->ButtonImageOncilk(*this); }
    FIELDS(image, tap)
};

}  // namespace vision::target_matching
