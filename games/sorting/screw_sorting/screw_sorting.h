#pragma once
// Screw sorting: the child turns a toy and taps its screws, which go into the boxes of their colour.
// Here is the way from the start page through a level to its result.
#include "engine/media/sound.h"
#include "engine/ui/text.h"
#include "engine/world/content.h"
#include "games/sorting/screw_sorting/levels.h"

namespace sorting::screw_sorting {

constexpr Ease usualEase = Ease::OutQuad;

class CSKGameManager : public Component {
public:
    // Both outlive the scene, which is opened anew for each level.
    static inline std::optional<int> CurLevelIndex;  // after a win the next one; none: the highest open
    static inline bool _isRestart = false;

    Data<std::vector<Toy>> toys;
    Data<std::vector<Level>> levelTemplates;
    Ref<Object> retryPanel, winPanel;  // each on a hidden page with its veil
    Ref<Object> MainPanel, GamePanel, ColorAssigner;
    Ref<Text> levelText;
    bool isWin = false, isRetry = false;
    bool _isGaming = false;

    int levelCount() const { return int(levelTemplates->size()); }
    void StartGame();
    void SpawnLevelTemplate(int lvlNo);
    void Retry();
    void Win();
    void Next();
    void BtnRestart(bool isStart);
    void PlayClickSound();
    void PauseGame(bool isGaming) { _isGaming = isGaming; }

    void started() override;
    void frame() override;
    FIELDS(toys, levelTemplates, retryPanel, winPanel, MainPanel, GamePanel, ColorAssigner, levelText,
           StartGame, Next, BtnRestart, PlayClickSound, PauseGame)

private:
    void InvokeRetryGame();
    void InvokeWinGame();

    int playing = 0;
};

// Beside the LevelGrid, which has the pages and their buttons.
class CSKLevelManager : public Component {
public:
    Ref<CSKGameManager> GameManager;

    void BtnSelectLevel(int number);  // from 1
    void enabled() override;
    FIELDS(GameManager, BtnSelectLevel)
};

class CSKAudioManager : public Component {
public:
    static inline Ref<CSKAudioManager> Instance;
    std::vector<Sound> audioClips;

    void Play(const std::string& name) const;
    void created() override;
    FIELDS(audioClips)
};

}  // namespace sorting::screw_sorting
