#include "games/action/gold_miner/gold_miner.h"

#include "core/state/local_prefs.h"
#include "engine/base/log.h"
#include "engine/device/input.h"
#include "engine/draw/world_text.h"
#include "engine/ui/parts/takes_input.h"
#include "games/kit/effect_at.h"
#include "games/kit/game_shell.h"
#include "games/kit/levels_in_order.h"
#include "games/kit/pops.h"

namespace action::gold_miner {

namespace {
constexpr const char* reachedKey = "GoldOreLevelManager";
constexpr const char* ownedKeys[] = {"GO_ButBuyBombYes", "GO_ButBuyLightYes"};
constexpr int prices[] = {500, 1000};
constexpr int perSecondLeft = 10;

constexpr float body = 0.42f;        // of a thing's picture
constexpr float longestStep = 0.1f;  // units, in which the claw meets everything on its way
constexpr float lightReach = 20, lightSeconds = 10;
}  // namespace

// ---- Levels

void GO_GameMode::created() {
    LevelManager->show(int(Config->size()), levelsInOrder(LocalPrefs::GetInt(reachedKey, 1) - 1));
}

void GO_GameMode::PalyGame(int level) { shell().choose(level); }
void GO_GameMode::playOn() { PalyGame(std::max(LocalPrefs::GetInt(shell().levelKey), 1)); }

void GO_GameMode::begin(int number) {
    level = std::clamp(number, 1, int(Config->size())) - 1;
    ground->picture = places[size_t(level) % places.size()];
    player->StartInit();
    SwitchLevel();
    gameTime = float(rules().GameTimes);
    TextGameLevel->text = formatText("第{0}关", level + 1);
    showFraction();
    showItems();
}

void GO_GameMode::SwitchLevel() {
    std::vector<Ref<Object>> templates;
    Hill hill{.low = {minX, minY}, .high = {maxX, maxY}};
    for (const Kind& kind : kinds) {
        templates.push_back(*std::ranges::find(Templates, kind.name, [](auto& one) { return one->name; }));
        hill.sizes.push_back(templates.back()->get<Sprite>()->size.x * body);
    }
    // A bottle is worth enough to lie alone among stones, but in the first level nobody knows that.
    do hill.deal(rules(), player->swing());
    while (level == 0 && std::ranges::count(hill.things, false, &Buried::isStone) == 1);
    for (const Buried& buried : hill.things) {
        Ref<Object> thing = copy(*templates[size_t(buried.kind)]);
        thing->setPosition(buried.place);
        thing->setAngles({0, 0, float(randomInt(0, 360))});
        for (auto& face : thing->children()) face->setTurn(Quat(1, 0, 0, 0));
        levelObjs.push_back({buried, thing});
    }
}

// ---- The claw

bool GO_GameMode::isBuying() const { return GM_BuyBomb->on() || GM_BuyLight->on(); }

// Behind the settings and the offers only the clock stops.
void GO_GameMode::frame() {
    if (!shell().inPlay) return;
    const float seconds = frameTime();
    if (running() && !isBuying()) {
        gameTime -= seconds;
        shell().time->text = toText(std::max(int(gameTime), 0));
        if (gameTime < 0) return GameOver();
        if (input.pointer.down) ButPlayFire();
    }
    if (player->isFire()) shoot(seconds);
    else player->PlayRotate(seconds);
    if (shell().inPlay) shine(seconds);
}

void GO_GameMode::ButPlayFire() {
    if (!running() || player->isFire()) return;
    player->fire();
    playOnce(fireSound);
    ButtonGamePlayer->usable = false;
}

void GO_GameMode::shoot(float seconds) {
    const float step = longestStep / player->moveSpeed;
    for (; seconds > 0 && player->isFire(); seconds -= step) {
        if (player->move(std::min(seconds, step))) return deliver();
        const Vec2 at = player->object().position();
        if (at.y < minY || at.x < minX || at.x > maxX) player->turnBack();
        if (!chidrenObj) grab();
    }
}

void GO_GameMode::grab() {
    const Vec2 at = player->object().position();
    const auto met = std::ranges::find_if(levelObjs, [&](const Thing& thing) {
        return glm::distance(at, thing.place) < thing.radius + Swing::reach;
    });
    if (met == levelObjs.end()) return;
    chidrenObj = *met;
    levelObjs.erase(met);
    player->take(*chidrenObj->object);
    effectAt(dust, chidrenObj->object->position());
}

void GO_GameMode::deliver() {
    ButtonGamePlayer->usable = true;
    if (!chidrenObj) return;
    const Thing thing = *std::exchange(chidrenObj, {});
    destroy(thing.object);
    player->letGo();

    Ref<Object> text = copy(*gain);
    text->get<WorldText>()->text = (thing.isStone() ? "" : "+") + toText(thing.fraction());
    if (thing.isStone()) text->get<WorldText>()->color = Color(0.35f, 0.3f, 0.45f);
    moveBy(*text, {0, 1, 0}, 1.2f).thenDestroy();
    playOnce(thing.isStone() ? stoneSound : goldSound);
    if (thing.isStone()) shake(*player->startTrans, 0.3f, {0.1f, 0, 0});
    else punchScale(*mole, {0.15f, 0.25f, 0}, 0.5f, 3);
    AddFraction(thing.fraction());
}

// ---- Points

void GO_GameMode::AddFraction(int fraction) {
    const int target = rules().TargetFraction;
    if (gameFraction <= target && gameFraction + fraction > target) playOnce(reachedSound);
    gameFraction += fraction;
    showFraction();
    endIfOnlyStones();
}

void GO_GameMode::showFraction() {
    showScore(gameFraction);
    shell().score->text = formatText("{0}/{1}", gameFraction, rules().TargetFraction);
    shell().score->color =
        gameFraction > rules().TargetFraction ? Color(0.13f, 0.55f, 0.25f) : Color(0.357f, 0.227f, 0.118f);
}

void GO_GameMode::endIfOnlyStones() {
    if (std::ranges::all_of(levelObjs, &Thing::isStone)) GameOver();
}

void GO_GameMode::GameOver() {
    const bool won = gameFraction > rules().TargetFraction;
    end(gameFraction + perSecondLeft * std::max(int(gameTime), 0), won);
}

void GO_GameMode::ended(bool won) {
    cheatLine->object().setOn(false);
    closeBuying();
    if (won) SwitchFunc();
}

// The next level is due from now on, also when the course ends here.
void GO_GameMode::SwitchFunc() {
    const int next = level + 2 > int(Config->size()) ? 1 : level + 2;
    LocalPrefs::SetInt(shell().levelKey, next);
    LocalPrefs::SetInt(reachedKey, std::max(LocalPrefs::GetInt(reachedKey, 1), next));
    again->text = "下一关";
}

// ---- The bomb and the light

void GO_GameMode::showItems() {
    txt_gamebombnum->text = toText(LocalPrefs::GetInt(ownedKeys[0]));
    txt_gamelightnum->text = toText(LocalPrefs::GetInt(ownedKeys[1]));
}

void GO_GameMode::OpenBuyBombLight(int index) {
    if (!running() || index < 0 || index > 1) return;
    if (LocalPrefs::GetInt(ownedKeys[index]) == 1) {
        index == 0 ? BoomFunc() : CheatClick();
        return showItems();
    }
    (index == 0 ? ButBuyBombYes : ButBuyLightYes)->setOn(gameFraction >= prices[index]);
    (index == 0 ? GM_BuyBomb : GM_BuyLight)->setOn(true);
}

void GO_GameMode::BuyBombLight(int index) {
    closeBuying();
    if (!running() || gameFraction < prices[index] || LocalPrefs::GetInt(ownedKeys[index]) == 1) return;
    LocalPrefs::SetInt(ownedKeys[index], 1);
    gameFraction -= prices[index];
    showItems();
    showFraction();
}

void GO_GameMode::closeBuying() {
    GM_BuyBomb->setOn(false);
    GM_BuyLight->setOn(false);
}

void GO_GameMode::BoomFunc() {
    if (!chidrenObj) {
        logInfo("GO_GAMEMANAGER:player.chidrenObj == null");
        return playOnce(refusal);
    }
    LocalPrefs::SetInt(ownedKeys[0], 0);
    effectAt(dust, chidrenObj->object->position());
    destroy(chidrenObj->object);
    chidrenObj.reset();
    player->letGo();
    playOnce(boomSound);
    ignoreSecondTap();  // it would open the offer of another one
    endIfOnlyStones();
}

void GO_GameMode::CheatClick() {
    LocalPrefs::SetInt(ownedKeys[1], 0);
    LightSecound = lightSeconds;
    btn_AddLight->usable = false;
}

void GO_GameMode::shine(float seconds) {
    if (LightSecound > 0 && (LightSecound -= seconds) <= 0) btn_AddLight->usable = true;
    txt_gamelighttime->text = LightSecound > 0 ? toText(int(std::ceil(LightSecound))) : "";
    cheatLine->object().setOn(LightSecound > 0);
    const Vec2 claw = player->object().position();
    cheatLine->points = {Vec3(claw, 0), Vec3(claw + player->direction() * lightReach, 0)};
}

}  // namespace action::gold_miner
