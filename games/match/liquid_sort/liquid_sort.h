#pragma once
// Liquid sort: test tubes of mixed colours are poured into each other until each holds only one. A tap lifts
// a tube, the next one says where it pours.
#include "engine/draw/sprite.h"
#include "engine/ui/parts/level_grid.h"
#include "engine/world/content.h"
#include "engine/world/signal.h"
#include "games/kit/whole_view.h"
#include "games/match/liquid_sort/tube.h"

namespace match::liquid_sort {

// One level: its rack of tubes, the lifted one, and the win.
class ColorSortPuzzleGameManager : public Component {
public:
    Ref<ColorSortPuzzleTubeController> tubeTemplate;
    Ref<Object> level;  // the tubes' parent
    Ref<Sprite> rack;
    Ref<WholeView> view;
    Sound liftClip, putClip;
    Signal<> onWin;

    std::vector<Ref<ColorSortPuzzleTubeController>> tubesInGame;
    Ref<ColorSortPuzzleTubeController> selectedTube;

    void begin(const pouring::Tubes& tubes);
    pouring::Tubes contents() const;
    void TubeClicked(ColorSortPuzzleTubeController& tube);
    void pourEnded();

    FIELDS(tubeTemplate, level, rack, view, liftClip, putClip, onWin)

private:
    void testWin();

    bool islevelStart = true, isGameOver = false;
    bool poured = false;
};

// The list of levels and the ways between them. Each way opens the scene anew.
class ColorSortPuzzleLevelHandler : public Component {
public:
    static inline int currentLevel = -1;  // -1: the list

    Data<std::vector<pouring::Tubes>> Levels;
    Ref<ColorSortPuzzleGameManager> manager;
    Ref<LevelGrid> MainPanel;
    Ref<Object> Go, playPage, settings, Win;
    Ref<Text> levelText;

    void SceletLevel(int i);
    void chooseTile(int number) { SceletLevel(number - 1); }
    void Next();
    void Restart() { SceletLevel(currentLevel); }
    void Home() { SceletLevel(-1); }
    void Play() { Go->setOn(currentLevel >= 0); }
    void Pause() { Go->setOn(false); }
    void showWin();

    void started() override;
    FIELDS(Levels, manager, MainPanel, Go, playPage, settings, Win, levelText, chooseTile, Next, Restart,
           Home, Play, Pause, showWin)

private:
    void ShowLevelHome();
    int levelAfter(int index) const { return (index + 1) % int(Levels->size()); }
};

}  // namespace match::liquid_sort
