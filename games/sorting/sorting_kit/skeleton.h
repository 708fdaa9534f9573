#pragma once
#include "games/kit/score.h"
#include "games/sorting/sorting_kit/manager.h"

namespace sorting {

// All in which the games on this skeleton differ; each scene fills in its own. In keys {0} stands for the
// scene's name.
class Skeleton : public Manager<Skeleton> {
public:
    std::string gemKey = "{0}Gem", menuKey = "{0}Menu";
    std::string purchasedKey = "{0}ShopItem_purchased_";  // and the item's number
    std::string maxLevelKey;                              // and the app's version; none: not stored

    // The menu comes at the very first start and after any break. Without a key: only after the app was quit.
    std::string firstKey = "{0}First";

    bool loadsGently = false;     // behind the loading panel
    bool winEndsTweens = false;   // whatever moves stops where it is
    bool unmutesAtStart = false;  // a stored "off" mutes in any case
    bool previews = false;        // a tap on a look tries it on, and the menu shows the first one
    float winAfter = 0;           // seconds until the panel
    float loseAfter = 0;
    int poolBatch = 20;   // copies made in one frame
    std::string tooPoor;  // none: the message box's own text

    FIELDS(gemKey, menuKey, purchasedKey, maxLevelKey, firstKey, loadsGently, winEndsTweens, unmutesAtStart,
           previews, winAfter, loseAfter, poolBatch, tooPoor)
};

inline const Skeleton& skeleton() { return *Skeleton::Instance(); }

}  // namespace sorting
