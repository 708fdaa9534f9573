#include "games/sorting/goods_triple/audio.h"

#include "engine/base/settings.h"

namespace sorting::goods_triple {
namespace {
constexpr auto muteKey = "IsMute";
}

bool GoodsTripleAudioManager::IsMute() { return _isMute = settings().getInt(muteKey) != 0; }

void GoodsTripleAudioManager::SetMute(bool mute) {
    _isMute = mute;
    settings().setInt(muteKey, mute);
    settings().saveNow();
}

void GoodsTripleAudioManager::play(const Sound& clip) {
    if (!_isMute) audioSource->play(clip);
}
}  // namespace sorting::goods_triple
