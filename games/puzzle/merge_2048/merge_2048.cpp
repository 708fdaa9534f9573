#include "games/puzzle/merge_2048/merge_2048.h"

#include "core/tools/input_tool.h"
#include "engine/device/window.h"
#include "games/kit/glasses.h"
#include "games/kit/played_with.h"
#include "games/kit/stored_choice.h"

namespace puzzle::merge_2048 {
namespace {
constexpr float arrayX[boardSide] = {-221, -73, 73, 221}, arrayY[boardSide] = {197, 48, -99, -246};
constexpr float fingerActionSensitivity = 0.05f;  // of the screen's width
constexpr int firstTiles = 2;
constexpr float slideSeconds = 0.1f, popSeconds = 0.18f, mergeSwell = 0.16f;

Vec2 placeOf(Cell cell) { return {arrayX[cell.x], arrayY[cell.y]}; }

template <class Item>
const Item& atOrLast(const std::vector<Item>& list, int index) {
    return list[std::min(size_t(index), list.size() - 1)];
}
}  // namespace

void Two_Trellis::UpdateImage(int level, const Picture& picture) {
    object().name = toText(level);
    if (!colors.empty()) card->color = atOrLast(colors, level);
    image->picture = picture;
    image->object().setOn(bool(picture));
    smallNumber->object().setOn(bool(picture));
    largeNumber->object().setOn(!picture);
    smallNumber->text = largeNumber->text = toText(valueOf(level));
}

void Two_GameManager::created() {
    D_Skin->setOptions(namesOf(*Skins));
    for (Cell cell : tiles.cells())
        copy(cellTemplate, SetParent)->rectangle()->setAnchoredPosition(placeOf(cell));
}

void Two_GameManager::begin(int) {
    if (padDrawsSkin && withPad()) D_Skin->setSilently(randomInt(0, int(Skins->size())));
    D_Skin->get<StoredChoice>()->store();
    board = {};
    for (int i = 0; i < firstTiles; i++) board.InitPosition({.isShow = itemTemplate->isShow});
    showBoard();
}

void Two_GameManager::frame() {
    if (!running()) return;
    swipes.threshold = screenSize().x * fingerActionSensitivity;
    if (std::optional<Swipe> swipe = swipes.read()) move(swipe->ofFour());
    if (!takesArrows) return;
    if (InputTool::UpArrowDown()) move(Swipe::up);
    if (InputTool::DownArrowDown()) move(Swipe::down);
    if (InputTool::LeftArrowDown()) move(Swipe::left);
    if (InputTool::RightArrowDown()) move(Swipe::right);
}

void Two_GameManager::move(Swipe::Direction direction) {
    if (!running()) return;
    audioSource->play(pick(SoundClips));

    const Cell step = Swipe::stepOf(direction);
    int highestMerge = 0;
    for (const Slide& slide : board.move({step.x, -step.y})) {  // rows count downwards
        showSlide(slide);
        highestMerge = std::max(highestMerge, slide.mergedTo.value_or(0));
    }
    if (highestMerge > 0) audioSource->playOnce(atOrLast(mergeSounds, highestMerge - 1));
    if (std::optional<Cell> cell = board.InitPosition({.isShow = itemTemplate->isShow})) showNewTile(*cell);
    UpdateScore();

    if (board.highestLevel() >= lastLevel || board.stuck()) end(board.Score);
}

// ---- What is shown

Picture Two_GameManager::GetTrellisSprite(int index) const {
    const std::vector<std::string>& pictures = atOrLast(*Skins, D_Skin->chosen).Skin;
    return pictures.empty() ? Picture() : findPicture(atOrLast(pictures, index));
}

void Two_GameManager::showBoard() {
    for (Cell cell : tiles.cells()) {
        if (Ref<Two_Trellis> old = std::exchange(tiles[cell], {})) destroy(Ref<Object>(old->object()));
        if (board.gameLIst[cell]) showNewTile(cell);
    }
    UpdateScore();
}

void Two_GameManager::showNewTile(Cell cell) {
    const int level = board.gameLIst[cell]->level;
    Ref<Two_Trellis> tile = tiles[cell] = copy(itemTemplate, SetParent);
    tile->card->color = randomEyeColor();
    tile->UpdateImage(level, GetTrellisSprite(level));
    tile->object().rectangle()->setAnchoredPosition(placeOf(cell));
    scaleTo(tile->object(), 1, popSeconds).from(0).delay(slideSeconds).ease(Ease::OutBack);
}

// The board has moved already. Its tiles glide after it, so that a weak eye can follow them.
void Two_GameManager::showSlide(const Slide& slide) {
    Ref<Two_Trellis> tile = std::exchange(tiles[slide.from], {});
    Tween glide = slideTo(tile->object(), placeOf(slide.to), slideSeconds).ease(Ease::OutQuad).alone();
    if (!slide.mergedTo) {
        tiles[slide.to] = tile;
        return;
    }
    glide.thenDestroy();
    Two_Trellis& merged = *tiles[slide.to];
    merged.UpdateImage(*slide.mergedTo, GetTrellisSprite(*slide.mergedTo));
    merged.object().setLast();
    punchScale(merged.card->object(), Vec3(mergeSwell), slideSeconds + popSeconds, 2);
}

void Two_GameManager::UpdateScore() { showScore(board.Score); }

}  // namespace puzzle::merge_2048
