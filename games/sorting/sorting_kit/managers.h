#pragma once
// Gems, level number, the game's flow, panels and sounds. The template sorting_kit/game has one of each.
//
//     const Level& level = LevelManager::Instance()->CurrentLevel(*levels);
//     GameManager::Instance()->Prize = level.prize;
//     GameManager::Instance()->OnGameStart.add(*this, [this] { begin(); });    // in created()
#include "engine/media/sound.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "games/kit/purse.h"
#include "games/sorting/sorting_kit/manager.h"

namespace sorting {

enum class MoneyType { Coin, Gem };  // nobody ever has coins
enum class GameStatus { Null, Playing, Win, Finish, GameOver, Pause };

class DataManager : public Manager<DataManager> {
public:
    Signal<> OnEarnedGem, OnSpentGem;

    int Gem() const;
    void AddGem(int amount);
    bool MoneyIsEnough(int price, MoneyType type = MoneyType::Gem) const;
    bool CheckAndSpendMoney(int price, MoneyType type = MoneyType::Gem);
    Purse purse();  // the same gems, for a shop

    void started() override { AddGem(0); }
    FIELDS(OnEarnedGem, OnSpentGem)
};

// Where in a list of so many the level with this number stands. Past the end the list comes round again,
// without its first entry, which only teaches.
int levelPosition(int number, int count);

// Every way to another level, or to the menu, opens the scene anew.
class LevelManager : public Manager<LevelManager> {
public:
    static int loadLastIndex();  // the number of the level to play, from 1
    static void save();          // it is won
    static bool OpenMenu();
    static void setOpenMenu(bool open);

    template <class Level>
    const Level& CurrentLevel(const std::vector<Level>& Levels) {
        return Levels.at(choose(int(Levels.size())));
    }
    int MaxLevel = 0;

    void LodScene();  // the same level, also once it is won
    void RestartScene() { LodScene(); }
    void RestartSceneWin() { LodScene(); }
    void LoadNextScene();
    void GoToMenu();

    void appQuitting() override;
    FIELDS(LodScene, RestartScene, RestartSceneWin, LoadNextScene, GoToMenu)

private:
    int choose(int count);
    void leave(bool toMenu, bool again);

    static inline bool nextReplays = false;
    bool replays = std::exchange(nextReplays, false);  // the level just won
    std::optional<int> position;
    bool leaving = false;
};

class GameManager : public Manager<GameManager> {
public:
    Signal<> OnGameStart, OnGameFail, OnGameWin;
    GameStatus status = GameStatus::Null;
    bool PlayModeInStart = false;
    int Prize = 0;  // gems for a win; the level sets it

    bool IsPlaying() const { return status == GameStatus::Playing; }
    bool over() const { return status == GameStatus::Win || status == GameStatus::GameOver; }
    void Play();
    void Win();  // the first of Win and Fail stands
    void Fail();
    void Pause(bool pause);  // only between Playing and Pause
    void Continue() { Pause(false); }
    Signal<> OnContinue;

    void RestartFailOrNext();
    void TryAgainButtonClickedWin();

    void started() override;
    FIELDS(OnGameStart, OnGameFail, OnGameWin, OnContinue, PlayModeInStart, Prize, Play, Pause, Continue,
           RestartFailOrNext, TryAgainButtonClickedWin)

private:
    bool IsFirstLogin() const;
    void afterOrNow(float seconds, std::function<void()> call);
};

class UIManager : public Manager<UIManager> {
public:
    static constexpr int startOrder = -10;  // the menu is up before play may put it away

    Ref<Object> GamePanel, MainPanel, WinPanel, LosePanel, ShopPanel, SettingsPanel, LoadingPanel, MessageBox;
    Ref<Text> LevelText, GemText, CoinText, TimeText, MessageText;  // CoinText: the gems again, in the shop
    Ref<Toggle> ToggleMusic;

    void MenuActivate(bool show);
    void GameActivate(bool show);
    void WinActivate(bool show);
    void LoseActivate(bool show);
    void ShowLoading(bool show);
    void UpdateGemText(int gems);
    void UpdateTimeText(const std::string& text);
    void ShowMessageBox(const std::string& content = {});  // none: with the text that it has

    void SetAudio();
    void ButtonAudio();
    void ChangemenuTab();  // to the shop

    void started() override;
    FIELDS(GamePanel, MainPanel, WinPanel, LosePanel, ShopPanel, SettingsPanel, LoadingPanel, MessageBox,
           LevelText, GemText, CoinText, TimeText, MessageText, ToggleMusic, ButtonAudio, ChangemenuTab)
};

// Sounds overlap and always play to their end, so a game's clips are short.
class AudioManager : public Manager<AudioManager> {
public:
    Sound winSound, failSound, popSound, purchaseSound;

    void PlaySound(const Sound& clip, float volume = 1, float pitch = 1, float delay = 0);

    FIELDS(winSound, failSound, popSound, purchaseSound)
};

}  // namespace sorting
