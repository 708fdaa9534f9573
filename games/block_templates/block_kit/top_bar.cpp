/*
 * Keeps the back button, the header and the star count in step with the game by listening to
 * screen switches and game events. The header works in one of two ways: it stays on and its text
 * is swapped, or, in an edition that hides it, the whole object is on for the game screen alone.
 */
#include "games/block_templates/block_kit/top_bar.h"

#include "games/block_templates/block_kit/edition.h"
#include "games/block_templates/block_kit/events.h"
#include "games/block_templates/block_kit/pack_game_manager.h"
#include "games/block_templates/block_kit/screens.h"

namespace block_templates {
namespace {
constexpr float fadeTime = 0.35f;
}  // namespace

// It listens before the screens start, since the bundle screen then tells its first bundle.
void PackTopBar::created() {
    BlockPuzzleScreenManager::Instance()->OnSwitchingScreens.add(
        *this, [this](const std::string& from, const std::string& to) { OnSwitchingScreens(from, to); });
    gameEvents().BundleSelected.RegisterEventHandler(
        *this, [this](const BlockPuzzleBundleInfo* bundle) { selectedBundleInfo = bundle; });
    gameEvents().LevelStarted.RegisterEventHandler(*this, [this] { OnLevelStarted(); });
    gameEvents().StarsIncreased.RegisterEventHandler(*this, [this] { showStars(); });
}

void PackTopBar::started() {
    setAtOnce(*backButton, false);
    if (edition().hidesHeader) headerText->object().setOn(false);
    showStars();
}

void PackTopBar::fade(Object& part, bool shown) {
    groupOf(part).touchable = shown;
    // The empty start takes the present alpha, so a fade that turns round midway goes on without a
    // jump.
    BlockPuzzleUIAnimation::Alpha(part, {}, shown ? 1 : 0, fadeTime).styled(Style::EaseOut).Play();
}

void PackTopBar::setAtOnce(Object& part, bool shown) {
    groupOf(part).touchable = shown;
    groupOf(part).alpha = shown ? 1 : 0;
}

void PackTopBar::OnSwitchingScreens(const std::string& fromScreenId, const std::string& toScreenId) {
    fade(*backButton, toScreenId != BlockPuzzleScreenManager::Instance()->homeScreenId);
    // An edition that keeps its header on only has to empty the text when the game is left.
    if (edition().hidesHeader) headerText->object().setOn(toScreenId == "game");
    else if (fromScreenId == "game") BlockPuzzleUIAnimation::SwapText(*headerText, "", headerSwapTime);
}

void PackTopBar::OnLevelStarted() {
    // The index counts from 0, so index 4 is shown as 5.
    const int number = PackGameManager::Instance()->ActiveLevelData->LevelIndex + 1;
    const std::string header = formatText(edition().levelHeader, number);
    // Away from the game screen the number fades in; on it, from one level to the next, it changes
    // at once.
    if (BlockPuzzleScreenManager::Instance()->CurrentScreenId() != "game")
        return BlockPuzzleUIAnimation::SwapText(*headerText, header, headerSwapTime);
    BlockPuzzleUIAnimation::DestroyAllAnimations(headerText->object());  // a swap would bring an older number
    // The swap just cut off may have left the text half faded.
    headerText->color.a = 1;
    headerText->text = header;
}

void PackTopBar::showStars() {
    if (starAmountText) starAmountText->text = toText(PackGameManager::Instance()->StarAmount());
}

}  // namespace block_templates
