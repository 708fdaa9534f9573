#pragma once
#include "engine/draw/picture.h"
#include "engine/world/signal.h"

class Film;

// Plays a video into the Sprite or Image on the same object. It follows real time, and stands while hidden
// or in a Standstill.
class VideoPlayer : public Component {
public:
    std::string source;  // a file or an http(s) address, which is played while it arrives
    bool playWhenReady = false;
    bool loop = false;
    float volume = 1;          // 0 to 1
    bool alwaysHeard = false;  // also while the app's volume is down

    Signal<> ready;  // its first picture shows
    Signal<> ended;  // once for each open(), not while it loops
    Signal<std::string> failed;

    VideoPlayer();
    ~VideoPlayer() override;

    void open(std::string source);  // makes it ready at once
    void play();                    // again from the start once it has ended
    void pause();
    void stop();          // play() opens it anew; the last picture stays
    void clearPicture();  // nothing shows until the next one

    bool playing() const;
    double length() const { return seconds; }  // known when it is ready
    double position() const { return place; }
    void setPosition(
        double seconds);  // a jump too short to see does nothing: sliders write back what they read

    void started() override;
    void frame() override;
    void disabled() override;
    void appPaused(bool paused) override;

    FIELDS(source, playWhenReady, loop, volume, alwaysHeard, ready, ended, failed, open, play, pause, stop,
           clearPicture)

private:
    void tellFilm();
    void keepVirtualTime();

    std::unique_ptr<Film> film;
    Picture picture;
    bool plays = false, isReady = false, atEnd = false, endTold = false;
    double seconds = 0, place = 0, shownPlace = 0;
};
FIELDS_IN_SOURCE(VideoPlayer)

// Every player there is; going on starts those too that did not play before.
void pauseAllVideos();
void playAllVideos();
