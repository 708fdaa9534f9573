/*
 * Runs a search for one wanted picture in a grid that keeps being shuffled. Preparing fetches the
 * chosen skin, begin() reads the settings and builds the cells, and search() swaps the wanted
 * picture for the grid. From then on taps reach ConfirmUI() through the cells, while frame()
 * counts down and shuffles when the interval is over. Both share the timer and the score, and
 * either can end the game: frame() when time is up, ConfirmUI() when no points are left.
 */
#include "games/vision/find_target/find_target.h"

#include "core/state/local_data.h"
#include "games/kit/game_shell.h"
#include "games/kit/interval.h"
#include "games/kit/pops.h"
#include "games/kit/skins.h"
#include "games/kit/stored_choice.h"

namespace vision::find_target {

namespace {
constexpr float settleSeconds = 0.18f, settleFrom = 0.6f;  // pictures grow into their new places
constexpr float starSeconds = 0.45f;
}  // namespace

void ClickHappy_GameManager::created() {
    DropdownSkin->setOptions(LocalDataManager::GetInstance().SkinListNames);
    DropdownLevel->setOptions(namesOf(HappyConfigs));
}

Task<bool> ClickHappy_GameManager::prepare() { return fetchSkin(DropdownSkin->chosen); }

// The clock runs from here, also while the wanted picture is shown.
void ClickHappy_GameManager::begin(int level) {
    _levelConfig = HappyConfigs.at(DropdownLevel->chosen);
    // A level beyond the list takes the nearest entry: with three entries, level 5 uses the last.
    // DiffConfig needs at least one.
    _diffentConfig = DiffConfig.at(std::clamp(level, 0, int(DiffConfig.size()) - 1));
    showScore(CurrentScore);
    LoadLevelSprite();
    PanelTip->setOn(true);
}

void ClickHappy_GameManager::LoadLevelSprite() {
    const std::vector<Picture> sprites = skinPictures(DropdownSkin->chosen, _levelConfig.CreatCount);
    // Counts the pictures actually received, so the target is a valid index even if the skin gives
    // fewer than CreatCount.
    const int count = int(sprites.size()), target = randomInt(0, count);
    GridLayoutGroup->cell = Vec2(float(_levelConfig.GridSize));
    GridLayoutGroup->spacing = Vec2(float(_levelConfig.GridSpace));
    GridLayoutGroup->columns = _levelConfig.GridCount;
    for (int i = 0; i < count; i++) {
        auto& cell = cells.emplace_back(copy(cellTemplate, Ref<Object>(GridLayoutGroup->object())));
        // The name keeps the cell's first number while its place changes, so an order can be read
        // from the names.
        cell->object().name = std::to_string(i);
        cell->SetItem(i == target, sprites[i]);
        if (i == target) PanelTipImage->picture = sprites[i];
    }
    RefreshListSpriteUI();
}

void ClickHappy_GameManager::search() {
    PanelTip->setOn(false);
    PanelGame->setOn(true);
}

// Only the places among the siblings change; the cells vector keeps its order. Each cell in turn
// goes to a random place, so a cell may also end up where it was.
void ClickHappy_GameManager::RefreshListSpriteUI() {
    for (auto& cell : cells) {
        cell->object().setPlace(randomInt(0, int(cells.size())));
        growIn(cell->image->object(), settleFrom, settleSeconds);
    }
}

void ClickHappy_GameManager::frame() {
    if (!running()) return;
    if (intervalOver(timer, _diffentConfig.ReshTime)) {
        RefreshListSpriteUI();
        // Shuffles behind the wanted picture stay silent.
        if (PanelGame->on()) playOnce(shuffleSound);
    }
    // Stopping at exactly 0 makes the comparison below reliable. Rounding up shows 1 while 0.2
    // seconds are left, and 0 only at the end.
    CountDown = std::max(CountDown - frameTime(), 0.0f);
    shell().time->text = std::to_string(int(std::ceil(CountDown)));
    if (CountDown == 0) end(CurrentScore);
}

void ClickHappy_GameManager::ConfirmUI(ClickHappy_ItemVo& cell) {
    if (!running()) return;
    if (cell.IsImage) {
        // A find gives the new order its full interval. A wrong tap shuffles too but leaves the
        // timer running.
        timer = 0;
        playOnce(pick(rightSounds));
        CurrentScore += DiffLevelScore();
        // Must come before the shuffle below, which gives the cell another place.
        leaveStarAt(cell.object());
    } else {
        playOnce(pick(wrongSounds));
        // With 12 points a tap, 4 points drop to 0 and not to -8.
        CurrentScore = std::max(CurrentScore - DiffLevelScore(), 0);
        shake(GridLayoutGroup->object(), 0.3f, {14, 0, 0});
    }
    showScore(CurrentScore);
    RefreshListSpriteUI();
    if (CurrentScore > 0) return;
    shell().overSound = shell().lostSound;  // another one than when time is up
    end(CurrentScore);
}

void ClickHappy_GameManager::leaveStarAt(const Object& cell) {
    // The copy hangs in PanelGame and not in the grid, which would lay it out as one more cell. It
    // shrinks and flies for the same time, then destroys itself.
    Ref<Object> star = copy(starTemplate, PanelGame);
    star->setPosition(cell.position());
    scaleTo(*star, 0.3f, starSeconds);
    moveTo(*star, shell().score->object().position(), starSeconds).ease(Ease::InQuad).thenDestroy();
}

void ClickHappy_ItemVo::SetItem(bool isImage, const Picture& sprite) {
    IsImage = isImage;
    image->picture = sprite;
}

}  // namespace vision::find_target
