// cover_tool GAME MEDIA: plays each scene of a game's folder and writes its cover, and what a child sees and
// hears before it plays: what to wear, and how the game goes.
#include <SDL_image.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <regex>

#include "app/stage.h"
#include "core/packages/native_scene_config.h"
#include "engine/base/files.h"
#include "engine/base/format.h"
#include "engine/device/window.h"
#include "engine/ui/image.h"
#include "engine/ui/lines.h"
#include "engine/ui/text.h"
#include "engine/world/project_files.h"
#include "server/features/training/wear.h"
#include "tools/covers/finish.h"
#include "tools/covers/framing.h"
#include "tools/covers/sitting.h"

namespace fs = std::filesystem;

namespace {
// Makes the pictures and the spoken lines that go with the scenes of one game. The parent process
// picks the rows of the app's scene table whose scene file lies in the game's folder, and runs
// `draw` for each in a child process. There the scene is played first, and the shots from it
// become the PNG cover and, set into a second scene, the JPEG tutorial picture. Once every child
// has succeeded, the parent lists what to say and hands it to content_tool. The wishes in the
// game's covers.data steer the playing, the framing and the hint.
constexpr int windowWidth = 1280, windowHeight = 720;
constexpr int coverWidth = 480, coverHeight = 320, coverCorner = 44;
constexpr float shotCorner = 0.035f;  // of its width
constexpr float arrowTip = 50;        // from its middle
constexpr Vec2 emblemPlace{400, -140};
constexpr int jpegQuality = 88;
constexpr int longestRun = 300;  // seconds of real time

// The last two names of the path make the content name, as in "family/game/covers.data". So `game`
// must not end in a slash, which `canonical` in `main` ensures, and the content source must be
// added before.
CoverWishes wishesOf(const fs::path& game, const std::string& scene) {
    const std::string file = game.parent_path().filename() / game.filename() / "covers.data";
    return wishesFor(*loadData<std::vector<CoverWishes>>(file), scene);
}

// The keys are the names that `wearFor` returns. `tutorialOf` looks for objects of the same names
// below "Wear", and `speak` throws for a name that is not here.
const std::map<std::string, std::string> wearing = {{"Patch", "戴好眼罩。"},
                                                    {"RedGreen", "戴上红绿眼镜。"},
                                                    {"RedBlue", "戴上红蓝眼镜。"},
                                                    {"Headset", "戴上头盔，拿好手柄。"},
                                                    {"None", "不戴眼罩和彩色眼镜。"}};

bool forHeadset(const std::string& scene) { return scene.find("VR") != scene.npos; }

std::string wearFor(const NativeSceneConfig::Config& row) {
    return server::training::wearFor(row.SceneName, row.ChinaSceneName, int(row.type));
}

// Returns a reference into `wishes`. A temporary will do only within one expression, as in
// `speak`.
const std::string& hintFor(const NativeSceneConfig::Config& row, const CoverWishes& wishes) {
    return forHeadset(row.SceneName) && !wishes.padHint.empty() ? wishes.padHint : wishes.hint;
}

// A headset's scene is shown as its twin for the screen, which is not split in two.
std::string sceneToPlay(const fs::path& game, const std::string& scene, const CoverWishes& wishes) {
    // A wish wins without a look at whether that scene exists.
    if (!wishes.plays.empty()) return wishes.plays;
    // The marks with an underscore come first: "Farm_VR" becomes "Farm", where "VR" alone would
    // leave "Farm_".
    for (std::string_view mark : {"_VR", "VR_", "VR"})
        if (size_t at = scene.find(mark); at != scene.npos) {
            std::string twin = std::string(scene).erase(at, mark.size());
            if (fs::exists(game / (twin + ".scene"))) return twin;
        }
    // Without a twin the headset's scene itself is played, and `draw` then cuts out one eye's
    // part.
    return scene;
}

Pixels coverOf(const Shots& shots, const CoverWishes& wishes) {
    const Pixels& shot = shots.bare;
    constexpr float aspect = float(coverWidth) / coverHeight;
    Cut part = liveliestPart(shot, {0, 0, float(shot.width), float(shot.height)}, aspect);
    // A view counts in screen units with y upwards, a cut in pixels from the top. With a screen
    // 1080 high and a shot 720 high, {960, 540, 600} becomes {640, 360, 400}: left 440, top about
    // 227, 400 wide and about 267 high.
    if (wishes.view) {
        Vec3 view = *wishes.view * (shot.height / screenSize().y);
        part = {view.x - view.z / 2, shot.height - view.y - view.z / aspect / 2, view.z, view.z / aspect};
    }
    Pixels cover = cutOut(shot, part, coverWidth, coverHeight, coverCorner);
    // Before the sticker goes on, so that it keeps its own colours.
    if (shots.behindGlasses) brighten(cover);
    if (wishes.emblem) stickOn(cover, wishes.emblem.pixels());
    return cover;
}

// Over the game.
Object& show(const char* name, Vec2 place) {
    Object& shown = *findObject("Screen")->find(name);
    shown.setOn(true);
    shown.setLocalPosition(Vec3(place, 0));
    return shown;
}

void showArrowhead(const char* name, Vec2 from, Vec2 tip) {
    // The angle counts from the x axis: a way straight up gives 90 degrees.
    const Vec2 way = tip - from;
    show(name, tip).setLocalAngles({0, 0, glm::degrees(std::atan2(way.y, way.x))});
}

// The finger, and the way it goes.
void showTouch(const CoverWishes& wishes) {
    const Vec2 size = findObject("Screen")->rectangle()->size();
    // From screen units to places about the middle of "Screen". With a screen of 1920 by 1080 and
    // a picture of 960 by 540, (960, 270) becomes (0, -135).
    auto place = [&](Vec2 point) { return (point / screenSize() - 0.5f) * size; };
    std::vector<Vec2> way = {place(*wishes.hand)};
    for (Vec2 point : wishes.way) way.push_back(place(point));
    // A single point is a mere touch: it gets no line and no arrowhead.
    if (way.size() > 1) {
        for (const char* name : {"Edge", "Way"}) findObject(name)->get<Polyline>()->points = way;
        showArrowhead("Head", way[way.size() - 2], way.back());
        if (wishes.toAndFro) showArrowhead("Back", way[1], way[0]);
    }
    const Vec2 middle = (way.front() + way.back()) / 2.f;
    const bool down = way.back().y < way.front().y;  // then a hand at its beginning would hide the way
    show("Ring", wishes.toAndFro ? middle : way.front());
    // At the end of a downward way the hand sits `arrowTip` below the tip, so that the arrowhead
    // stays in sight.
    show("Hand", wishes.toAndFro ? middle : down ? way.back() - Vec2(0, arrowTip) : way.front());
    if (wishes.holds) show("Held", way.front());
}

Pixels tutorialOf(const Pixels& play, const NativeSceneConfig::Config& row, const CoverWishes& wishes) {
    auto source =
        addContentSource(std::make_shared<SingleFile>(sourceFolder() + "/tools/covers/Tutorial.scene"));
    loadScene("Tutorial");
    pass(0.1);
    findObject("Wear")->find(wearFor(row))->setOn(true);
    // From scene units to window pixels, so that the shot is cut at the size at which it is shown:
    // on a screen 1080 high, 960 units are 640 pixels.
    const Vec2 size = findObject("Screen")->rectangle()->size() * (windowHeight / screenSize().y);
    findObject("Screen")->get<Image>()->picture = Picture::fromPixels(cutOut(
        play, {0, 0, float(play.width), float(play.height)}, int(size.x), int(size.y), size.x * shotCorner));
    // One kind of help at most: a headset's scene shows the gamepad even if a hand or an emblem is
    // wished for.
    if (forHeadset(row.SceneName))
        for (const std::string& part : wishes.pad) findObject("Gamepad")->find(part)->setOn(true);
    else if (wishes.hand) showTouch(wishes);
    else if (wishes.emblem) show("Emblem", emblemPlace).get<Image>()->picture = wishes.emblem;
    findObject("Hint/Text")->get<Text>()->text =
        std::regex_replace(hintFor(row, wishes), std::regex("\\([^)]*\\)"), "");  // readings, for the voice
    pass(0.1);
    Pixels picture = drawnFrame();
    endWorld();
    return picture;
}

// The surface only borrows the pixels, and SDL wants them writable. Hence the copy, which outlives
// the surface.
void saveJpeg(Pixels picture, const fs::path& path) {
    fs::create_directories(path.parent_path());
    std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> surface(
        SDL_CreateRGBSurfaceWithFormatFrom(picture.bytes.data(), picture.width, picture.height, 32,
                                           picture.width * 4, SDL_PIXELFORMAT_RGBA32),
        SDL_FreeSurface);
    if (!surface || IMG_SaveJPG(surface.get(), path.c_str(), jpegQuality) != 0)
        throw std::runtime_error(path.string() + ": " + SDL_GetError());
}

void draw(const fs::path& game, const NativeSceneConfig::Config& row, const fs::path& media) {
    Stage stage;
    setLogPrinted(LogLevel::error);
    openWindow({.width = windowWidth, .height = windowHeight, .offscreen = true});
    auto files = addContentSource(std::make_shared<ProjectFiles>(sourceFolder()));
    const CoverWishes wishes = wishesOf(game, row.SceneName);
    const std::string played = sceneToPlay(game, row.SceneName, wishes);
    Shots shots = takeShots(played, wishes);
    // Asks about the scene that was played: a twin for the screen is not split. Of 1280 by 720 the
    // cut takes 640 by 360 from (0, 180), which keeps the proportions when it is scaled up again.
    if (forHeadset(played)) {  // the middle of what one eye sees
        const float width = float(shots.bare.width), height = float(shots.bare.height);
        shots.bare = cutOut(shots.bare, {0, height / 4, width / 2, height / 2}, int(width), int(height), 0);
    }
    // Named after the row's scene, even if another one was played for it.
    writeFile(media / "Texture/Cover" / (row.SceneName + ".png"), encodePng(coverOf(shots, wishes)));
    // A headset lacks the screen's clock and buttons.
    saveJpeg(tutorialOf(forHeadset(row.SceneName) ? shots.bare : shots.play, row, wishes),
             media / "Texture/Tutorial" / (row.SceneName + ".jpg"));
    closeWindow();
}

// In a process of its own: no scene meets what another has left behind.
bool drawApart(const fs::path& game, const NativeSceneConfig::Config& row, const fs::path& media) {
    // The parent comes in here, also with -1 when `fork` fails. The child gets 0 and goes on
    // below. Only a normal exit with code 0 leaves `status` at 0, so a child ended by a signal
    // counts as failed.
    if (pid_t child = fork()) {
        int status = 1;
        return child > 0 && waitpid(child, &status, 0) == child && status == 0;
    }
    // A scene that hangs is ended by SIGALRM, which the parent sees as a failure.
    alarm(longestRun);
    try {
        draw(game, row, media);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        std::exit(1);
    }
    // Exits instead of returning, or the child would go on with the loop in `main`.
    std::exit(0);
}

// What to wear, then how it is played.
void speak(const std::vector<NativeSceneConfig::Config>& rows, const fs::path& game, const fs::path& media) {
    auto files = addContentSource(std::make_shared<ProjectFiles>(sourceFolder()));
    std::string list;
    // One line of YAML for each scene. The hint keeps its readings in brackets here, which
    // `tutorialOf` takes out.
    for (const auto& row : rows)
        list += "AudioPlayer/Tutorial/" + row.SceneName + ".mp3: {lines: [{say: " + wearing.at(wearFor(row)) +
                "}, {say: \"" + hintFor(row, wishesOf(game, row.SceneName)) + "\"}]}\n";
    const std::string file = media / (game.filename().string() + ".yaml");
    writeFile(file, list);
    const std::string command = formatText("'{}/content_tool' served '{}' '{}' '{}'", programFolder(), file,
                                           contentFolder(), media.string());
    // The list is removed only after success, so a failed run leaves it in the media folder.
    if (std::system(command.c_str()) != 0) throw std::runtime_error(file + ": cannot be spoken");
    fs::remove(file);
}
}  // namespace

int main(int count, char** words) {
    if (count != 3) return std::fprintf(stderr, "usage: cover_tool GAME MEDIA\n"), 2;
    // The last 0 lets a value that is already set stand.
    setenv("LP_NUM_THREADS", "0", 0);  // the build draws many games at once, each on one core
    const fs::path game = fs::canonical(words[1]);
    std::vector<NativeSceneConfig::Config> rows = NativeSceneManager::GetInstance().Configs;
    // The table holds the scenes of other games too; those without a file in this folder drop out.
    std::erase_if(rows, [&](auto& row) { return !fs::exists(game / (row.SceneName + ".scene")); });
    for (const auto& row : rows)
        if (!drawApart(game, row, words[2]))
            return std::fprintf(stderr, "%s: no cover could be drawn\n", row.SceneName.c_str()), 1;
    // Reached only when each scene has its pictures, as the first failure ends the run.
    speak(rows, game, words[2]);
}
