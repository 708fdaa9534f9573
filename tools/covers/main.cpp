// cover_tool GAME MEDIA: plays each scene of a game's folder and writes its cover and its picture tutorial.
#include <SDL_image.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>

#include "app/stage.h"
#include "core/packages/native_scene_config.h"
#include "engine/base/files.h"
#include "engine/device/window.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/world/project_files.h"
#include "tools/covers/finish.h"
#include "tools/covers/framing.h"
#include "tools/covers/sitting.h"

namespace fs = std::filesystem;

namespace {
constexpr int windowWidth = 1280, windowHeight = 720;
constexpr int coverWidth = 480, coverHeight = 320, coverCorner = 44;
constexpr float shotCorner = 0.035f;  // of its width
constexpr int jpegQuality = 88;
constexpr int longestRun = 300;  // seconds of real time

std::vector<CoverWishes> entriesOf(const fs::path& game) {
    if (!fs::exists(game / "covers.data")) return {};
    std::string file = game.parent_path().filename() / game.filename() / "covers.data";
    return *loadData<std::vector<CoverWishes>>(file);
}

bool forHeadset(const std::string& scene) { return scene.find("VR") != scene.npos; }

// A headset's scene is shown as its twin for the screen, which is not split in two.
std::string sceneToPlay(const fs::path& game, const std::string& scene, const CoverWishes& wishes) {
    if (!wishes.plays.empty()) return wishes.plays;
    for (std::string_view mark : {"_VR", "VR_", "VR"})
        if (size_t at = scene.find(mark); at != scene.npos) {
            std::string twin = std::string(scene).erase(at, mark.size());
            if (fs::exists(game / (twin + ".scene"))) return twin;
        }
    return scene;
}

Pixels coverOf(const Shots& shots, const CoverWishes& wishes, bool split) {
    const Pixels& shot = shots.bare;
    constexpr float aspect = float(coverWidth) / coverHeight;
    Cut part =
        liveliestPart(shot, {0, 0, float(split ? shot.width / 2 : shot.width), float(shot.height)}, aspect);
    if (wishes.view) {
        Vec3 view = *wishes.view * (shot.height / screenSize().y);
        part = {view.x - view.z / 2, shot.height - view.y - view.z / aspect / 2, view.z, view.z / aspect};
    }
    Pixels cover = cutOut(shot, part, coverWidth, coverHeight, coverCorner);
    if (shots.behindGlasses) brighten(cover);
    if (wishes.emblem) stickOn(cover, wishes.emblem.pixels());
    return cover;
}

// One step of the tutorial: the screen, and a hand where the child is to touch it.
void showStep(const std::string& step, const Pixels& shot, std::optional<Vec2> touch) {
    Ref<Object> screen = findObject(step + "/Screen"), hand = screen->find("Hand");
    Bounds2D area = screen->rectangle()->area();
    Vec2 size = area.max - area.min, pixels = glm::round(size * (windowHeight / screenSize().y));
    screen->get<Image>()->picture =
        Picture::fromPixels(cutOut(shot, {0, 0, float(shot.width), float(shot.height)}, int(pixels.x),
                                   int(pixels.y), pixels.x * shotCorner));
    hand->setOn(touch.has_value());
    if (touch) hand->setLocalPosition(Vec3((*touch / screenSize() - 0.5f) * size, 0));
}

Pixels tutorialOf(const Shots& shots, const std::string& title, const CoverWishes& wishes, bool headset) {
    auto source =
        addContentSource(std::make_shared<SingleFile>(sourceFolder() + "/tools/covers/Tutorial.scene"));
    loadScene("Tutorial");
    pass(0.1);
    findObject("Title")->get<Text>()->text = title;
    findObject("Hint/Text")->get<Text>()->text = wishes.hint;
    findObject("Hint")->setOn(!wishes.hint.empty() && !headset);  // there are no fingers in a headset
    showStep("Play", shots.play, headset ? std::nullopt : wishes.hand);
    if (shots.start.width > 0 && !headset) showStep("Start", shots.start, shots.startButton);
    else
        for (const char* name : {"Start", "Then", "Play/Number"}) findObject(name)->setOn(false);
    pass(0.1);
    Pixels picture = drawnFrame();
    endWorld();
    return picture;
}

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
    const CoverWishes wishes = wishesFor(entriesOf(game), row.SceneName);
    const std::string played = sceneToPlay(game, row.SceneName, wishes);
    const Shots shots = takeShots(played, wishes);
    writeFile(media / "Texture/Cover" / (row.SceneName + ".png"),
              encodePng(coverOf(shots, wishes, forHeadset(played))));
    saveJpeg(tutorialOf(shots, row.ChinaSceneName, wishes, forHeadset(row.SceneName)),
             media / "Texture/Tutorial" / (row.SceneName + ".jpg"));
    closeWindow();
}

// In a process of its own: no scene meets what another has left behind.
bool drawApart(const fs::path& game, const NativeSceneConfig::Config& row, const fs::path& media) {
    if (pid_t child = fork()) {
        int status = 1;
        return child > 0 && waitpid(child, &status, 0) == child && status == 0;
    }
    alarm(longestRun);
    try {
        draw(game, row, media);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        std::exit(1);
    }
    std::exit(0);
}
}  // namespace

int main(int count, char** words) {
    if (count != 3) return std::fprintf(stderr, "usage: cover_tool GAME MEDIA\n"), 2;
    setenv("LP_NUM_THREADS", "0", 0);  // the build draws many games at once, each on one core
    const fs::path game = fs::canonical(words[1]);
    for (const auto& row : NativeSceneManager::GetInstance().Configs)
        if (fs::exists(game / (row.SceneName + ".scene")) && !drawApart(game, row, words[2]))
            return std::fprintf(stderr, "%s: no cover could be drawn\n", row.SceneName.c_str()), 1;
}
