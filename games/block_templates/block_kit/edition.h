#pragma once
// Where the three puzzles differ in what they share. The scene says which one it is:
//
//     GameEdition: {kind: blockEscape}
#include "engine/base/log.h"
#include "engine/world/component.h"

namespace block_templates {

// A message with {0} for what it is about; without a text nothing is logged.
struct Complaint {
    const char* text = nullptr;
    LogLevel level = LogLevel::error;

    void operator()(std::string_view about) const {
        if (text) logText(level, text, about);
    }
};

struct Edition {
    // Saving
    std::string (*saveFolder)() = nullptr;
    bool oneSaveFile = false;  // "save.json", never scrambled, in place of a file for each manager
    bool flatBoards = false;   // a saved board has its "id" beside its own keys, not above its "data"
    const char* coins = "";    // the currency that buys packs

    // Screens
    bool takesBackKey = true;
    bool knowsTallPhone = false;     // and its notch, whatever the device says
    bool bothListsSlide = true;      // else the old bundle's packs vanish at once
    bool buysOnTap = false;          // else "purchase_pack" asks first
    const char* starLockPopup = "";  // for a pack that wants more stars
    const char* starPrice = "{0}";
    bool locksLevels = true;  // else the list starts any level
    const char* levelHeader = "第{0}关";
    bool hidesHeader = true;  // away from the board; else its text is emptied

    Complaint unknownScreen{}, screenNotShown{}, unknownPopup{}, unknownSound{}, unknownCurrency{};
    Complaint saveFailed{}, itemWithoutButton{};
};

const Edition& edition();  // of the scene that is open, or that is just closing

class GameEdition : public Component {
public:
    static constexpr int startOrder = -900;  // before any manager looks for its file

    enum class Kind { blockPlacement, blockEscape, dotConnect };
    Kind kind = Kind::blockPlacement;

    void created() override;
    FIELDS(kind)
};

}  // namespace block_templates
