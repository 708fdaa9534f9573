#pragma once
// Path god: stones float in a zigzag up through the clouds. Each jump goes to the left or to the right, and
// only one of them leads on.
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/world/pool.h"
#include "games/action/path_god/scenery.h"
#include "games/kit/kit_game.h"

namespace action::path_god {

class PathGod_GameManager : public KitGame {
public:
    float nextXPos = 0.554f, nextYPos = 0.645f;    // from stone to stone
    Ref<Object> platform;                          // template; what may lie on a stone is off
    Ref<Object> puff;                              // where thorns prick
    std::vector<Picture> platformThemeSpriteList;  // one is played in, and its season begins
    Ref<Scenery> scenery;
    std::vector<Picture> ornaments;  // on some stones: for each theme
    std::vector<Picture> skinBGSpriteList;
    Ref<Image> Image_Skin, overFigure;  // on the start page, and on the one at the end
    Ref<Object> player;
    Ref<Sprite> look;
    Ref<Object> edge;  // template: makes it stand out from any sky
    Ref<Object> view;
    Ref<Text> TextGameCoin;
    Sound jumpSound, death, diamondSound;

    void RightLeftJump(bool right);
    void TopBownSkin(bool isNext);

    int score() const { return GameScore; }
    float fallTime() const { return FallTime; }
    bool nextIsRight() const;

    void created() override;
    void begin(int level) override;
    void ended(bool won) override;
    void frame() override;
    FIELDS_OF(KitGame, nextXPos, nextYPos, platform, puff, platformThemeSpriteList, scenery, ornaments,
              skinBGSpriteList, Image_Skin, overFigure, player, look, edge, view, TextGameCoin, jumpSound,
              death, diamondSound, RightLeftJump, TopBownSkin)

private:
    struct Stone {
        Ref<Object> object;
        Vec2 place{0};
        float left = 0;  // seconds until it crumbles
        bool hasSpikes = false, hasDiamond = false, isGone = false;
    };
    void DecidePath();
    void place(bool isSpecial);
    Stone put(Vec2 place);
    void moveOn(Vec2& place, bool left) const;
    void land();
    void die(bool pricked);
    void crumble(float seconds);
    void AddGameScore();
    void follow(float seconds);

    Pool stones;
    std::vector<Stone> path;   // from the one that the figure stands on
    std::vector<Stone> aside;  // of branches that lead nowhere
    size_t theme = 0;
    Vec2 next{0}, nextAside{0};
    int spawnPlatformCount = 0, forkSteps = 0;
    bool isLeftSpawn = false, isFork = false;
    int GameScore = 0, GameDiamond = 0, skin = 0;
    float FallTime = 7;
    bool isjump = false, IsPlayMove = false, isOver = false;
    Vec2 speed{0};  // of the camera
};

}  // namespace action::path_god
