#include "games/theme/whack_mole/whack_mole.h"

#include "games/kit/game_shell.h"
#include "games/kit/interval.h"
#include "games/theme/framework/theme_asset_load.h"

namespace theme::whack_mole {

namespace {
constexpr int startScore = 100;
constexpr int bonusOfMap[] = {3, 4, 5, 7}, otherBonus = 1;
constexpr int rascalsInSkin = 3;
constexpr int shownHits = 3;
constexpr float helpAgainAfter = 10;  // seconds without a hit
constexpr float themeSize = 1.2f;

constexpr float shortestWait = 0.5f, fadeSeconds = 0.5f, swingSeconds = 0.15f;
constexpr float sunkBy = 190;      // how deep a picture sits in its hole
constexpr float raisedTurn = -50;  // of the hammer, before it falls
constexpr Color gainColor = Color::hex(0xFFE14A), lossColor = Color::hex(0xFFFFFF);
}  // namespace

// ---- The game

void WhackMole_GameManager::begin(int level) {
    Cast chosen{.targets = rascalsInSkin};
    for (const std::string& name : skins[Dropdown_Skin->chosen]) {
        chosen.Asprites.push_back(findPicture(name));
        chosen.Bsprites.push_back(findPicture(name + "-hit"));
    }
    InitGame(WhackMoleConfigs[std::clamp(level, 0, int(WhackMoleConfigs.size()) - 1)], std::move(chosen));
}

void ThemeWhackMoleManager::begin(int) {
    auto sprite = [](const char* name) { return ThemeAssetLoad::Instance->GetGameSprite(name); };
    lawn->picture = sprite("Lawn");
    InitGame(Config, {.Asprites = {sprite("huaixiao1"), sprite("haoxiao1"), sprite("haoxiao2")},
                      .Bsprites = {sprite("huaiku1"), sprite("haoku1"), sprite("haoku2")},
                      .targets = 1,
                      .size = themeSize});
}

void WhackMoleGame::InitGame(const WhackMoleConfig& config, Cast chosen) {
    _WhackMoleConfig = config;
    cast = std::move(chosen);
    Score = startScore;
    Timer = config.DaoTime;
    hits = 0;
    missed = 0;
    isFirst = true;
    showScore(Score);
    shell().time->text = std::to_string(Timer);
    IsStartGame = true;
    showCast();
    OpenLevel();
}

void WhackMoleGame::OpenLevel() {
    for (int map = 0; map < int(mapObjList.size()); map++)
        mapObjList[map]->setOn(map == Dropdown_Level->chosen);
}

void WhackMoleGame::showCast() {
    for (int id = 0; id < int(cast.Asprites.size()); id++) {
        Ref<Object> row = id < cast.targets ? rascals : friends;
        Ref<Object> face = copy(signFace, row);
        face->get<Image>()->picture = cast.Asprites[id];
        face->setLocalScale(cast.size);
    }
}

// The first rascals, and one now and then for a child that hits none any more.
void WhackMoleGame::showHit() {
    missed += frameTime();
    Ref<Object> up;
    if (hits < shownHits || missed > helpAgainAfter)
        for (auto& hole : findAll<WhackMole_Item>())
            if (hole->box->touchable && hole->Id < cast.targets) up = hole->object();
    hand->keepTapping(up);
}

void WhackMoleGame::frame() {
    if (running()) showHit();
    if (!running() || !intervalOver(_timer, 1)) return;
    shell().time->text = std::to_string(--Timer);
    if (Timer <= 0) GameOver(true);
}

int WhackMoleGame::points() const {
    const size_t map = Dropdown_Level->chosen;
    return _WhackMoleConfig.AddScore + (map < std::size(bonusOfMap) ? bonusOfMap[map] : otherBonus);
}

void WhackMoleGame::UpdateScore(bool isAdd) {
    playOnce(SoundClipList[isAdd ? randomInt(1, int(SoundClipList.size())) : 0]);
    if (isAdd) hits++, missed = 0;
    Score = std::max(Score + (isAdd ? points() : -points()), 0);
    showScore(Score);
    if (Score == 0) GameOver(false);
}

void WhackMoleGame::GameOver(bool won) {
    IsStartGame = false;
    end(Score, won);
}

// ---- A hole

void WhackMole_Item::started() {
    _GameManager = object().getAbove<WhackMoleGame>();
    hammerInitPos = hammer->localPosition();
    sr->object().setLocalScale(_GameManager->cast.size);
    Init();
}

void WhackMole_Item::Init() {
    randTime = randomFloat(shortestWait, _GameManager->_WhackMoleConfig.RandTimeRange);
    opensGame = std::exchange(_GameManager->isFirst, false);
    if (opensGame) randTime = shortestWait;  // nobody waits long for something to do
    IsRandStart = true;
}

void WhackMole_Item::frame() {
    if (!_GameManager->IsStartGame || !(IsRandStart || IsClickWait)) return;
    timer += frameTime();
    if (IsRandStart && timer > randTime) SetOpenColorImage();
    else if (IsClickWait && timer > _GameManager->_WhackMoleConfig.ClickWaitTime) SetCloseColorImage();
}

void WhackMole_Item::SetOpenColorImage() {
    timer = 0;
    IsRandStart = false;
    const std::vector<Picture>& pictures = _GameManager->cast.Asprites;
    Id = randomInt(0, opensGame ? _GameManager->cast.targets : int(pictures.size()));
    sr->picture = pictures[Id];
    slideTo(sr->object(), Axis::y, 0, fadeSeconds).from(-sunkBy);
    change(*sr, sr->color.a, 1, fadeSeconds).then(*this, [this] { IsClickWait = box->touchable = true; });
}

void WhackMole_Item::SetCloseColorImage() {
    timer = 0;
    IsClickWait = box->touchable = false;
    effect->setOn(false);
    slideTo(sr->object(), Axis::y, -sunkBy, fadeSeconds);
    change(*sr, sr->color.a, 0, fadeSeconds).then(*this, [this] { Init(); });
}

void WhackMole_Item::pointerDown(const Pointer&) {
    if (!box->touchable || !_GameManager->running() || timeScale() == 0) return;
    const bool rascal = Id < _GameManager->cast.targets;
    _GameManager->UpdateScore(rascal);
    sr->picture = _GameManager->cast.Bsprites[Id];
    timer = 0;
    box->touchable = false;
    swingHammer(rascal);
}

void WhackMole_Item::swingHammer(bool rascal) {
    stars->setOn(rascal);
    cross->setOn(!rascal);
    pointsText->text = (rascal ? "+" : "-") + std::to_string(_GameManager->points());
    pointsText->color = rascal ? gainColor : lossColor;

    hammer->setOn(true);
    hammer->setLocalPosition(hammerInitPos);
    turnTo(*hammer, Axis::z, 0, swingSeconds).from(raisedTurn);
    moveLocalTo(*hammer, Axis::y, 0, swingSeconds).then(*this, [this] {
        hammer->setOn(false);
        effect->setOn(true);
        punchScale(sr->object(), {0.15f, -0.2f, 0}, 0.3f);
    });
}

}  // namespace theme::whack_mole
