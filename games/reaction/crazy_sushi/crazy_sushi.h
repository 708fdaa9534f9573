#pragma once
// An octopus has one throw in each level: its toy blade must meet every sushi ball.
#include "engine/media/sound.h"
#include "engine/ui/parts/level_grid.h"
#include "engine/world/content.h"
#include "games/kit/kit_game.h"
#include "games/reaction/crazy_sushi/level.h"
#include "games/reaction/crazy_sushi/pieces.h"

namespace reaction::crazy_sushi {

class CrazySGameControl : public KitGame {
public:
    static inline Ref<CrazySGameControl> Instance;

    Data<std::vector<Level>> ListLevel;
    Ref<Object> ParentLevel;
    Ref<Object> blade, tray, arm, wheel, stick, pour;  // the templates of a level's pieces
    Ref<LevelGrid> PanelBtMenu;
    Ref<Object> btNext, btOnceMore, btAgain;  // the last after a loss
    Ref<Text> txtLevel;
    Ref<Sprite> chef;
    Ref<Image> overFace;
    Ref<Object> tips;  // of the arms with which it holds on
    Ref<Image> backdrop;
    std::vector<Picture> places;  // each page of levels has its own
    std::vector<Color> trayColors;
    std::vector<Picture> faces;  // waiting, glad, sorry
    Ref<SoundSource> AudioSource;
    Sound HitClip, BounceClip, throwSound;

    std::vector<Ref<CrazySBall>> ListBall;

    static int LevelPlay();  // from 0
    static int LevelLock();  // the highest one that is open

    void PlayNextLevel();
    void wasCut(CrazySBall& ball);
    void wasThrown();
    void bounced();
    void EndGame();  // the blade is lost
    void lay(const Level& level);

    void created() override { Instance = *this; }
    void started() override;
    void begin(int level) override;
    void ended(bool won) override;
    FIELDS_OF(KitGame, ListLevel, ParentLevel, blade, tray, arm, wheel, stick, pour, PanelBtMenu, btNext,
              btOnceMore, btAgain, txtLevel, chef, overFace, tips, backdrop, places, trayColors, faces,
              AudioSource, HitClip, BounceClip, throwSound, PlayNextLevel)

private:
    void CheckWin();
    void placeChef(const Level& level);
    void layTray(std::vector<Vec2> points, Color color);
    void holdFromBelow(const std::vector<Vec2>& points);

    int cuts = 0;  // by this throw
};

}  // namespace reaction::crazy_sushi
