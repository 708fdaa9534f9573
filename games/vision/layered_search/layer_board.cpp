/*
 * Deals one layer of the search and plays it to its end. deal() must come first: it stores the
 * game, sets score and time and fills the grid with cells. From then on frame() counts down the
 * seconds, and a tapped cell reports to OnClickButton(), which changes the score. Both act only
 * while the game is running, and either can end it.
 */
#include "games/vision/layered_search/layer_board.h"

#include "engine/base/format.h"
#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"
#include "games/kit/holds.h"
#include "games/kit/interval.h"

namespace vision::layered_search {

namespace {
const Color evenGround{0, 0, 0, 1}, oddGround{1, 0.14509805f, 1, 1};
constexpr float slowestCell = 0.4f, slowestPicture = 0.5f;  // of their full speed

// For each cell one of so many pictures. Picture 0 is the target, and it comes at least once.
std::vector<int> drawPictures(int cells, int pictures) {
    // At least one cell, because without a place for picture 0 the loop would never end.
    std::vector<int> drawn(std::max(cells, 1));
    // Draws the whole grid anew until a target is in it. With 9 cells and 3 pictures about 1 draw
    // in 38 has none.
    do {
        for (int& picture : drawn) picture = randomInt(0, pictures);
    } while (!holds(drawn, 0));
    return drawn;
}
}  // namespace

void LayerBoard::deal(KitGame& dealer, const Layer& layer) {
    const LevelConfig& config = layer.config;
    std::vector<Picture> pictures = pickDistinct(layer.pictures, config.SkinCount);
    // Returns with game still unset, which keeps frame() idle.
    if (pictures.empty()) return logError("{} has no pictures to search for", sceneName());
    game = dealer;
    _score = layer.score;
    points = layer.points;
    _time = wholeTime = config.Timer;
    TextGameTitle->text = formatText("第{0}层", layer.number);
    ImageGameScelet->picture = pictures[0];
    LevelManager->cell = Vec2(config.CellSize);
    LevelManager->columns = config.Constraint;

    int number = 0;
    // Counts the pictures really drawn, not SkinCount, so the index stays within the list.
    for (int picture : drawPictures(config.LevelCount, int(pictures.size()))) {
        Ref<LayerCell> cell = copy(cellTemplate, Ref<Object>(LevelManager->object()));
        cell->dress(number++, pictures[picture]);
        cell->setMotion(layer.motion);
        cell->isTarget = picture == 0;
        // Adds 1 for a target and 0 otherwise. The sum decides when the layer is won.
        _skinTrueCount += cell->isTarget;
    }
    showNumbers();
}

void LayerBoard::showNumbers() {
    game->showScore(_score);
    game->shell().time->text = std::to_string(_time);
    // Whole numbers would cut the share to 0 after the first second; as floats, 20 of 40 seconds
    // give 0.5.
    ImageGameTime->amount = float(_time) / float(wholeTime);
    TextGameScelet->text = formatText("{0}/{1}", _clickTrueCount, _skinTrueCount);
}

void LayerBoard::frame() {
    // intervalOver() stands last, so the second doesn't run on while the game isn't running.
    if (!game || !game->running() || !intervalOver(_timer, 1)) return;
    _time--;
    showNumbers();
    if (_time < 1) game->end(_score, false);
}

void LayerBoard::OnClickButton(LayerCell& cell) {
    if (!game->running()) return;
    if (cell.isTarget) {
        playOnce(foundSound);
        voice->play(pick(_clickTrueStrings));  // quick finds cut the praise short, and never talk across it
        _score += points;
        _clickTrueCount++;
        cell.clear();
    } else {
        playOnce(pick(_clickFlaseStrings));
        _score -= points;
        shake(LevelManager->object(), 0.3f, {12, 0, 0});
    }
    // Exactly 0 plays on; only a score below it loses. With 4 points left and 6 a tap, the score
    // falls to -2, is shown as 0, and the layer is lost. The flag is taken before the reset hides
    // this.
    const bool usedUp = _score < 0;
    if (usedUp) _score = 0;
    showNumbers();
    if (usedUp || _clickTrueCount == _skinTrueCount) game->end(_score, !usedUp);
}

void LayerCell::dress(int number, const Picture& picture) {
    object().name = std::to_string(number);
    // By number, so 3 columns give a chessboard and 4 give stripes.
    ground->color = number % 2 == 0 ? evenGround : oddGround;
    const auto colors = eyeColorPair();
    for (size_t i = 0; i < colors.size(); i++) {
        // There must be a copy for each colour of the pair.
        copies[i]->picture = picture;
        copies[i]->color = colors[i];
    }
}

void LayerCell::setMotion(LayerBoard::Motion motion) {
    const bool ownPace = motion == LayerBoard::Motion::eachAtItsOwnPace;
    get<ClipPlayer>()->speed = ownPace ? randomFloat(slowestCell, 1) : 1;
    // Drawn once, before the loop, so that both eyes' copies of the picture move in step.
    const float speed = ownPace ? randomFloat(slowestPicture, 1) : 1;
    for (auto& picture : copies)
        picture->get<ClipPlayer>()->speed = motion == LayerBoard::Motion::cells ? 0 : speed;
}

void LayerCell::clear() {
    // Blocks touches before the picture shrinks, so a second tap can't count the same target
    // again.
    get<Graphic>()->touchable = false;
    get<ClipPlayer>()->speed = 0;
    for (auto& picture : copies) scaleTo(picture->object(), 0.0f, 0.2f).ease(Ease::InBack).thenHide();
}

}  // namespace vision::layered_search
