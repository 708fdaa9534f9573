#include "games/sorting/sorting_kit/managers.h"

#include "core/state/local_prefs.h"
#include "core/tools/utility_tool.h"
#include "engine/base/format.h"
#include "engine/world/scene_load.h"
#include "engine/world/tween.h"
#include "games/sorting/sorting_kit/skeleton.h"

namespace sorting {
namespace {
constexpr int lastLevelNumber = 1'000'000;  // whatever is stored, there is room to count on

std::string levelKey() { return sceneKey("{0}SceneSaved"); }
std::string soundKey() { return sceneKey("{0}Sound"); }
Purse storedGems() { return Purse(sceneKey(skeleton().gemKey)); }

void activate(const Ref<Object>& panel, bool show) {
    if (panel) panel->setOn(show);
}
void write(const Ref<Text>& label, const std::string& text) {
    if (label) label->text = text;
}
}  // namespace

// ---- Gems

int DataManager::Gem() const { return storedGems().amount(); }

void DataManager::AddGem(int amount) {
    storedGems().add(amount);
    UIManager::Instance()->UpdateGemText(Gem());
    if (amount > 0) OnEarnedGem();
    if (amount < 0) OnSpentGem();
}

bool DataManager::MoneyIsEnough(int price, MoneyType type) const {
    return type == MoneyType::Gem && Gem() >= price;
}

bool DataManager::CheckAndSpendMoney(int price, MoneyType type) {
    if (!MoneyIsEnough(price, type)) return false;
    AddGem(-price);
    return true;
}

Purse DataManager::purse() {
    Ref<DataManager> self(*this);
    return {[self] { return self->Gem(); }, [self](int now) { self->AddGem(now - self->Gem()); }};
}

// ---- Levels

int levelPosition(int number, int count) {
    if (count <= 1) return 0;
    return number > count ? std::max(number % count, 1) : std::max(number - 1, 0);
}

int LevelManager::loadLastIndex() {
    return std::clamp(LocalPrefs::GetInt(levelKey(), 1) - Instance()->replays, 1, lastLevelNumber);
}
void LevelManager::save() { keepBest(levelKey(), loadLastIndex() + 1); }
bool LevelManager::OpenMenu() { return LocalPrefs::GetInt(sceneKey(skeleton().menuKey)) == 1; }
void LevelManager::setOpenMenu(bool open) { LocalPrefs::SetInt(sceneKey(skeleton().menuKey), open); }

int LevelManager::choose(int count) {
    if (position) return *position;
    MaxLevel = count;
    if (const std::string& key = skeleton().maxLevelKey; !key.empty())
        LocalPrefs::SetInt(sceneKey(key) + UtilityTool::PlatformUtility::GetFullVersion(), count);
    return *(position = levelPosition(loadLastIndex(), count));
}

void LevelManager::appQuitting() {
    if (skeleton().firstKey.empty()) setOpenMenu(true);
}

void LevelManager::LodScene() { leave(false, replays || GameManager::Instance()->status == GameStatus::Win); }
void LevelManager::LoadNextScene() { leave(false, false); }
void LevelManager::GoToMenu() { leave(true, false); }

void LevelManager::leave(bool toMenu, bool again) {
    if (std::exchange(leaving, true)) return;  // the scene is loaded once
    setOpenMenu(toMenu);
    nextReplays = again;
    if (skeleton().loadsGently) {
        UIManager::Instance()->ShowLoading(true);
        loadSceneGently(sceneName());
    } else {
        reopenScene(toMenu, Restart::byName);
    }
}

// ---- The flow

bool GameManager::IsFirstLogin() const { return LocalPrefs::GetInt(sceneKey(skeleton().firstKey)) == 0; }

void GameManager::started() {
    if (PlayModeInStart) Play();
    bool menu = LevelManager::OpenMenu();
    if (!skeleton().firstKey.empty()) {
        menu |= IsFirstLogin();
        LocalPrefs::SetInt(sceneKey(skeleton().firstKey), 1);
        LevelManager::setOpenMenu(true);  // until a button of the game says otherwise
    }
    if (menu) UIManager::Instance()->MenuActivate(true);
    else if (!IsPlaying()) Play();
}

void GameManager::Play() {
    if (over()) return;
    status = GameStatus::Playing;
    UIManager::Instance()->MenuActivate(false);
    UIManager::Instance()->GameActivate(true);
    OnGameStart();
}

void GameManager::Win() {
    if (over()) return;
    status = GameStatus::Win;
    if (skeleton().winEndsTweens) endAllTweens();
    DataManager::Instance()->AddGem(Prize);
    afterOrNow(skeleton().winAfter, [] { UIManager::Instance()->WinActivate(true); });
    OnGameWin();
    LevelManager::save();
    AudioManager::Instance()->PlaySound(AudioManager::Instance()->winSound);
}

void GameManager::Fail() {
    if (over()) return;
    status = GameStatus::GameOver;
    afterOrNow(skeleton().loseAfter, [this] {
        UIManager::Instance()->LoseActivate(true);
        OnGameFail();
        AudioManager::Instance()->PlaySound(AudioManager::Instance()->failSound);
    });
}

void GameManager::Pause(bool pause) {
    if (status != (pause ? GameStatus::Playing : GameStatus::Pause)) return;
    status = pause ? GameStatus::Pause : GameStatus::Playing;
    if (!pause) OnContinue();
}

void GameManager::RestartFailOrNext() {
    if (status == GameStatus::Win) LevelManager::Instance()->LoadNextScene();
    else LevelManager::Instance()->LodScene();
}

void GameManager::TryAgainButtonClickedWin() { LevelManager::Instance()->RestartSceneWin(); }

void GameManager::afterOrNow(float seconds, std::function<void()> call) {
    if (seconds > 0) after(seconds, std::move(call));
    else call();
}

// ---- Panels

void UIManager::started() {
    MenuActivate(true);
    GameActivate(false);
    SetAudio();
    write(LevelText, formatText("第{0}关", LevelManager::loadLastIndex()));
}

void UIManager::MenuActivate(bool show) { activate(MainPanel, show); }
void UIManager::GameActivate(bool show) { activate(GamePanel, show); }
void UIManager::ShowLoading(bool show) { activate(LoadingPanel, show); }

void UIManager::WinActivate(bool show) {
    if (show) activate(SettingsPanel, false);
    activate(WinPanel, show);
}

void UIManager::LoseActivate(bool show) {
    if (show) activate(SettingsPanel, false);
    activate(LosePanel, show);
}

void UIManager::UpdateGemText(int gems) {
    write(GemText, toText(gems));
    write(CoinText, toText(gems));
}

void UIManager::UpdateTimeText(const std::string& text) { write(TimeText, text); }

void UIManager::ShowMessageBox(const std::string& content) {
    if (!content.empty()) write(MessageText, content);
    activate(MessageBox, true);
}

void UIManager::SetAudio() {
    const bool heard = LocalPrefs::GetInt(soundKey(), 1) == 1;
    ToggleMusic->setSilently(heard);
    if (!heard || skeleton().unmutesAtStart) setAppVolume(heard ? 1 : 0);
}

void UIManager::ButtonAudio() {
    setAppVolume(ToggleMusic->checked ? 1 : 0);
    LocalPrefs::SetInt(soundKey(), ToggleMusic->checked);
}

void UIManager::ChangemenuTab() {
    activate(ShopPanel, true);
    if (auto audio = AudioManager::Instance()) audio->PlaySound(audio->popSound);
}

// ---- Sounds

void AudioManager::PlaySound(const Sound& clip, float volume, float pitch, float delay) {
    if (!clip) return;
    auto play = [=] { playOnce(clip, std::min(volume, 1.0f), pitch); };
    if (delay > 0) after(delay, play);
    else play();
}

}  // namespace sorting
