#pragma once
// Ball chain: the child shoots coloured balls into a chain that rolls towards a hole, and three of a colour
// vanish. This is the play scene.
#include "engine/draw/line.h"
#include "engine/media/sound.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/world/content.h"
#include "games/kit/kit_game.h"
#include "games/match/ball_chain/ball_looks.h"
#include "games/match/ball_chain/chain.h"

namespace match::ball_chain {

struct ZoomerGameData {
    static constexpr const char* skinKey = "ZoomerSkin";
    static inline int LevelIndex = 0;
};

struct Theme {
    std::string Name;
    std::string picture;  // by its name, so that only the chosen one is decoded
    Color rim, groove;
    RECORD(Name, picture, rim, groove)
};

class ZoomerGameManager : public KitGame {
public:
    static inline Ref<ZoomerGameManager> Instance;

    std::vector<Picture> ballTypeSpriteList;  // in the order of the types
    Ref<Object> ballTemplate, ballParent;
    Ref<Object> backButton;  // on the end page, after a loss
    Chain chain;

    Picture GetSpriteByBallType(ZoomerBallType type) const;
    void StartBack();

    void created() override;
    void started() override;
    void begin(int level) override {}
    void frame() override;
    void ended(bool won) override { backButton->setOn(!won); }
    FIELDS_OF(KitGame, ballTypeSpriteList, ballTemplate, ballParent, backButton, StartBack)

private:
    void showChain();

    BallLooks balls;
};

// Lays out the chosen level in the chosen theme.
class ZoomerGameSceneConfig : public Component {
public:
    Data<std::vector<Course>> mapConfigArr;
    Data<std::vector<Theme>> zhutiSpriteArr;
    Ref<ZoomerGameManager> gameManager;
    Ref<Image> zhuti;
    Ref<Object> shooter, cave, hole;
    Ref<Line> rim, groove, arrows;
    std::vector<Ref<Text>> levelTexts;

    void created() override;
    FIELDS(mapConfigArr, zhutiSpriteArr, gameManager, zhuti, shooter, cave, hole, rim, groove, arrows,
           levelTexts)
};

// Turns to the finger while it is down, and fires when it is lifted.
class ZoomerShooter : public Component {
public:
    Ref<Sprite> shootBall;
    Ref<Object> body;
    ZoomerBallType curBallType{};

    void RefrashBallType();
    void Shoot();

    void started() override { RefrashBallType(); }
    void frame() override;
    FIELDS(shootBall, body)
};

class ZoomerShootBallManager : public Component {
public:
    static inline Ref<ZoomerShootBallManager> Instance;

    Ref<Object> shotTemplate;
    std::vector<ZoomerShootBall> shootBallList;

    void Shoot(ZoomerBallType type, const Object& launcher);

    void created() override;
    void frame() override;
    void lateFrame() override;
    FIELDS(shotTemplate)

private:
    BallLooks shots;
    int fired = 0;
};

class ZoomerFXManager : public Component {
public:
    static inline Ref<ZoomerFXManager> Instance;

    Ref<Object> effect;
    std::vector<Color> colors;  // in the order of the balls' types

    void ShowDestroyFX(Vec2 pos, ZoomerBallType type);

    void created() override;
    FIELDS(effect, colors)

private:
    Pool destroyFXPool;
};

class ZoomerSoundManager : public Component {
public:
    static inline Ref<ZoomerSoundManager> Instance;

    std::vector<Sound> audioClips;

    void Play(const std::string& clipName);

    void created() override { Instance = *this; }
    FIELDS(audioClips)
};

}  // namespace match::ball_chain
