#include "games/sorting/car_parking/screens.h"

#include "core/state/local_prefs.h"
#include "engine/device/window.h"
#include "games/sorting/car_parking/car_parking.h"
#include "games/sorting/car_parking/sound_manager.h"

namespace sorting::car_parking {
namespace {
using Global = CarParkingGlobalValue;
using Sounds = CarParkingSoundManager;

constexpr float loadedAt = 0.9f;

// Hidden as well, so that a panel pops up anew each time.
void ReFreCanvasGroup(OpacityGroup& group, bool isOpen) {
    group.alpha = isOpen ? 1 : 0;
    group.usable = group.touchable = isOpen;
    group.object().setOn(isOpen);
}

// The old screen is hidden first: the new one must not meet its cars.
void changeScreen(Component& old, Ref<Object> next) {
    Object& screen = old.object().root();
    if (!screen.on()) return;
    screen.setOn(false);
    destroy(Ref<Object>(screen));
    copy(next);
}

template <class Menu>
void showSound(Menu& menu) {
    for (Ref<Image>& image : menu.soundImages)
        image->picture = appVolume() == 1 ? menu.imageOn : menu.imageOff;
}

template <class Menu>
void turnSound(Menu& menu) {
    setAppVolume(appVolume() == 0 ? 1 : 0);
    showSound(menu);
    Sounds::Click();
}
}  // namespace

void CarParkingFlashScene::started() {
    keepAwake(true);
    load();
}

Routine CarParkingFlashScene::load() {
    show(0);
    co_await seconds(delay);
    for (float progress = 0; rounded(progress, 1) <= loadedAt;) {
        progress += frameTime();
        show(rounded(progress, 1));
        co_await nextFrame();
    }
    changeScreen(*this, Play);
}

void CarParkingFlashScene::show(float part) {
    if (slider) slider->value = part;
    if (progressText) progressText->text = formatText("{}%", rounded(part * 100));
}

void CarParkingHomeMenu::created() {
    Loding->setOn(false);
    BackToLogin();
    showSound(*this);
    setTimeScale(1);
    Global::PlayingTemplate = playing;
}

void CarParkingHomeMenu::started() {
    Sounds::PauseMusic(false);
    if (!Global::isSound) Sounds::SoundVolume() = 0;
    if (!Global::isMusic) Sounds::MusicVolume() = 0;
}

void CarParkingHomeMenu::ShowLevelUI() {
    Sounds::Click();
    ReFreCanvasGroup(*UI, false);
    ReFreCanvasGroup(*LevelUI, true);
    // One level more than was reached is open, so that a child can leave a hard one out.
    LevelUI->get<LevelGrid>()->show(Global::MaxLevelCount, [](int levelNumber) {
        return LevelState{levelNumber <= Global::LevelHighest() + 1,
                          LocalPrefs::HasKey(toText(levelNumber)) ? 0 : -1};
    });
}

void CarParkingHomeMenu::BackToLogin() {
    ReFreCanvasGroup(*UI, true);
    ReFreCanvasGroup(*LevelUI, false);
}

void CarParkingHomeMenu::LoadLevel(int levelNumber) {
    Global::levelPlaying = levelNumber;
    Global::LevelTemplate = {};
    Sounds::Click();
    Loding->setOn(true);
    ReFreCanvasGroup(*LevelUI, false);
    changeScreen(*this, playing);
}

void CarParkingHomeMenu::TurnSound() { turnSound(*this); }

void CarParingVOrFText::Init(int score, int best) {
    text->text = toText(score);
    historyText->text = toText(best);
}

void CarParkingMenuManager::created() {
    Instance = *this;
    Startmenu->setOn(false);
    Setting->setOn(true);
    for (Ref<OpacityGroup> panel : {Gamesuccess, Victory, Fail}) ReFreCanvasGroup(*panel, false);
    levelTxt->text = formatText("第{0}关", Global::levelPlaying);
    showSound(*this);
}

void CarParkingMenuManager::StartMoving() {
    Sounds::Click();
    Startmenu->setOn(false);
    CarParkingGameManager::Instance->StartGame();
}

void CarParkingMenuManager::EnterSetting() {
    const bool pause = !Gamesuccess->object().on();
    setTimeScale(pause ? 0 : 1);
    TurnGUI(!pause);
    ReFreCanvasGroup(*Gamesuccess, pause);
}

void CarParkingMenuManager::TurnSound() { turnSound(*this); }

void CarParkingMenuManager::leaveFor(Ref<Object> screen) {
    setTimeScale(1);
    Sounds::Click();
    changeScreen(*this, screen);
}

void CarParkingMenuManager::RestartGame() { leaveFor(Global::PlayingTemplate); }

void CarParkingMenuManager::HomeScene() { leaveFor(Loading); }

void CarParkingMenuManager::NextLevel() {
    Global::SetLevelPlaying(std::min(Global::MaxLevelCount, Global::levelPlaying + 1));
    RestartGame();
}

void CarParkingMenuManager::ResetGame() {
    Global::forgetProgress();
    Global::SetLevelPlaying(1);
    RestartGame();
}

void CarParkingMenuManager::showResult(OpacityGroup& panel) {
    TurnGUI(false);
    Setting->setOn(false);
    panel.get<CarParingVOrFText>()->Init(CarParkingGameManager::Instance->CurtScore, Global::GetLevelScore());
    ReFreCanvasGroup(panel, true);
}

void CarParkingMenuManager::GameSuccess() {
    showResult(*Victory);
    Global::SetLevelScore(CarParkingGameManager::Instance->CurtScore);
}

void CarParkingMenuManager::GameOver() { showResult(*Fail); }

}  // namespace sorting::car_parking
