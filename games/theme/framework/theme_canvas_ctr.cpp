/*
 * Holds a theme game back until its sprites are there, and lets a banner and the companion's voice
 * accompany its end.
 */
#include "games/theme/framework/theme_canvas_ctr.h"

#include "games/theme/framework/theme_asset_load.h"

namespace theme {

void ThemeCanvasCtr::created() {
    GameShell::created();
    for (auto& banner : OverType->children()) banner->setOn(false);
}

// Without sprites the start page stays, and the next tap finds them.
Task<bool> ThemeCanvasCtr::prepare() {
    if (ThemeAssetLoad::Instance->GameAsset.empty()) {
        ThemeAssetLoad::Instance->ThemeAssetBundleRequest();
        co_return false;
    }
    co_return co_await game->prepare();
}

void ThemeCanvasCtr::GameOver(int kind, int score) {
    if (!inPlay) return;
    if (kind >= 0 && kind < OverType->childCount()) OverType->child(kind).setOn(true);
    ThemeAssetLoad::Instance->PlayCpOverSound(kind);
    // Kind 0 is won, 1 is lost, and others are neither. The base is named outright because this
    // class's own end() calls GameOver().
    GameShell::end(score, kind <= 1 ? std::optional(kind == 0) : std::nullopt);
}

std::optional<bool> inThemes(bool won) {
    return findOne<ThemeCanvasCtr>() ? std::optional(won) : std::nullopt;
}

}  // namespace theme
