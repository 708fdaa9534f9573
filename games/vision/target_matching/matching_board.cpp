/*
 * Lays out one level of picture matching and judges its taps. deal() sets the title, score and
 * grating, then copies the template for each scattered picture and counts the targets among them.
 * Each tap goes through ButtonImageOncilk(), which changes the caller's Progress and ends the game
 * when the last target is found or the score is lost. Meanwhile frame() changes the grating.
 */
#include "games/vision/target_matching/matching_board.h"

#include "engine/base/format.h"
#include "games/kit/glasses.h"
#include "games/kit/interval.h"
#include "games/vision/target_matching/scatter.h"

namespace vision::target_matching {

namespace {
constexpr int longestGratingStep = 5;  // seconds
}

void MatchingBoard::deal(KitGame& dealer, const Numbers& numbers, const std::vector<Picture>& pictures,
                         Progress& kept) {
    // Returns before `game` is set, and frame() then does nothing.
    if (pictures.empty()) return logError("{} has no pictures to match", sceneName());
    game = dealer;
    // Only the address is kept, so the caller's Progress has to outlive the board; taps write
    // straight into it.
    progress = &kept;
    _diffent = numbers._diffent;
    game->showScore(progress->_score);
    TextGameTitle->text = formatText("第{0}关", progress->_level);
    ResterAnimator->speed = numbers.gratingSpeed;
    grating->picture = RasterSkins.at(_spriteIndex);

    const auto [one, two] = eyeColorPair();
    for (auto& image : ColorOne) image->color = one;
    const int count = numbers._numberOfObjects, target = randomInt(0, int(pictures.size()));
    targetDisplay->picture = pictures[target];

    const std::vector<int> drawn = drawPictures(count, int(pictures.size()), target);
    const std::vector<Vec2> places = GenerateUniqueRandomPositions(
        count, CanvasRect->rectangle()->size(), ImageTemplate->object().rectangle()->width());
    for (int i = 0; i < count; i++) {
        Ref<MatchingPicture> picture = copy(ImageTemplate, CanvasRect);
        picture->object().rectangle()->setAnchoredPosition(places[i]);
        picture->image->picture = pictures[drawn[i]];
        picture->image->color = two;
        picture->isTarget = drawn[i] == target;
        // Adds up from 0 and isn't reset here, which is why a scene can deal only once.
        _trueImage += picture->isTarget;
    }
}

void MatchingBoard::ButtonImageOncilk(MatchingPicture& picture) {
    // The order matters: a tap while the game isn't running stops at the first test and leaves the
    // picture free to be tapped later.
    if (!game->running() || std::exchange(picture.tapped, true)) return;
    picture.get<Graphic>()->touchable = false;  // its corners may lie over a neighbour's
    if (picture.isTarget) {
        playOnce(pick(rightSounds));
        _trueImage--;
        progress->_score += _diffent;
        punchScale(picture.object(), Vec3(0.2f), 0.4f, 5);
    } else {
        playOnce(wrongSound);
        progress->_score -= _diffent;
        punchTurn(picture.object(), {0, 0, 12}, 0.3f);
    }
    // The mark is a child of the canvas and not of the picture, so it doesn't swell or shake along
    // with it.
    Ref<Object> mark = copy(picture.isTarget ? GameTipTrue : GameTipFalse, CanvasRect);
    mark->rectangle()->setAnchoredPosition(picture.object().rectangle()->anchoredPosition());

    const int score = progress->_score;
    game->showScore(score);
    // Only a wrong tap can lose, and only below 0: from 1 with _diffent 1 it leaves 0 and the game
    // goes on. A right tap from -3 to -2 goes on too.
    const bool lost = !picture.isTarget && score < 0;  // after a loss the score may begin below 0
    // Finding the last target wins even while the score is below 0.
    if (lost || _trueImage == 0) game->end(score, !lost);
}

void MatchingBoard::frame() {
    // The timer is asked last, so it stands still while the game isn't running. With _diffent 1
    // the grating changes every 4 seconds.
    if (!game || !game->running() || !intervalOver(_timer, float(longestGratingStep - _diffent))) return;
    // Wraps around: with three skins, 2 is followed by 0.
    _spriteIndex = (_spriteIndex + 1) % int(RasterSkins.size());
    grating->picture = RasterSkins[_spriteIndex];
}

}  // namespace vision::target_matching
