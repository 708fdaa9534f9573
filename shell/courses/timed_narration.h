#pragma once
#include <optional>

#include "engine/media/sound.h"

namespace courses {

// A narration with moments at which its pictures change. Its player asks for them once a frame.
class TimedNarration {
public:
    // Each of the points has a `timer`, in seconds.
    template <class Point>
    void start(const Ref<SoundSource>& voice, const std::vector<Point>& points) {
        pending.clear();
        for (size_t i = 0; i < points.size(); i++) pending.push_back({points[i].timer, i});
        source = voice;
        held = false;
        source->restart();
    }
    bool started() const { return bool(source); }

    void pause();
    void resume();
    bool paused() const { return held; }

    std::optional<size_t> takePassed();  // the first point in the list that lies behind it, each once
    bool over() const;                   // played out; a pause is never its end
    float progress() const;              // 0 to 1

private:
    struct Pending {
        float time;
        size_t index;
    };
    bool playedOut() const { return source->position() >= source->clip.length(); }
    std::vector<Pending>::const_iterator firstPassed() const;

    Ref<SoundSource> source;
    std::vector<Pending> pending;
    bool held = false;
};

}  // namespace courses
