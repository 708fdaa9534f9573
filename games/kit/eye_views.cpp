/*
 * Draws the scene several times and compares the pictures to find out what each eye gets through
 * its glass. eyeFaults() takes the list from shownThings() once, judges colours and places from
 * it, then draws with and without the things of one eye and counts the changed pixels in each
 * channel. drawnWithout() alters the scene for one picture and puts it back, so that the next
 * starts from the same state. What the watch gathered during play is added last. withEyeViews()
 * draws nothing and splits a ready frame by channel.
 */
#include "games/kit/eye_views.h"

#include "engine/base/format.h"
#include "engine/base/text.h"
#include "engine/device/window.h"
#include "engine/draw/detail.h"
#include "engine/draw/frame.h"
#include "engine/draw/world_text.h"
#include "engine/ui/text.h"
#include "engine/world/world_parts.h"
#include "games/kit/eye_watch.h"
#include "games/kit/glasses.h"

namespace {
constexpr int sharpEdges = 1;       // finer, all edges change as soon as something solid is switched off
constexpr int clearStep = 100;      // of 255: a change that a weak eye notices
constexpr int mostColour = 100;     // between the channels of what is toned down for both eyes
constexpr int fewestPixels = 12;    // of a thing that counts as seen
constexpr float mostLight = 0.6f;   // of the screen: pages, frames and buttons take less
constexpr float sameMiddle = 0.1f;  // of its size
constexpr float sameSize = 2.5f;    // times as large, or as small

// Red gives 0; the order of Eye from there on has to be that of the bytes in a pixel.
int channelOf(Eye eye) { return int(eye) - int(Eye::red); }

// What a text says, where colour tags in it may give letters to an eye.
std::string* taggedText(const SeenThing& thing) {
    if (thing.eye == Eye::bare) return nullptr;
    if (auto* text = dynamic_cast<Text*>(thing.part.get())) return text->tags ? &text->text : nullptr;
    auto* text = dynamic_cast<WorldText*>(thing.part.get());
    return text ? &text->text : nullptr;
}

// The keys are whole tags as they stand in the text, so that drawnWithout() can swap them. For the
// colour red without quotes, value lies 7 and end 10 letters after the tag's start, so three
// letters are parsed. A tag without an end stops the search; one with an unreadable colour is
// passed over.
std::map<std::string, Color> colorTagsOf(const SeenThing& thing) {
    std::map<std::string, Color> tags;
    const std::string* text = taggedText(thing);
    if (!text) return tags;
    for (size_t at = 0; (at = text->find("<color=", at)) != text->npos; at++) {
        const size_t value = text->find('=', at) + 1, end = text->find('>', at);
        if (end == text->npos) break;
        if (auto color = parseColor(replaced(text->substr(value, end - value), "\"", "")))
            tags[text->substr(at, end + 1 - at)] = *color;
    }
    return tags;
}

Pixels drawn() {
    runPhase(Phase::draw);
    return readFrame();
}

// Whatever belongs to one of these eyes is switched off for one picture and then on again, without
// asking how it was before: things must hold nothing that was off.
Pixels drawnWithout(const std::vector<SeenThing>& things, std::initializer_list<Eye> eyes) {
    auto show = [&](bool on) {
        for (const SeenThing& thing : things)
            if (std::ranges::count(eyes, thing.eye)) thing.part->setOn(on);
    };
    // Tagged letters turn clear, so that the rest of their line stays where it is.
    std::map<std::string*, std::string> texts;
    for (const SeenThing& thing : things)
        for (const auto& [tag, color] : colorTagsOf(thing)) {
            if (!std::ranges::count(eyes, eyeOf(color))) continue;
            std::string* text = taggedText(thing);
            // At a second tag in the same text, emplace() leaves the first entry alone, so it
            // still holds the text from before all changes.
            texts.emplace(text, *text);
            *text = replaced(*text, tag, "<color=" + hexText(color.withAlpha(0), true) + ">");
        }
    show(false);
    Pixels frame = drawn();
    show(true);
    for (const auto& [text, before] : texts) *text = before;
    return frame;
}

struct Difference {
    int pixels = 0;
    Vec2 place{0};  // where most of them are, in game pixels
};

// Counts the pixels that differ by step or more and sorts them into squares of 32 by 32; the
// fullest gives the place. Pixel 70,40 falls into square 2,1 with its middle at 80,48. If the
// frame is 960 by 540 and the screen 1920 by 1080 game pixels, that is 160,984, as y runs the
// other way there. Both frames must have the same size.
Difference differenceOf(const Pixels& a, int channelA, const Pixels& b, int channelB, int step) {
    constexpr int side = 32;
    Difference found;
    std::map<std::pair<int, int>, int> squares;
    for (int y = 0; y < a.height; y++)
        for (int x = 0; x < a.width; x++)
            if (std::abs(a.at(x, y)[channelA] - b.at(x, y)[channelB]) >= step)
                found.pixels++, squares[{x / side, y / side}]++;
    if (!found.pixels) return found;
    const auto [column, row] =
        std::ranges::max_element(squares, {}, &decltype(squares)::value_type::second)->first;
    const Vec2 share = (Vec2(column, row) + 0.5f) * float(side) / Vec2(a.width, a.height);
    found.place = Vec2(share.x, 1 - share.y) * screenSize();
    return found;
}

// "around 960,540, near Field/Star"; of several it is the smallest.
std::string whereabouts(Vec2 place, const std::vector<SeenThing>& things, Eye eye) {
    std::string name = "nothing";
    std::pair<float, float> nearest(1e9f, 0);
    for (const SeenThing& thing : things) {
        if (thing.eye != eye) continue;
        const Vec2 size = thing.place.size();
        // 0 when the place lies inside the thing. The pair compares this first and the area
        // second.
        const float way = glm::distance(place, glm::clamp(place, thing.place.min, thing.place.max));
        if (std::pair here(way, size.x * size.y); here < nearest)
            nearest = here, name = thing.part->object().path();
    }
    return formatText("around {},{}, near {}", int(place.x), int(place.y), name);
}

float lightPart(const Pixels& frame) {
    int count = 0;
    for (size_t i = 0; i < frame.bytes.size(); i += 4) count += frame.bytes[i] >= clearStep;
    return float(count) / float(frame.width * frame.height);
}

// One channel has to carry nearly all the light: 1, 0.2, 0 adds up to 1.2 and passes, 1, 0.4, 0
// adds up to 1.4 and does not.
bool nearlyPure(Color color) {
    float most = std::max({color.r, color.g, color.b});
    return most > 0.5f && color.r + color.g + color.b < 1.3f * most;
}

// On a thing 100 wide, the mark's middle must be less than 10 off and its width between 40 and
// 250; the same goes for the height. A thing without size never passes.
bool sitsOn(Bounds2D mark, Bounds2D thing) {
    Vec2 size = thing.size(), off = glm::abs(mark.center() - thing.center());
    for (int axis = 0; axis < 2; axis++)
        if (off[axis] >= size[axis] * sameMiddle || mark.size()[axis] > size[axis] * sameSize ||
            mark.size()[axis] < size[axis] / sameSize)
            return false;
    return true;
}
}  // namespace

