#include "games/theme/jigsaw/jigsaw.h"

#include "engine/draw/camera.h"
#include "games/kit/game_shell.h"
#include "games/kit/stored_choice.h"
#include "games/theme/framework/theme_asset_load.h"
#include "games/theme/framework/theme_canvas_ctr.h"

namespace theme::jigsaw {

namespace {
constexpr Grid firstSize{3, 2};  // each level adds as many columns and rows again
constexpr float heldLight = 0.16f, placedLight = 0.04f, placedFlash = 0.6f, flashSeconds = 0.4f;
constexpr int sparksOfAPiece = 8;
constexpr float tabRoom = 0.35f, widestRoom = 0.4f;  // around the scattered pieces: in cells, and in units
constexpr float solvedView = 0.62f, zoomSpeed = 7;   // half the view as a part of the board
}  // namespace

// ---- The board

// As close as the scattered pieces allow: the smaller they are, the less room they take. The finished
// picture fills the screen.
void DemoJigsawPuzzle::fitCamera() const {
    const Vec2 reach = table.reach() + glm::min(table.cell() * tabRoom, widestRoom);
    Ref<Camera> camera = mainCamera();
    auto sizeFor = [&](Vec2 half) { return std::max(half.y, half.x / camera->aspect()); };
    if (puzzleMode != Mode::solved) camera->size = sizeFor(reach);
    else camera->size = mix(camera->size, sizeFor(boardSize * solvedView), zoomSpeed * frameTime());
    if (mat) mat->size = 2.0f * reach;
}

void DemoJigsawPuzzle::ActivatePiece(JigsawPiece& piece) {
    piece.face->flash = heldLight;
    due = pickSound;
}

void DemoJigsawPuzzle::DeactivatePiece(JigsawPiece& piece) {
    piece.face->flash = 0;
    due = dropSound;
}

void DemoJigsawPuzzle::PiecePlaced(JigsawPiece& piece) {
    change(*piece.face, piece.face->flash, placedLight, flashSeconds).from(placedFlash);
    sparks->object().setPosition(piece.object().position());
    sparks->emit(sparksOfAPiece);
    due = placeSound;
}

void DemoJigsawPuzzle::SnappedOutside(JigsawPiece&, const std::vector<Ref<JigsawPiece>>&) { due = linkSound; }

void DemoJigsawPuzzle::PuzzleSolved(int, float) {
    confetti->play();
    solved();
}

void DemoJigsawPuzzle::lateFrame() {
    if (!pieces.empty()) fitCamera();
    if (due) sound->playOnce(std::exchange(due, {}));
}

// ---- The games

void JigsawGame::created() {
    jigsawPuzzle->solved.add(*this, [this] { end(jigsawPuzzle->size.count(), inThemes(true)); });
}

void JigsawGame::begin(int level) {
    level = std::clamp(level, 0, shell().levels - 1);
    jigsawPuzzle->size = {firstSize.columns * (level + 1), firstSize.rows * (level + 1)};
    jigsawPuzzle->image = choosePicture();
}

void JigsawDemo::created() {
    JigsawGame::created();
    DropdownSkin->setOptions(namesOf(*TextureList));
}

Picture JigsawDemo::choosePicture() const {
    return TextureList->at(DropdownSkin->chosen).compose(jigsawPuzzle->size.columns);
}

Picture ThemJigsawDemo::choosePicture() const { return pick(ThemeAssetLoad::Instance->GameAsset); }

}  // namespace theme::jigsaw
