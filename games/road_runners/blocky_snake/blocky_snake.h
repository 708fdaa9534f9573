#pragma once
// Blocky snake: a snake of parcels runs along a road that never ends. Each point costs it a parcel, so it
// looks for more of them on the way.
#include "engine/draw/particles.h"
#include "games/road_runners/blocky_snake/pieces.h"
#include "games/road_runners/blocky_snake/skins.h"
#include "games/road_runners/blocky_snake/snake.h"
#include "games/road_runners/blocky_snake/sounds.h"
#include "games/road_runners/road_kit/ingame.h"
#include "games/road_runners/road_kit/items.h"

namespace road_runners::blocky_snake {

class B_S_IngameManager : public IngameManager {
public:
    static inline int EnvironmentIndex = 0;  // chosen at home, for as long as the app runs

    int firstEmptyGround = 5, nextNormalGround = 5;
    float firstGroundZPos = -5;

    // The most of each on one stretch of road, never quite reached; it grows with the score.
    int minBodyPartAdder = 2, maxBodyPartAdder = 8;
    int scoreToIncreaseBodyPartAdder = 30, bodyPartAdderIncreaseAmount = 1;
    int minBlock = 5, maxBlock = 13, scoreToIncreaseBlock = 30, blockIncreaseAmount = 1;
    int minObstacle = 3, maxObstacle = 13, scoreToIncreaseObstacle = 30, obstacleIncreaseAmount = 1;
    int minCoin = 0, maxCoin = 5;
    float shieldFrequency = 0.15f, magnetFrequency = 0.01f;
    float textMovingUpSpeed = 10;

    std::vector<B_S_BlockConfig> listBlockConfig;
    std::vector<B_S_BodyPartAdderConfig> listBodyPartAdderConfig;
    std::vector<B_S_FadingTextConfig> listFadingTextConfig;

    std::vector<Ref<B_S_EnvironmentPack>> environmentPacks;
    std::vector<Ref<Object>> blockTemplates;          // by type
    std::vector<Ref<Particles>> blockExplodeEffects;  // by type
    Ref<Particles> bodyPartExplode;
    Ref<Object> bodyPartAdderTemplate, coinTemplate, shieldTemplate, magnetTemplate, fadingTextTemplate;
    Ref<Object> milestoneTemplate;  // every hundred metres

    Ref<B_S_PlayerController> snake;
    Ref<B_S_CameraController> cameraControl;
    Ref<B_S_SoundManager> sounds;
    Ref<Text> currentDistanceTxt;
    Ref<Text> unPauseCountDownTxt;  // 3, 2, 1 after a pause
    Ref<ModePanel> magnetMode;

    int CurrentScore = 0;
    void AddCurrentScore(int amount);

    void CreateBlock(Vec3 place, B_S_BlockType type, int number);
    void CreateObstacle(Vec3 place);
    void collected(B_S_BodyPartAdder& adder);
    void CreateBlockExplode(B_S_BlockType type, Vec3 place);
    void CreateBodyPartExplode(Vec3 place);
    void CreateFadingText(Vec3 place, B_S_BlockType type);
    void play(const Sound& sound, float pitch = 1) { sounds->sfxSource->playOnce(sound, 1, pitch); }

    void PlayingGame() override;
    void GameOver() override;
    int score() const override { return CurrentScore; }
    void pickedUp(ItemController& item) override;
    bool magnetic() const override { return magnetMode->lasts(); }
    bool leftBehind(const Object& thing) const override;

    void created() override;
    void begin(int level) override;
    void frame() override;
    void leaving(bool toStartPage) override;
    FIELDS_OF(IngameManager, firstEmptyGround, nextNormalGround, firstGroundZPos, minBodyPartAdder,
              maxBodyPartAdder, scoreToIncreaseBodyPartAdder, bodyPartAdderIncreaseAmount, minBlock, maxBlock,
              scoreToIncreaseBlock, blockIncreaseAmount, minObstacle, maxObstacle, scoreToIncreaseObstacle,
              obstacleIncreaseAmount, minCoin, maxCoin, shieldFrequency, magnetFrequency, textMovingUpSpeed,
              listBlockConfig, listBodyPartAdderConfig, listFadingTextConfig, environmentPacks,
              blockTemplates, blockExplodeEffects, bodyPartExplode, bodyPartAdderTemplate, coinTemplate,
              shieldTemplate, magnetTemplate, fadingTextTemplate, milestoneTemplate, snake, cameraControl,
              sounds, currentDistanceTxt, unPauseCountDownTxt, magnetMode)

private:
    bool paused();
    void growHarder();
    void CreateGround(bool isCreateObjects);
    void CreateObjects(const B_S_GroundController& ground);
    void raiseWalls(const B_S_GroundController& ground);
    void sweep();

    Pool grounds, adders, coins, shields, magnets, texts, milestones;
    std::vector<Pool> leftWalls, rightWalls, obstacles, blocks;
    int wallsAlike = 0, leftKind = 0, rightKind = 0;  // for so many more stretches of road
    Vec3 nextGroundPos{0};
    Ref<Object> around;
    int currentBodyPartAdderNumber = 0, currentBlockNumber = 0, currentObstacleNumber = 0;
    bool grows = true;  // until the first pause
    float goesOnIn = 0;
};

}  // namespace road_runners::blocky_snake