Pixels withEyeViews(const Pixels& frame) {
    int other = sceneGlasses() == Glasses::redGreen ? 1 : 2;
    Pixels all(frame.width * 3, frame.height);
    for (int y = 0; y < frame.height; y++)
        for (int x = 0; x < frame.width; x++) {
            const uint8_t* shown = frame.at(x, y);
            std::copy_n(shown, 4, all.at(x, y));
            for (int eye = 0; eye < 2; eye++) {
                uint8_t* seen = all.at(x + frame.width * (eye + 1), y);
                // One channel fills all three, so each view is grey and as bright as that channel.
                std::fill_n(seen, 3, shown[eye ? other : 0]);
                seen[3] = 255;
            }
        }
    return all;
}

std::string eyeFaults(const std::vector<std::string>& forBoth) {
    if (!eyesKeptApart()) return "the scene does not say which glasses are worn\n";
    if (!windowOpen()) openWindow({.width = windowPixels().x, .height = windowPixels().y, .offscreen = true});
    fixDetail(sharpEdges);
    const Eye other = eyeOf(eyeColor(1));
    const std::vector<SeenThing> things = shownThings();
    std::string faults;

    for (const SeenThing& thing : things) {
        const Object& object = thing.part->object();
        for (const auto& [tag, color] : colorTagsOf(thing))
            if (Eye eye = eyeOf(color); eye != Eye::red && eye != other && nearlyPure(color))
                faults += formatText("{} of {} is the colour of neither glass\n", tag, object.path());
        // Only what is for both eyes, or for an eye that neither glass serves, goes on from here.
        if (thing.eye == Eye::bare || thing.eye == Eye::red || thing.eye == other) continue;
        if (nearlyPure(tintOf(*thing.part)) || thing.eye != Eye::both)
            faults += object.path() + " has the colour of neither glass\n";
        if (isNamed(object.path(), forBoth)) continue;
        auto marked = std::ranges::find_if(things, [&](const SeenThing& one) {
            return isOneEye(one.eye) && sitsOn(thing.place, one.place);
        });
        if (marked != things.end())
            faults +=
                formatText("{} shows both eyes where {} is\n", object.path(), marked->part->object().path());
    }

    for (auto [eye, opposite, name] : {std::tuple{Eye::red, other, "red"}, {other, Eye::red, "other"}}) {
        Pixels with = drawn(), without = drawnWithout(things, {eye});
        if (auto leak = differenceOf(with, channelOf(opposite), without, channelOf(opposite), 1); leak.pixels)
            faults += formatText("the {} eye's things change {} pixels of the opposite eye {}\n", name,
                                 leak.pixels, whereabouts(leak.place, things, eye));
        // Judged in the eye's own channel. A red thing on white leaves red at 255 and so changes
        // nothing there, however plain it looks without glasses.
        if (differenceOf(with, channelOf(eye), without, channelOf(eye), clearStep).pixels < fewestPixels)
            faults +=
                formatText("the {} eye sees nothing of its own: there is none, or it lies on light\n", name);
    }

    Pixels common = drawnWithout(things, {Eye::red, other, Eye::bare});
    // The picture is compared with itself, one eye's channel against the other's: what both should
    // see must be about as bright in each.
    if (auto stray = differenceOf(common, 0, common, channelOf(other), mostColour);
        stray.pixels >= fewestPixels)
        faults += formatText("{} pixels that are meant for both eyes are dark for one {}\n", stray.pixels,
                             whereabouts(stray.place, things, Eye::both));
    if (lightPart(common) > mostLight)
        faults += "most of the screen is light for both eyes: a backdrop shows\n";
    return faults + eyeCompanions(forBoth);
}
