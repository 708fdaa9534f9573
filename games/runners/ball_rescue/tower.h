#pragma once
// A level: the tower with the ball above it. Whatever layer breaks, the rest comes up.
#include "engine/draw/camera.h"
#include "engine/draw/daylight.h"
#include "engine/draw/material.h"
#include "engine/media/sound.h"
#include "games/runners/ball_rescue/ball.h"
#include "games/runners/ball_rescue/cage.h"
#include "games/runners/ball_rescue/cars.h"
#include "games/runners/ball_rescue/turning.h"

namespace runners::ball_rescue {

// Each ball brings its own colours.
struct BallRescueAmbientColorSet {
    Color ambientColorSet = Color::white, lightColorSet = Color::white;
    Color yuanhuan, toumingyuanhuan, dibuyuanhuan;  // ice, glass, and what the tower stands on
    Background sky;
    RECORD(ambientColorSet, lightColorSet, yuanhuan, toumingyuanhuan, dibuyuanhuan, sky)
};

class BallRescueGamePlay : public Component {
public:
    Ref<Object> m_RotateTransform, bottomObj;
    Ref<Object> around;  // the sea, which comes up with it
    std::vector<Ref<BallRescuePlatformObj>> gameObjs0;
    Ref<BallRescuePlatformObj> rewardGameObjs;
    int tier = 25;  // layers
    std::vector<BallRescueLevelMessage> levelMessage;
    LayerThings things;
    Ref<BallRescueBallController> ball;  // template
    Ref<BallRescueBallShadow> shadow;    // and what lies below it
    Ref<BallRescueTouchRotate> touch;

    Ref<Daylight> directional_Light;
    Ref<Camera> camera;
    std::vector<BallRescueAmbientColorSet> Colorset;  // by ball
    Material yuanhuan, toumingyuanhuan, dibuyuanhuan;
    Material stripe;                    // the ice of some layers
    std::vector<std::string> patterns;  // of one tower after the other, from below; s is a stripe

    Sound hitPlat, hitGlass, hitCoin, death, Win;
    Ref<Object> mark, ring;  // templates: where the ball landed, and a ring that spreads
    Ref<Particles> shatter, hitextrm, coinSparkle, Partical_win, deathBurst;

    Signal<int> scored;       // so many points
    Signal<Vec3, int> coins;  // that come from there
    Signal<> failed;
    Signal<bool> won;  // whether the cage is open
    Signal<> shown;    // the win has been seen

    void build(int currentLevel, bool isReward);
    void wear(int id);  // the ball of this number plays
    int ballId() const { return worn; }
    void setPlaying(bool plays);

    float standing() const { return float(m_tierList.size()) / float(tier); }

    void frame() override;
    FIELDS(m_RotateTransform, bottomObj, around, gameObjs0, rewardGameObjs, tier, levelMessage, things, ball,
           shadow, touch, directional_Light, camera, Colorset, yuanhuan, toumingyuanhuan, dibuyuanhuan,
           stripe, patterns, hitPlat, hitGlass, hitCoin, death, Win, mark, ring, shatter, hitextrm,
           coinSparkle, Partical_win, deathBurst)

    // To read.
    std::vector<Ref<BallRescuePlatformObj>> m_tierList;  // the last one lies under the ball
    Ref<BallRescueBallController> ballController;
    Ref<Object> player1;  // the freed ball, which comes along
    Ref<BallRescueLastPlatformObj> m_LastPlatformObj;

private:
    void add(const Ref<BallRescuePlatformObj>& model, const std::string& pattern);
    static BallRescueCarData& looksOf(int id);
    Ref<Object> makeBall(int id, Vec3 place, Ref<Object> parent = {});
    void SetCurrentColor(int id);

    void breakLayer(BallRescuePlatformObj& layer, Vec3 at, bool perfect);
    void NormalUp();
    void PerfectUp();
    void Up();
    void showSome();
    void stand(float height);
    void turnLast(size_t count);
    void empty();
    void finish(bool isLocked, float pause);

    void GetPa(Vec3 at, int id);
    void leaveMark(Vec3 at, int id);
    void GameOver();
    void spread(Color color, float size);

    BallRescueSpawnLevel m_Spawn;
    bool m_Reward = false, plays = false;
    int worn = 0, friendId = 0;
    int m_PerfectNum = 0, brokenInFall = 0;
    bool isUp = false;
    float upTimer = 0, currentPos = 0, targetPos = 0;  // heights
    float sinceRing = 0;
    std::vector<Ref<Object>> PintaiLizi;  // marks on the top layer
};

}  // namespace runners::ball_rescue
