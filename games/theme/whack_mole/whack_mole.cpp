#include "games/theme/whack_mole/whack_mole.h"

#include "games/kit/game_shell.h"
#include "games/kit/interval.h"
#include "games/theme/framework/theme_asset_load.h"
#include "games/theme/framework/theme_canvas_ctr.h"

namespace theme::whack_mole {

namespace {
constexpr int startScore = 100;
constexpr int bonusOfMap[] = {3, 4, 5, 7}, otherBonus = 1;
constexpr int rascalsInSkin = 3;
constexpr float themeSize = 1.2f;

constexpr float shortestWait = 0.5f, fadeSeconds = 0.5f, swingSeconds = 0.15f;
constexpr float sunkBy = 190;      // how deep a picture sits in its hole
constexpr float raisedTurn = -50;  // of the hammer, before it falls
constexpr Color gainColor = Color::hex(0xFFE14A), lossColor = Color::hex(0xFFFFFF);
}  // namespace

// ---- The game

void WhackMole_GameManager::begin(int level) {
    InitGame(WhackMoleConfigs[std::clamp(level, 0, int(WhackMoleConfigs.size()) - 1)]);
}

Cast WhackMole_GameManager::chosenCast() const {
    Cast chosen{.targets = rascalsInSkin};
    for (const std::string& name : skins[Dropdown_Skin->chosen]) {
        chosen.Asprites.push_back(findPicture(name));
        chosen.Bsprites.push_back(findPicture(name + "-hit"));
    }
    return chosen;
}

void ThemeWhackMoleManager::begin(int) {
    lawn->picture = ThemeAssetLoad::Instance->GetGameSprite("Lawn");
    InitGame(Config);
}

Cast ThemeWhackMoleManager::chosenCast() const {
    auto sprite = [](const char* name) { return ThemeAssetLoad::Instance->GetGameSprite(name); };
    return {.Asprites = {sprite("huaixiao1"), sprite("haoxiao1"), sprite("haoxiao2")},
            .Bsprites = {sprite("huaiku1"), sprite("haoku1"), sprite("haoku2")},
            .targets = 1,
            .size = themeSize};
}

void WhackMoleGame::InitGame(const WhackMoleConfig& config) {
    _WhackMoleConfig = config;
    cast = chosenCast();
    Score = startScore;
    Timer = config.DaoTime;
    showScore(Score);
    shell().time->text = std::to_string(Timer);
    IsStartGame = true;
    OpenLevel();
}

void WhackMoleGame::OpenLevel() {
    for (int map = 0; map < int(mapObjList.size()); map++)
        mapObjList[map]->setOn(map == Dropdown_Level->chosen);
}

// A theme's faces come later than its start page.
void WhackMoleGame::showCast(const Cast& chosen) {
    auto fill = [](PictureRow& row, std::vector<Picture> faces) {
        row.object().rectangle()->setSize(Vec2(row.size * float(faces.size()), row.size));
        row.pictures = std::move(faces);
    };
    const auto begin = chosen.Asprites.begin(), middle = begin + chosen.targets;
    fill(*rascals, {begin, middle});
    fill(*friends, {middle, chosen.Asprites.end()});
    sign->setOn(bool(*begin));
}

void WhackMoleGame::frame() {
    if (shell().startPage->on()) showCast(chosenCast());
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
    Score = std::max(Score + (isAdd ? points() : -points()), 0);
    showScore(Score);
    if (Score == 0) GameOver(false);
}

void WhackMoleGame::GameOver(bool won) {
    IsStartGame = false;
    if (!won) shell().overSound = shell().lostSound;  // either end has its own
    end(Score, inThemes(won));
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
    Id = randomInt(0, int(pictures.size()));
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
