#pragma once
// The jigsaw games: a picture in 6 to 384 pieces, each worth a point once all are in place.
#include "engine/draw/particles.h"
#include "engine/media/sound.h"
#include "engine/ui/dropdown.h"
#include "engine/world/content.h"
#include "engine/world/signal.h"
#include "games/kit/kit_game.h"
#include "games/theme/collage/collage.h"
#include "games/theme/jigsaw/base/jigsaw_puzzle.h"

namespace theme::jigsaw {

// The board of both games: pieces light up, click and sparkle.
class DemoJigsawPuzzle : public JigsawPuzzle {
public:
    Ref<Sprite> mat;  // under all pieces, which would be hard to see on a landscape
    Ref<SoundSource> sound;
    Sound pickSound, dropSound, linkSound, placeSound;
    Ref<Particles> sparks, confetti;
    Signal<> solved;

    void lateFrame() override;
    FIELDS_OF(JigsawPuzzle, mat, sound, pickSound, dropSound, linkSound, placeSound, sparks, confetti)

protected:
    void PuzzleStart() override { fitCamera(); }
    void ActivatePiece(JigsawPiece& piece) override;
    void DeactivatePiece(JigsawPiece& piece) override;
    void PiecePlaced(JigsawPiece& piece) override;
    void PuzzleSolved(int moves, float seconds) override;
    void SnappedOutside(JigsawPiece& piece, const std::vector<Ref<JigsawPiece>>& linked) override;

private:
    void fitCamera() const;

    Sound due;  // one for a whole group, and only the last step of a release
};

// What the plain game and the theme's have in common.
class JigsawGame : public KitGame {
public:
    Ref<DemoJigsawPuzzle> jigsawPuzzle;

    void created() override;
    void begin(int level) override;
    FIELDS_OF(KitGame, jigsawPuzzle)

protected:
    virtual Picture choosePicture() const { return {}; }
};

class JigsawDemo : public JigsawGame {
public:
    Data<std::vector<collage::Collage>> TextureList;
    Ref<Dropdown> DropdownSkin;

    void created() override;
    FIELDS_OF(JigsawGame, TextureList, DropdownSkin)

protected:
    Picture choosePicture() const override;
};

class ThemJigsawDemo : public JigsawGame {
public:
    FIELDS_OF(JigsawGame)

protected:
    Picture choosePicture() const override;
};

}  // namespace theme::jigsaw
