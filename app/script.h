#pragma once
// What a player does, written down: "960,540@2.5" and the like. Points are game pixels from the lower left.
#include <map>
#include <string_view>

#include "engine/base/random.h"
#include "engine/device/input.h"

class Script {
public:
    // Several may stand in one text, with spaces between. "@2" is a moment, "@2-3.5" from when to when. What
    // can't be read throws.
    void addTaps(std::string_view text);   // 960,540@2.5; 2:960,540@2.5-4 with a second finger
    void addDrags(std::string_view text);  // 100,100-400,100-400,300@4
    void addAway(std::string_view text);   // 4-6: another window is in front
    void addKeys(std::string_view text);   // Space@3 Right@4-6
    void addPad(std::string_view text);    // south@3 leftStick:-1,0@4-6; buttons go by their PadButton
    void addRandomPlay(double from, double to, uint64_t seed);
    void addRandomPad(double from, double to, uint64_t seed);

    void play(double time);  // feeds all that is due
    bool done() const { return events.empty() && focus.empty(); }

private:
    struct Span {
        double from, to;
    };
    static Span readSpan(std::string_view text, double usual);
    static int readFinger(std::string_view& text);
    void tap(Vec2 point, Span span, int finger = 1);
    void drag(const std::vector<Vec2>& points, Span span, int finger = 1);
    void key(Key key, Span span);

    std::multimap<double, InputEvent> events;
    std::multimap<double, bool> focus;
};
