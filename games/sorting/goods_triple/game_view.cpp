#include "games/sorting/goods_triple/game_view.h"

namespace sorting::goods_triple {
void GoodsTripleEnvironmentView::AddColorsToTempList() { _wallColorsTemp = shuffled(_wallColors); }

Color GoodsTripleEnvironmentView::GetNextColor() {
    auto next = std::ranges::find_if(_wallColorsTemp, [&](Color color) { return color != _wallColor; });
    if (next == _wallColorsTemp.end()) return _wallColor;
    _wallColor = *next;
    _wallColorsTemp.erase(next);
    if (_wallColorsTemp.empty()) {
        AddColorsToTempList();
        if (_wallColorsTemp.size() > 1) std::erase(_wallColorsTemp, _wallColor);
    }
    return _wallColor;
}
}  // namespace sorting::goods_triple
