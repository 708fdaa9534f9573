#include "games/theme/picture_matching/picture_matching.h"

#include "games/theme/framework/theme_asset_load.h"

namespace theme::picture_matching {

void ThemeMatchingManager::begin(int) {
    board->deal(*this, {._numberOfObjects = 7, .gratingSpeed = 0.3f, ._diffent = 2},
                ThemeAssetLoad::Instance->GameAsset, progress);
}

}  // namespace theme::picture_matching
