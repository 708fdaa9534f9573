#pragma once
// The shell of all theme games: it waits for the theme's sprites, and a companion comments on the end. Its
// screen is the template ui/theme-game.
#include "games/kit/game_shell.h"

namespace theme {

class ThemeCanvasCtr : public GameShell {
public:
    Ref<Object> OverType;  // a banner for each kind of end: won, lost, neither

    void ButtonStart() { play(); }
    void ButtonSet() { openSettings(); }
    void ButtonLoadScene(bool isMain) { leave(isMain); }
    void ToggleMusicSet(bool muted) { setSound(muted); }
    void GameOver(int kind, int score);

    void created() override;
    void end(double points, std::optional<bool> won) override {
        GameOver(!won ? 2 : *won ? 0 : 1, int(points));
    }
    FIELDS_OF(GameShell, OverType, ButtonStart, ButtonSet, ButtonLoadScene, ToggleMusicSet)

protected:
    Task<bool> prepare() override;
};

// How a game ended that is won or lost in theme courses alone.
std::optional<bool> inThemes(bool won);

}  // namespace theme
