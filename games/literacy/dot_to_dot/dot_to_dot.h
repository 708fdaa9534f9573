#pragma once
// The child taps the numbered dots around a pale picture in their order, and a line draws its outline.
#include "engine/ui/lines.h"
#include "engine/ui/parts/level_grid.h"
#include "engine/world/content.h"
#include "games/kit/quiz.h"

namespace literacy::dot_to_dot {

constexpr float pictureScale = 3.5f;  // as the scene shows them
constexpr float dotGap = 112;         // from middle to middle, at least

struct SmartLevelData {
    std::string Picture;
    float Time = 0;
    std::vector<Vec2> spawnPoints;  // from the middle of the sheet, dot 1 first
    RECORD(Picture, Time, spawnPoints)
};

class SmartLineDrawer : public Component {
public:
    Ref<Polyline> lineRenderer;

    void AddPoint(Vec2 position) { lineRenderer->points.push_back(position); }
    bool CheckGameOver(int pointsCount) const { return int(lineRenderer->points.size()) >= pointsCount; }
    FIELDS(lineRenderer)
};

class SmartGameManager : public QuizGame {
public:
    static inline int CurLevelIndex = 0;  // outlives the scene, which is opened anew for each level

    Data<std::vector<SmartLevelData>> LevelData;
    Ref<SmartLineDrawer> LineDrawer;
    Ref<Object> SpawnPos, dotTemplate;
    Ref<Image> Picture, resultPicture;
    Ref<Text> LevelText;
    Ref<SoundSource> AudioSource;
    Sound FailClip;
    Color _clickedColor = Color::hex(0x78E2FF);
    Ref<Object> nextButton, againButton;

    void OnItemClicked(Object& item);
    void BtnNextLevel();

    void created() override;
    void begin(int) override { SpawnLevel(CurLevelIndex); }
    void timeIsUp() override { end(0, false); }
    void ended(bool won) override;
    FIELDS_OF(QuizGame, LevelData, LineDrawer, SpawnPos, dotTemplate, Picture, resultPicture, LevelText,
              AudioSource, FailClip, _clickedColor, nextButton, againButton, BtnNextLevel)

private:
    void SpawnLevel(int levelIndex);
    void WinGame();
    void colourPicture(float part);

    int played = 0;
    int _currentItemIndex = 1;  // the number to tap next
};

// The page on which a level is chosen.
class SmartLevelManager : public Component {
public:
    Ref<SmartGameManager> GameManager;
    Ref<LevelGrid> grid;

    void BtnSelectLevel(int number);  // from 1

    void enabled() override;
    FIELDS(GameManager, grid, BtnSelectLevel)
};

}  // namespace literacy::dot_to_dot
