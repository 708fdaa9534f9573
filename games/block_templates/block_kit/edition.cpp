/*
 * Keeps one constant row of settings for each puzzle and a pointer to the row in force. A
 * GameEdition in the scene moves the pointer when it is created, and edition() hands that row to
 * whoever asks. Its startOrder puts this before the managers, which would otherwise look in
 * another puzzle's save folder.
 */
#include "games/block_templates/block_kit/edition.h"

#include "core/state/path_static.h"
#include "engine/base/files.h"

namespace block_templates {
namespace {
using Folders = PathStatic::PersistentDataPath;

// The rows stand in the order of GameEdition::Kind, which indexes them. What a row leaves out
// keeps the default from Edition: the blockEscape row has no unknownSound, so that complaint has
// no text and logs nothing.
const Edition editions[] = {
    {
        .saveFolder = [] { return dataFolder() + "/SaveFiles"; },
        .coins = "coins",
        .bothListsSlide = false,
        .buysOnTap = true,
        .unknownScreen = {"[ScreenTransitionController] No Screen exists with the id {0}"},
        .screenNotShown = {"[ScreenController] Could not find screen with the given screenId: {0}"},
        .unknownPopup = {"[PopupController] Popup with id {0} does not exist", LogLevel::warning},
        .unknownSound = {"[SoundManager] There is no Sound Info with the given id: {0}"},
        .unknownCurrency = {"[CurrencyManager] TrySpend : The given currencyId \"{0}\" does not exist"},
        .saveFailed = {"An exception occured while saving {0}"},
        .itemWithoutButton = {"[ClickableListItem] There is no Button on object {0}"},
    },
    {
        .saveFolder = [] { return Folders::DATAPACKET() + "/SaveFiles"; },
        .coins = "BlockEscapecoins",
        .starLockPopup = "not_enough_stars",
        .hidesHeader = false,
        .unknownPopup = {"Popup with id: {0} does not exist!"},
        .unknownCurrency =
            {"[CurrencyManager] CheckCurrencyExists : The given currencyId \"{0}\" does not exist"},
    },
    {
        .saveFolder = &Folders::DATAPACKET,
        .oneSaveFile = true,
        .flatBoards = true,
        .takesBackKey = false,
        .knowsTallPhone = true,
        .starLockPopup = "pack_locked",
        .starPrice = "收集 {0} ",
        .locksLevels = false,
        .levelHeader = "关卡 {0}",
        .screenNotShown = {"[ScreenController] Screen with id '{0}' does not exist."},
        .unknownPopup = {"[PopupController] Popup with id {0} does not exist"},
    },
};

// A scene without a GameEdition goes on with the row of the last one, or with the first row if
// there was none.
const Edition* current = &editions[0];
}  // namespace

const Edition& edition() { return *current; }

void GameEdition::created() { current = &editions[int(kind)]; }

}  // namespace block_templates
