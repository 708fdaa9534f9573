#include "games/kit/eye_views.h"

#include "engine/base/format.h"
#include "engine/base/text.h"
#include "engine/device/window.h"
#include "engine/draw/camera.h"
#include "engine/draw/frame.h"
#include "engine/draw/world_text.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"
#include "engine/world/world_parts.h"
#include "games/kit/glasses.h"

namespace {
constexpr int clearStep = 100;      // of 255: a change that a weak eye notices
constexpr int mostColour = 100;     // between the channels of what is toned down for both eyes
constexpr int fewestPixels = 12;    // of a thing that counts as seen
constexpr float mostLight = 0.6f;   // of the screen: pages, frames and buttons take less
constexpr float sameMiddle = 0.1f;  // of its size
constexpr float sameSize = 2.5f;    // times as large, or as small

int channelOf(Eye eye) { return int(eye) - int(Eye::red); }

struct Thing {
    Ref<Component> part;
    Eye eye;
    Bounds2D place;  // on the screen
};

std::vector<Thing> shownThings() {
    std::vector<Thing> all;
    for (auto& graphic : findAll<Graphic>()) {
        const Object& object = graphic->object();
        if (!graphic->on() || graphic->color.a <= 0 || dynamic_cast<TouchArea*>(graphic.get())) continue;
        if (!canvasOf(object)) continue;
        Bounds2D area = object.rectangle()->area();
        Vec2 a = screenPoint(object, area.min), b = screenPoint(object, area.max);
        all.push_back({graphic, eyeOf(*graphic), {glm::min(a, b), glm::max(a, b)}});
    }
    Ref<Camera> camera = mainCamera();
    for (Drawn* thing : shownNow().things) {
        if (thing->tint().a <= 0) continue;
        Bounds box = thing->bounds();
        Vec2 a{0}, b{0};
        if (camera && !box.empty()) a = flat(camera->toScreen(box.min)), b = flat(camera->toScreen(box.max));
        all.push_back({thing, eyeOf(*thing), {glm::min(a, b), glm::max(a, b)}});
    }
    return all;
}

// What a text says, where colour tags in it may give letters to an eye.
std::string* taggedText(const Thing& thing) {
    if (thing.eye == Eye::bare) return nullptr;
    if (auto* text = dynamic_cast<Text*>(thing.part.get())) return text->tags ? &text->text : nullptr;
    auto* text = dynamic_cast<WorldText*>(thing.part.get());
    return text ? &text->text : nullptr;
}

std::map<std::string, Color> colorTagsOf(const Thing& thing) {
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

Pixels drawnWithout(const std::vector<Thing>& things, std::initializer_list<Eye> eyes) {
    auto show = [&](bool on) {
        for (const Thing& thing : things)
            if (std::ranges::count(eyes, thing.eye)) thing.part->setOn(on);
    };
    // Tagged letters turn clear, so that the rest of their line stays where it is.
    std::map<std::string*, std::string> texts;
    for (const Thing& thing : things)
        for (const auto& [tag, color] : colorTagsOf(thing)) {
            if (!std::ranges::count(eyes, eyeOf(color))) continue;
            std::string* text = taggedText(thing);
            texts.emplace(text, *text);
            *text = replaced(*text, tag, "<color=" + hexText(color.withAlpha(0), true) + ">");
        }
    show(false);
    Pixels frame = drawn();
    show(true);
    for (const auto& [text, before] : texts) *text = before;
    return frame;
}

int pixelsApart(const Pixels& a, int channelA, const Pixels& b, int channelB, int step) {
    int count = 0;
    for (size_t i = 0; i < a.bytes.size(); i += 4)
        count += std::abs(a.bytes[i + channelA] - b.bytes[i + channelB]) >= step;
    return count;
}

float lightPart(const Pixels& frame) {
    int count = 0;
    for (size_t i = 0; i < frame.bytes.size(); i += 4) count += frame.bytes[i] >= clearStep;
    return float(count) / float(frame.width * frame.height);
}

bool nearlyPure(Color color) {
    float most = std::max({color.r, color.g, color.b});
    return most > 0.5f && color.r + color.g + color.b < 1.3f * most;
}

bool sitsOn(Bounds2D mark, Bounds2D thing) {
    Vec2 size = thing.size(), off = glm::abs(mark.center() - thing.center());
    for (int axis = 0; axis < 2; axis++)
        if (off[axis] >= size[axis] * sameMiddle || mark.size()[axis] > size[axis] * sameSize ||
            mark.size()[axis] < size[axis] / sameSize)
            return false;
    return true;
}

bool isNamed(const Object& object, const std::vector<std::string>& names) {
    for (const Object* at = &object; at; at = at->parent().get())
        for (const std::string& name : names)
            if (at->name == name || at->name == name + "(Clone)") return true;
    return false;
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
                std::fill_n(seen, 3, shown[eye ? other : 0]);
                seen[3] = 255;
            }
        }
    return all;
}

std::string eyeFaults(const std::vector<std::string>& forBoth) {
    if (!eyesKeptApart()) return "the scene does not say which glasses are worn\n";
    if (!windowOpen()) openWindow({.width = windowPixels().x, .height = windowPixels().y, .offscreen = true});
    const Eye other = eyeOf(eyeColor(1));
    const std::vector<Thing> things = shownThings();
    std::string faults;

    for (const Thing& thing : things) {
        const Object& object = thing.part->object();
        for (const auto& [tag, color] : colorTagsOf(thing))
            if (Eye eye = eyeOf(color); eye != Eye::red && eye != other && nearlyPure(color))
                faults += formatText("{} of {} is the colour of neither glass\n", tag, object.path());
        if (thing.eye == Eye::bare || thing.eye == Eye::red || thing.eye == other) continue;
        if (nearlyPure(tintOf(*thing.part)) || thing.eye != Eye::both)
            faults += object.path() + " has the colour of neither glass\n";
        if (isNamed(object, forBoth)) continue;
        auto marked = std::ranges::find_if(
            things, [&](const Thing& one) { return isOneEye(one.eye) && sitsOn(thing.place, one.place); });
        if (marked != things.end())
            faults +=
                formatText("{} shows both eyes where {} is\n", object.path(), marked->part->object().path());
    }

    for (auto [eye, opposite, name] : {std::tuple{Eye::red, other, "red"}, {other, Eye::red, "other"}}) {
        Pixels with = drawn(), without = drawnWithout(things, {eye});
        if (int leaks = pixelsApart(with, channelOf(opposite), without, channelOf(opposite), 1))
            faults += formatText("the {} eye's things change {} pixels of the opposite eye\n", name, leaks);
        if (pixelsApart(with, channelOf(eye), without, channelOf(eye), clearStep) < fewestPixels)
            faults +=
                formatText("the {} eye sees nothing of its own: there is none, or it lies on light\n", name);
    }

    Pixels common = drawnWithout(things, {Eye::red, other, Eye::bare});
    if (int stray = pixelsApart(common, 0, common, channelOf(other), mostColour); stray >= fewestPixels)
        faults += formatText("{} pixels that are meant for both eyes are dark for one\n", stray);
    if (lightPart(common) > mostLight)
        faults += "most of the screen is light for both eyes: a backdrop shows\n";
    return faults;
}
