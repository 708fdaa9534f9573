/*
 * Runs a game from the countdown through the rounds to the end page, with its coins, the nest's
 * points and what the child selects. frame() drives it: the countdown leads to HandleRound(),
 * which starts the spawning, and once enough monsters are finished the next round begins or the
 * game is won. Monsters and effects are taken from pools by the name of their template. Other
 * classes reach the controller through game(), so created() must have set Instance before they do.
 */
#include "games/action/chicken_defence/chicken_defence.h"

#include "engine/base/format.h"
#include "engine/ui/parts/motions.h"
#include "engine/ui/parts/stars.h"
#include "games/action/chicken_defence/map.h"
#include "games/action/chicken_defence/screens.h"
#include "games/action/chicken_defence/towers.h"
#include "games/kit/game_shell.h"
#include "games/kit/sound_named.h"

namespace action::chicken_defence {

namespace {
constexpr int coinsAtStart = 1000, fullNest = 10;
constexpr float countdownTime = 3, readyTime = 3.5f;
constexpr float effectTime = 1, finalWaveTime = 2;
constexpr float idlesEvery = 3;  // the chick, while nothing has reached it
constexpr float sadTime = 2;
constexpr float buttonsApart = 1.5f;
}  // namespace

// 12 becomes "1  2".
std::string roundText(int round) { return std::to_string(round / 10) + "  " + std::to_string(round % 10); }

// ---- A game

void PeotectChickenGameController::created() {
    Instance = *this;
    playerManager.ReadData();
}

void PeotectChickenGameController::begin(int) {
    coin = coinsAtStart;
    shell().place->picture = places[stage().ground()];
    // Two pictures for each cloud, the blue stage's first: cloud 1 takes picture 2 there and 3
    // elsewhere.
    for (size_t i = 0; i < cloudImages.size(); i++)
        cloudImages[i]->picture = cloudSprites[2 * i + !stage().isBlue];
    mapMaker->LoadMap(stage());
    const std::vector<int>& ids = stage().mTowerIDList;
    for (size_t i = 0; i < ids.size(); i++) {
        Ref<Object> button = copy(*templates->find("Btn_TowerBuild" + std::to_string(ids[i])), towerListGo);
        // Centres the row: three buttons stand at -1.5, 0 and 1.5.
        button->setLocalPosition({(float(i) - float(ids.size() - 1) / 2) * buttonsApart, 0, 0});
    }
    // Half a second passes before the first number shows, as startUI appears from 3 seconds down.
    countdown = readyTime;
    // Adding nothing just refreshes the texts.
    ChangeCoin(0);
}

void PeotectChickenGameController::ended(bool won) {
    hasWon = won;
    isOver = true;
    const int state = GetCarrotState(carrotHp);
    // The rating counts from 1, the pictures from 0; the last picture is for a loss.
    img_Carrot->picture = won ? carrotSprites[size_t(state - 1)] : carrotSprites.back();
    tex_CurrentLevel->text =
        formatText(won ? "关卡：<color=yellow>{0}</color>" : "关卡：{0}", currentStage + 1);
    overRoundCount->text = tex_roundCount->text;
    overTotalCount->text = tex_TotalCount->text;
    if (!won) return;
    shell().wonSign->get<Stars>()->set(starsFor(state));
    playerManager.won(currentStage, carrotHp);
    again->text = isLastLevel() ? "选关卡" : "下一关";
}

// ---- The ways out

void PeotectChickenGameController::Replay() {
    screens().ChangeSceneState([this] { shell().leave(false); });
}

void PeotectChickenGameController::ContinuesGame() {
    if (!hasWon) return Replay();
    if (isLastLevel()) return ChooseOtherLevel();
    // It is static, so the choice outlasts the restart, and stage() then gives the next level.
    currentStage++;
    screens().GameLoadPanel->setOn(true);
    Replay();
}

void PeotectChickenGameController::ChooseOtherLevel() {
    screens().ChangeSceneState([this] {
        PeotectChickenStartLoadPanel::leadsToLevels = true;
        shell().leave(true);
    });
}

// Creates the pool when a name is first asked for and takes from the same one afterwards. The name
// must be that of a template.
Ref<Object> PeotectChickenGameController::GetObjectResource(const std::string& name, Vec3 place) {
    const Pool::Rules rules{.pick = Pool::Pick::lastReturned};
    return pools.try_emplace(name, templates->find(name), mapMaker->object(), rules)
        .first->second.take(place);
}

// The caller need not keep the effect: its pool takes it back after a second.
void PeotectChickenGameController::showEffect(const std::string& name, Vec3 place) {
    Ref<Object> effect = GetObjectResource(name, place);
    pools.at(name).giveBackAfter(effect, effectTime);
}

void PeotectChickenGameController::PlayEffectMusic(const std::string& name) const {
    playOnce(soundNamed(AudioClips, name));
}

void PeotectChickenGameController::ChangeCoin(int by) {
    coin += by;
    showScore(coin);
    tex_roundCount->text = roundText(currentRound + 1);
    tex_TotalCount->text = "/" + std::to_string(stage().roundInfo.size());
}

// Leaves spawnPeriod alone, which CreateMonster() sets from the speed.
void PeotectChickenGameController::ChangeGameSpeed() {
    if (!running()) return;
    gameSpeed = gameSpeed == 1 ? 2 : 1;
    speedSign->setOn(gameSpeed == 2);
}

void PeotectChickenGameController::DecreaseHP() {
    if (!running()) return;
    PlayEffectMusic("Crash");
    // Taken off before the nest is redrawn, because UpdateCarrotUI() reads the new number.
    carrotHp--;
    mapMaker->Carrot->get<PeotectChickenCarrot>()->UpdateCarrotUI();
    if (carrotHp <= 0) end(currentStage + 1, false);
}

// ---- Rounds

void PeotectChickenGameController::frame() {
    if (!running()) {
        wasResting = true;
        return;
    }
    // After a rest a full interval begins anew at the present speed, half a second when it is 2.
    // The flag is cleared even when the round has no monster left to send.
    if (std::exchange(wasResting, false) && creatingMonster) CreateMonster();
    if (countdown > 0) return countDown();
    const std::vector<int>& ids = stage().roundInfo[size_t(currentRound)].mMonsterIDList;
    // Counts the finished ones, not those sent out, so a round lasts until its last monster is
    // dealt with.
    if (killMonsterNum >= int(ids.size())) {
        // currentRound counts from 0, so the last round is one less than their number.
        if (currentRound + 1 == int(stage().roundInfo.size())) return end(currentStage + 1, true);
        currentRound++;
        if (currentRound + 1 == int(stage().roundInfo.size())) ShowFinalWaveUI();
        HandleRound();
    } else if (creatingMonster && (untilNext -= frameTime()) <= 0) InstantiateMonster();
}

// Keeping the time before and after the frame makes the sound play once, in the frame that crosses
// 3 seconds. The number is rounded up: 2.4 seconds left show "3".
void PeotectChickenGameController::countDown() {
    const float before = std::exchange(countdown, countdown - frameTime());
    if (before > countdownTime && countdown <= countdownTime) PlayEffectMusic("CountDown");
    startUI->object().setOn(countdown > 0 && countdown <= countdownTime);
    startUI->text = std::to_string(int(std::ceil(countdown)));
    if (countdown <= 0) HandleRound();
}

// Both counters must be back at 0 before the new round, or it would begin in the middle of its
// list or count as finished.
void PeotectChickenGameController::HandleRound() {
    mMonsterIDIndex = killMonsterNum = 0;
    CreateMonster();
    ChangeCoin(0);
}

// Also called after a rest, so it leaves mMonsterIDIndex alone and the round goes on where it
// stopped.
void PeotectChickenGameController::CreateMonster() {
    creatingMonster = true;
    untilNext = spawnPeriod = 1 / float(gameSpeed);
}

void PeotectChickenGameController::ShowFinalWaveUI() {
    PlayEffectMusic("Finalwave");
    finalWaveUI->setOn(true);
    round.add(after(finalWaveTime, [this] { finalWaveUI->setOn(false); }));
}

void PeotectChickenGameController::InstantiateMonster() {
    const std::vector<int>& ids = stage().roundInfo[size_t(currentRound)].mMonsterIDList;
    const Vec3 hole = deep(mapMaker->monsterPathPos.front(), -1);
    PlayEffectMusic("MonsterCreat");
    showEffect("CreateEffect", hole);
    GetObjectResource("MonsterTemplate", hole)
        ->get<PeotectChickenMonster>()
        ->setOut(ids[size_t(mMonsterIDIndex)]);
    // False once the last of the list is out; from then on frame() just waits for them to be
    // finished.
    creatingMonster = ++mMonsterIDIndex < int(ids.size());
    untilNext = spawnPeriod;
}

// ---- What the child chooses

void PeotectChickenGameController::deselect() {
    // Forgets the cell before hiding it, and does nothing when none is selected.
    if (Ref<PeotectChickenGridPoint> cell = std::exchange(selectGrid, nullptr)) cell->HideGrid();
}

void PeotectChickenGameController::HandleGrid(PeotectChickenGridPoint& cell) {
    // Compared before deselect() clears the selection. A second tap on the same cell thus closes
    // it, and a tap on another moves the selection there.
    const bool again = selectGrid == cell;
    deselect();
    if (!cell.gridState.canBuild) {
        PlayEffectMusic("SelectFault");
        return cell.ShowCantBuild();
    }
    PlayEffectMusic(again ? "GridDeselect" : "GridSelect");
    if (again) return;
    selectGrid = cell;
    cell.ShowGrid();
}

void PeotectChickenGameController::choose(Attackable& target) {
    // Must be asked before HideSignal(), which forgets the target.
    const bool again = targetTrans == target;
    HideSignal();
    if (again) return;
    PlayEffectMusic("ShootSelect");
    targetTrans = target;
    // As a child of the target the sign moves along with it, half a cell above its middle.
    targetSignal->setParent(target.object());
    targetSignal->setLocalPosition({0, mapMaker->gridHeight / 2, -1});
    targetSignal->setOn(true);
}

void PeotectChickenGameController::HideSignal() {
    targetTrans = nullptr;
    targetSignal->setOn(false);
    // Back to the map, so that the sign no longer depends on what becomes of the target.
    targetSignal->setParent(mapMaker->object());
}

// ---- The nest

void PeotectChickenCarrot::UpdateCarrotUI() {
    const int points = std::max(game().carrotHp, 0);
    hpText->text = std::to_string(points);
    // Seven points and more share picture 6; below that each point has its own, so 6 gives 5 and 1
    // gives 0. Zero points use picture 0 too.
    sr->picture = sprites[size_t(points >= 7 ? 6 : std::max(points - 1, 0))];
    sr->get<Sway>()->setOn(false);
    sorrow->setOn(true);
    sadFor = sadTime;
    game().showEffect("StolenPeaches", sr->object().position());
    shake(sr->object(), 0.4f, {0.15f, 0, 0});
}

// The sad face lasts two seconds of running play and waits while the game rests. The hop every
// three seconds belongs to a nest with all its points, so the first hit ends it.
void PeotectChickenCarrot::frame() {
    if (sadFor > 0 && game().running() && (sadFor -= frameTime()) <= 0) sorrow->setOn(false);
    if (game().carrotHp < fullNest || (timeVal += frameTime()) < idlesEvery) return;
    timeVal = 0;
    punch(sr->object(), {0, 0.18f, 0}, 0.6f, 3);
}

void PeotectChickenCarrot::pointerClick(const Pointer&) {
    if (!game().running() || game().carrotHp < fullNest) return;
    game().PlayEffectMusic(randomInt(0, 2) ? "Carrot1" : "Carrot2");
    punchScale(sr->object(), Vec3(0.25f), 0.5f);
}

}  // namespace action::chicken_defence
