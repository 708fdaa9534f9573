#include "games/road_runners/blocky_snake/blocky_snake.h"

#include "core/state/local_prefs.h"
#include "engine/draw/camera.h"
#include "games/road_runners/blocky_snake/home.h"
#include "games/road_runners/road_kit/levels.h"
#include "games/road_runners/road_kit/road.h"

namespace road_runners::blocky_snake {

namespace {
constexpr float behindCamera = 2;
constexpr int milestone = 100;  // metres
constexpr int fewestAlike = 1, mostAlike = 4;
constexpr float pauseCount = 3;  // seconds
constexpr float musicFade = 0.5f;
const Color shieldColor = Color::hex(0x3FC8F0);

constexpr const char* BESTSCORE = "B_S_BESTSCORE";

std::vector<Pool> poolsOf(const std::vector<Ref<Object>>& templates) {
    std::vector<Pool> pools;
    for (auto& one : templates) pools.emplace_back(one);
    return pools;
}
}  // namespace

// ---- The road

void B_S_IngameManager::created() {
    IngameManager::created();
    shell().settingsHoldTime = false;  // shield and magnet wear off meanwhile
    const B_S_EnvironmentPack& pack = chosenEnvironment(environmentPacks);
    grounds = Pool(pack.groundTemplate);
    leftWalls = poolsOf(pack.listLeftWallTemplate);
    rightWalls = poolsOf(pack.listRightWallTemplate);
    obstacles = poolsOf(pack.listObstacleTemplate);
    blocks = poolsOf(blockTemplates);
    copy(chosenSkin()->body, bodyPartAdderTemplate->get<B_S_BodyPartAdder>()->look)
        ->setLocalPosition(Vec3(0));
    adders = Pool(bodyPartAdderTemplate);
    coins = Pool(coinTemplate);
    showAsShield(chosenSkin()->body, shieldTemplate->child(0), shieldColor);
    shields = Pool(shieldTemplate);
    magnets = Pool(magnetTemplate);
    texts = Pool(fadingTextTemplate);
    milestones = Pool(milestoneTemplate);
}

void B_S_IngameManager::begin(int level) {
    IngameManager::begin(level);
    around = showAround(chosenEnvironment(environmentPacks));
    CurrentScore = 0;
    growHarder();
    nextGroundPos = {0, 0, firstGroundZPos};
    for (int i = 0; i < firstEmptyGround + nextNormalGround; i++) CreateGround(i >= firstEmptyGround);
}

void B_S_IngameManager::growHarder() {
    const auto most = [&](int min, int max, int step, int amount) {
        return int(grown(float(min), float(max), step, float(amount), CurrentScore));
    };
    currentBodyPartAdderNumber =
        most(minBodyPartAdder, maxBodyPartAdder, scoreToIncreaseBodyPartAdder, bodyPartAdderIncreaseAmount);
    currentBlockNumber = most(minBlock, maxBlock, scoreToIncreaseBlock, blockIncreaseAmount);
    currentObstacleNumber = most(minObstacle, maxObstacle, scoreToIncreaseObstacle, obstacleIncreaseAmount);
}

void B_S_IngameManager::CreateGround(bool isCreateObjects) {
    B_S_GroundController& ground = *grounds.take(nextGroundPos)->get<B_S_GroundController>();
    if (isCreateObjects) CreateObjects(ground);
    raiseWalls(ground);
    const int start = int(nextGroundPos.z - ground.size().z / 2), end = start + int(ground.size().z);
    if (const int metres = end / milestone * milestone; metres > std::max(start, 0))
        milestones.take({0, 0, metres})->getBelow<WorldText>()->text = FloatToMeters(float(metres));
    nextGroundPos.z += ground.size().z;
}

// The same ones for a while, so that a long road leads through one quarter after the other.
void B_S_IngameManager::raiseWalls(const B_S_GroundController& ground) {
    if (wallsAlike-- <= 0) {
        wallsAlike = randomInt(fewestAlike, mostAlike);
        leftKind = randomInt(0, int(leftWalls.size()));
        rightKind = randomInt(0, int(rightWalls.size()));
    }
    leftWalls.at(leftKind).take(ground.GetLeftPos());
    rightWalls.at(rightKind).take(ground.GetRightPos());
}

void B_S_IngameManager::CreateObjects(const B_S_GroundController& ground) {
    std::vector<Vec3> free;
    const auto offer = [&](std::vector<Vec3> points) { free = shuffled(std::move(points)); };
    const auto lay = [&](int count, const std::function<void(Vec3)>& create) {
        for (; count > 0 && !free.empty(); count--) {
            create(ground.object().position() + free.back());
            free.pop_back();
        }
    };
    offer(ground.itemPoints);
    lay(drawn(0, currentBodyPartAdderNumber), [&](Vec3 place) {
        adders.take(place)->get<B_S_BodyPartAdder>()->InitValues(
            GetRandomBodyPartNumber(listBodyPartAdderConfig, CurrentScore));
    });
    lay(drawn(minCoin, maxCoin), [&](Vec3 place) { coins.take(place); });
    lay(randomFloat() <= shieldFrequency, [&](Vec3 place) { shields.take(place); });
    lay(randomFloat() <= magnetFrequency, [&](Vec3 place) { magnets.take(place); });
    offer(ground.blockPoints);
    lay(drawn(0, currentBlockNumber), [&](Vec3 place) {
        const B_S_BlockType type = RandomAvailableBlockType(listBlockConfig, CurrentScore);
        CreateBlock(place, type, GetBlockNumber(listBlockConfig, type));
    });
    offer(ground.obstaclePoints);
    lay(drawn(0, currentObstacleNumber), [&](Vec3 place) { CreateObstacle(place); });
}

void B_S_IngameManager::CreateBlock(Vec3 place, B_S_BlockType type, int number) {
    blocks.at(size_t(type)).take(place)->get<B_S_BlockController>()->InitValues(number);
}

void B_S_IngameManager::CreateObstacle(Vec3 place) {
    pick(obstacles).take(place, turnAbout({0, 1, 0}, float(randomInt(0, 360))));
}

// Coins, shields and magnets look after themselves.
bool B_S_IngameManager::leftBehind(const Object& thing) const {
    return thing.position().z < cameraControl->object().position().z - behindCamera;
}

void B_S_IngameManager::sweep() {
    const auto clear = [&](Pool& pool) {
        for (auto& one : pool.inUse())
            if (leftBehind(*one)) pool.giveBack(one);
    };
    clear(adders);
    clear(milestones);
    for (auto* pools : {&obstacles, &blocks})
        for (Pool& pool : *pools) clear(pool);
    for (auto& ground : grounds.inUse()) {
        const float length = ground->get<B_S_GroundController>()->size().z;
        if (ground->position().z + length / 2 > cameraControl->object().position().z - behindCamera) continue;
        for (auto* pools : {&leftWalls, &rightWalls})
            for (Pool& pool : *pools)
                for (auto& wall : pool.inUse())
                    if (wall->position().z <= ground->position().z) pool.giveBack(wall);
        grounds.giveBack(ground);
        CreateGround(true);
    }
}

// ---- Play

void B_S_IngameManager::PlayingGame() {
    IngameManager::PlayingGame();
    if (IsRevived) sounds->ResumeMusic();
    else sounds->PlayMusic(EnvironmentIndex, musicFade);
    grows = true;
    snake->live();
}

void B_S_IngameManager::frame() {
    IngameManager::frame();
    currentDistanceTxt->text = FloatToMeters(std::max(snake->object().position().z, 0.0f));
    if (paused() || !playing()) return;
    if (grows) growHarder();
    snake->move();
    around->setPosition({0, 0, snake->object().position().z});
    sweep();
}

// While the settings are open, and until three have been counted after them.
bool B_S_IngameManager::paused() {
    if (state() == IngameState::Playing && !running() && snake->living()) {
        enter(IngameState::Pause);
        sounds->PauseMusic();
        grows = false;
    }
    if (state() != IngameState::Pause) return false;
    unPauseCountDownTxt->object().setOn(running());
    if (!running()) {
        goesOnIn = pauseCount;
        return true;
    }
    unPauseCountDownTxt->text = std::to_string(int(std::ceil(goesOnIn)));
    if ((goesOnIn -= frameTime()) > 0) return true;
    unPauseCountDownTxt->object().setOn(false);
    magnetMode->panel->setOn(false);  // the magnet itself goes on
    enter(IngameState::Playing);
    sounds->ResumeMusic();
    return false;
}

void B_S_IngameManager::AddCurrentScore(int amount) {
    CurrentScore += amount;
    showScore(CurrentScore);
    if (LocalPrefs::GetInt(BESTSCORE) < CurrentScore) LocalPrefs::SetInt(BESTSCORE, CurrentScore);
}

void B_S_IngameManager::collected(B_S_BodyPartAdder& adder) {
    for (int i = 0; i < adder.GetAddedBodyPart(); i++) snake->AddBodyPart();
    snake->ScaleAllBodies();
    play(sounds->collectBody);
}

void B_S_IngameManager::pickedUp(ItemController& item) {
    switch (item.itemType) {
        case ItemController::ItemType::COIN:
            return IngameManager::pickedUp(item);
        case ItemController::ItemType::MAGNET:
            play(sounds->enableMagnetMode);
            return magnetMode->start(snake->magnetModeTime);
        case ItemController::ItemType::SHIELD:
            play(sounds->enableShield);
            if (!snake->IsImmortal()) snake->EnableAllShields();
    }
}

// ---- Effects

void B_S_IngameManager::CreateBlockExplode(B_S_BlockType type, Vec3 place) {
    Particles& effect = *blockExplodeEffects.at(size_t(type));
    effect.object().setPosition(place);
    effect.play();
    play(sounds->destroyBlock);
}

void B_S_IngameManager::CreateBodyPartExplode(Vec3 place) {
    bodyPartExplode->object().setPosition(place);
    bodyPartExplode->play();
}

void B_S_IngameManager::CreateFadingText(Vec3 place, B_S_BlockType type) {
    for (const B_S_FadingTextConfig& one : listFadingTextConfig)
        if (one.blockType == type)
            return texts.take(place, mainCamera()->object().turn())
                ->get<B_S_FadingTextController>()
                ->SetTextAndMoveUp(pick(one.texts), textMovingUpSpeed, one.textColor);
}

// ---- The end

void B_S_IngameManager::GameOver() {
    sounds->StopMusic();
    IngameManager::GameOver();
}

void B_S_IngameManager::leaving(bool toStartPage) {
    if (toStartPage) IngameManager::leaving(true);
    else openThrough("Ingame", chosenEnvironment(environmentPacks).background);
}

}  // namespace road_runners::blocky_snake
