#pragma once
// The gomoku board as it is seen and tapped.

#include "engine/media/sound.h"
#include "engine/ui/graphic.h"
#include "games/board/gomoku/gobang_game.h"
#include "games/kit/winner_page.h"

namespace board::gomoku {

class GobangChessBoard : public Component {
public:
    static constexpr bool onRectangle = true;

    float spacing = 68;
    Ref<Object> parent;     // where the stones go
    Ref<Object> lastStone;  // its mark
    // One for black and one for white.
    std::vector<Ref<Object>> stones;         // templates
    std::vector<Ref<OpacityGroup>> players;  // at the sides: who is to move is bright
    std::vector<Ref<Object>> people;         // on the start overlay: whom the child plays
    std::vector<Ref<WinnerPage>> winners;
    Sound placed, won, lost;

    GobangGame game;

    void Hiding() { game.Hiding(); }
    void RetractChess() { game.RetractChess(); }

    void started() override;
    void pointerDown(const Pointer& pointer) override;
    void frame() override;
    void lateFrame() override;
    FIELDS(spacing, parent, lastStone, stones, players, people, winners, placed, won, lost, Hiding,
           RetractChess)

private:
    void GameEnd();
    Vec2 place(GobangPoint point) const;

    std::optional<GobangPoint> tapped;
    GobangGrid shown;
    std::array<Ref<Object>, 225> standing;  // in the order of the grid's points
    bool ended = false;
};

}  // namespace board::gomoku
