/*
 * Changes the music and the picture's colours as the flight begins, on events from the play button
 * and the take-off. Components listen while they are enabled and take their listeners off when
 * disabled. The fades run as routines that set a volume or the saturation at each frame's end,
 * reading their progress from a clock, so uneven frames do not change how long they last.
 */
#include "games/jump/free_flight/flight_music.h"

#include "games/jump/free_flight/free_flight.h"

namespace jump::free_flight {

namespace {
constexpr float musicAfter = 0.5f, silent = 0.01f;
constexpr float menuPace = 0.1f, gameplayPace = 0.5f;  // of a fade, each second
constexpr float coloursAfter = 0.5f, coloursPace = 1.2f, nearlyFull = 0.99f;
}  // namespace

// ---- Music

void FK_MusicController::created() {
    if (!menu || !on()) return;
    // Noted before a fade can lower it; FadeOutMenu() scales from this value and restores it.
    _initMenuVolume = menu->volume;
    if (playOnStart) menu->restart();
}

void FK_MusicController::enabled() {
    if (!changeMusicOnTakeOff) return;
    FK_UIEventsPublisher::OnPlayEvent.add(*this, [this] { OnPlayClicked(); });
    FK_TakeOffPublisher::OnTakeOffEvent.add(*this, [this] { StartGameplay(); });
}

void FK_MusicController::disabled() {
    FK_UIEventsPublisher::OnPlayEvent.removeAllOf(*this);
    FK_TakeOffPublisher::OnTakeOffEvent.removeAllOf(*this);
}

void FK_MusicController::Pause() {
    for (auto& source : {menu, gameplay})
        if (source && source->playing()) source->pause();
}

void FK_MusicController::UnPause() {
    for (auto& source : {menu, gameplay})
        if (source && !source->playing()) source->resume();
}

void FK_MusicController::StartGameplay() {
    after(musicAfter, [this] { StartGameplayCore(); });
}

void FK_MusicController::StartGameplayCore() {
    // A tune that is already playing is not started over by another take-off.
    if (gameplay && !gameplay->playing()) gameplay->restart();
}

Routine FK_MusicController::FadeOutMenu() {
    if (!menu) co_return;
    const double start = realTime();
    for (float left = 1; left > silent;) {
        co_await frameEnd();
        // At a speed of 1 the fade is halfway after 5 seconds and through after 10. The speed must
        // be above 0, or the loop would not end.
        left = 1 - mixSmooth(0, 1, float(realTime() - start) * menuMusicFadeOutSpeed * menuPace);
        menu->volume = left * _initMenuVolume;
    }
    co_await frameEnd();
    menu->stop();
    // Restored only after the stop, so the full volume is not heard but is there for the next
    // start.
    menu->volume = _initMenuVolume;
}

Routine FK_MusicController::FadeOutGameplay() {
    if (!gameplay) co_return;
    const double start = realTime();
    // Read at the start, so this must not begin while another fade has the volume lowered: that
    // would become the usual one.
    const float usual = gameplay->volume;
    for (float left = 1; left > silent;) {
        co_await frameEnd();
        left = 1 - mixSmooth(0, 1, float(realTime() - start) * gameplayPace);
        gameplay->volume = left * usual;
    }
    co_await frameEnd();
    gameplay->pause();
    gameplay->volume = usual;
}

// ---- Colours

void FK_SaturationController::started() {
    _colorCorrectionFx = findOne<ScreenEffects>();
    listen();
}

void FK_SaturationController::enabled() { listen(); }

void FK_SaturationController::listen() {
    // Both started() and enabled() come here, so the old listener goes first, or one take-off
    // would start two fades.
    FK_TakeOffPublisher::OnTakeOffEvent.removeAllOf(*this);
    if (_colorCorrectionFx) FK_TakeOffPublisher::OnTakeOffEvent.add(*this, [this] { OnTakeOff(); });
}

void FK_SaturationController::disabled() { FK_TakeOffPublisher::OnTakeOffEvent.removeAllOf(*this); }

Routine FK_SaturationController::ease() {
    co_await seconds(coloursAfter);
    _saturationTweenStartTime = gameTime();
    for (;;) {
        co_await frameEnd();
        if (_colorCorrectionFx->saturation >= nearlyFull) break;
        // Full after 1 / 1.2, about 0.83 seconds. A picture that begins at 0.4 stays there until
        // the curve has passed it.
        const float full = mixSmooth(0, 1, float(gameTime() - _saturationTweenStartTime) * coloursPace);
        _colorCorrectionFx->saturation = std::max(_colorCorrectionFx->saturation, full);  // never paler
    }
    _colorCorrectionFx->saturation = 1;
}

}  // namespace jump::free_flight
