/*
 * Runs one level. begin() sets it up from the level and points that outlast the scene, frame()
 * passes taps to both gulls and has placeNext() hang another section when the last one is low
 * enough, and lateFrame() lets everything sink. The pieces report touches through collect(),
 * recolor(), crash(), gameOver() and finish(). Both endings write level and points for the next
 * begin() before over() pays the coins and ends the game.
 */
#include "games/jump/colour_split/colour_split.h"

#include "core/tools/input_tool.h"
#include "engine/base/format.h"
#include "games/kit/game_shell.h"
#include "games/kit/per_scene.h"

namespace jump::colour_split {

namespace {
constexpr int fewestSections = 6, levelsForOneMore = 20;
constexpr float apart = 2.2f, closer = 0.1f;  // sections, and by how much after every so many levels
constexpr int levelsForCloser = 10;
constexpr float sinking = 2.3f;    // units a second
constexpr float outOfSight = -12;  // there sections go
constexpr float knownPart = 11;    // of the first section, which only the first level shows
constexpr float rungs = 2;         // the rigging looks the same so many units further up
constexpr int sparkCount = 7, finishSparks = 20;
}  // namespace

int& currentLevel() {
    static PerScene<int> level(1);
    return level.here();
}
int& carriedScore() {
    static PerScene<int> score(0);
    return score.here();
}

void CS_GameController::begin(int) {
    // Indexes stay as they are and only the colours behind them change, so a flag and a gull with
    // the same index still match.
    if (randomizeColors) colorList = shuffled(colorList);
    score = carriedScore();
    showScore(score);
    shell().time->text = formatText("第 {0} 关", currentLevel());
    shell().place->picture = places[(currentLevel() - 1) % places.size()];
    // Level 1 has 6 sections and level 20 has 7; the finish comes on top of them.
    maxLevel = currentLevel() / levelsForOneMore + fewestSections;
    levelCount = 0;
    if (currentLevel() > 1) obstacleBG->move({0, -knownPart, 0});
    obstacleBG->setOn(true);
    for (auto& gull : {player, player2}) gull->SetColor(0);
}

void CS_GameController::frame() {
    if (!running()) return;
    if (InputTool::TapDown()) {
        player->Jump();
        player2->Jump();
    }
    const float top = firstSection->position().y + firstSection->get<CS_SectionItem>()->radial;
    // With the finish hanging, levelCount is maxLevel + 1 and nothing more is placed.
    if (levelCount <= maxLevel && player->object().position().y > top - 1) placeNext();
}

void CS_GameController::ended(bool won) {
    if (won) againText->text = "下一关";
}

void CS_GameController::lateFrame() {
    if (!obstacleBG->on()) return;
    const float step = sinking * frameTime();
    obstacleBG->move({0, -step, 0});
    // Starting from 0, y stays above -rungs: -2.03 becomes -0.03, and the jump can't be seen.
    rigging->setPosition({0, std::fmod(rigging->position().y - step, rungs), 0});
    // firstSection is spared however low it is, because frame() and placeNext() measure from it.
    for (auto& section : obstacleBG->children())
        if (section->position().y < outOfSight && section != firstSection) destroy(*section);
}

// ---- Sections

void CS_GameController::placeNext() {
    if (++levelCount > maxLevel) {
        Ref<Object> last = copy(sectionFinished, obstacleBG);
        last->setPosition(
            Vec2(0, player->object().position().y + last->get<CS_SectionItem>()->sectionGap + 1));
        return;
    }
    // Each comes as often in its list as its chance says.
    const int difficulty = (levelCount - 1) % 3 + 1;
    // Chance 3 is drawn in 60 of 100 cases, 2 and 1 in 20 each. Where no section has the drawn
    // chance, those of chance 1 step in, so each difficulty needs one of them.
    const float drawn = randomFloat(0, 1);
    const int chance = drawn > 0.4f ? 3 : drawn > 0.2f ? 2 : 1;
    std::vector<Ref<Object>> wanted, common;
    for (auto& one : sections->children()) {
        Ref<CS_SectionItem> item = one->get<CS_SectionItem>();
        if (item->isObstacle || item->difficultLevel != difficulty) continue;
        if (item->spawnChance == chance) wanted.push_back(one);
        if (item->spawnChance == 1) common.push_back(one);
    }
    Ref<Object> next = copy(pick(wanted.empty() ? common : wanted), obstacleBG);
    const auto item = next->get<CS_SectionItem>();
    // Level 1 gives 2.2 - 0.1 = 2.1 units, level 10 gives 2.0.
    const float space = apart - closer * float(currentLevel() / levelsForCloser + 1);
    next->setPosition(Vec2(0, firstSection->position().y + item->radial + item->sectionGap + space));
    firstSection = next;
}

// ---- What happens to the gulls

void CS_GameController::recolor(const std::vector<int>& possible) {
    int drawn = randomInt(0, int(possible.size()));
    // The next colour in the list replaces the one worn now. A list of one colour comes round to
    // itself, and the gulls keep it.
    if (possible[drawn] == player->colorIndex) drawn = (drawn + 1) % int(possible.size());
    for (auto& gull : {player, player2}) gull->SetColor(possible[drawn]);
}

void CS_GameController::sparkle(const Object& at, int count) {
    sparks->object().setPosition(at.position());
    sparks->emit(count);
}

void CS_GameController::collect(Object& star) {
    sparkle(star, sparkCount);
    showScore(++score);
}

void CS_GameController::crash() {
    player->Die();
    player2->Die();
    gameOver();
}

void CS_GameController::gameOver() {
    playOnce(crashed);
    carriedScore() = 0;
    currentLevel() = 1;
    over(false);
}

void CS_GameController::finish() {
    playOnce(finished);
    for (auto& gull : {player, player2}) sparkle(*gull->look, finishSparks);
    carriedScore() = score;
    currentLevel()++;
    over(true);
}

void CS_GameController::over(bool won) {
    // The whole score is paid, carried points included, so these are paid again after each further
    // level.
    Save().earn(score);
    end(score, won);
}

}  // namespace jump::colour_split
