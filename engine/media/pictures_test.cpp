// What moves in a picture: GIFs, vector animations and videos.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

#include "engine/base/bundle.h"
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/text.h"
#include "engine/draw/picture_files.h"
#include "engine/media/animated_picture.h"
#include "engine/media/vector_animation.h"
#include "engine/media/video_player.h"
#include "engine/world/test_world.h"

namespace {
// Stands for a Sprite or an Image.
class Screen : public Component {
public:
    Picture picture;
    FIELDS(picture)

    // The colour in the middle.
    std::string color() const {
        return toText(picture.pixel(int(picture.size().x) / 2, int(picture.size().y) / 2));
    }
    static std::string toText(Color c) {
        return c.a < 0.1f   ? "clear"
               : c.r > 0.8f ? "red"
               : c.g > 0.8f ? "green"
               : c.b > 0.8f ? "blue"
                            : "other";
    }
};

template <class Player>
Ref<Player> openPlayer(const std::string& fields = "") {
    useVirtualClock(0);
    openScene("  - Screen: {Screen: {}, " + std::string(typeName<Player>()) + ": {" + fields + "}}");
    return findOne<Player>();
}

// 4 × 4 pixels, each frame of one colour: red, green, blue or 3 (clear).
Bytes makeGif(const std::vector<std::pair<int, int>>& colorsAndHundredths) {
    Bytes file{'G', 'I', 'F', '8', '9', 'a', 4, 0, 4,   0, 0x91, 0, 0,
               255, 0,   0,   0,   255, 0,   0, 0, 255, 0, 0,    0};
    for (auto [color, hundredths] : colorsAndHundredths) {
        Bytes frame{0x21, 0xF9, 4, 0x09, uint8_t(hundredths), 0, 3, 0, 0x2C, 0, 0, 0, 0, 4, 0, 4, 0, 0, 2};
        std::vector<int> codes;
        for (int i = 0; i < 16; i++) {
            if (i % 2 == 0) codes.push_back(4);  // starts anew, so that codes keep their three bits
            codes.push_back(color);
        }
        codes.push_back(5);
        Bytes packed((codes.size() * 3 + 7) / 8);
        for (size_t i = 0; i < codes.size() * 3; i++)
            if (codes[i / 3] >> (i % 3) & 1) packed[i / 8] |= 1 << (i % 8);
        frame.push_back(uint8_t(packed.size()));
        frame.insert(frame.end(), packed.begin(), packed.end());
        frame.push_back(0);
        file.insert(file.end(), frame.begin(), frame.end());
    }
    file.push_back(0x3B);
    return file;
}

// 40 × 20 pixels at 30 frames a second: red for the first second, then green, and nothing in the last frame.
const char* const lottie = R"({"v": "5.5.7", "fr": 30, "ip": 0, "op": 60, "w": 40, "h": 20, "assets": [],
    "markers": [{"tm": 0, "cm": "rest", "dr": 30}, {"tm": 30, "cm": "jump", "dr": 20}], "layers": [
    {"ty": 1, "ind": 1, "sw": 40, "sh": 20, "sc": "#ff0000", "ip": 0, "op": 30, "st": 0, "ks": {}},
    {"ty": 1, "ind": 2, "sw": 40, "sh": 20, "sc": "#00ff00", "ip": 30, "op": 59, "st": 0, "ks": {}}]})";

// 64 × 48 pixels at 10 frames a second, all blue.
std::string makeVideo(double seconds) {
    std::string file = "YUV4MPEG2 W64 H48 F10:1 Ip A1:1 C420jpeg\n";
    for (int i = 0; i < seconds * 10; i++)
        file += "FRAME\n" + std::string(64 * 48, 41) + std::string(32 * 24, char(240)) +
                std::string(32 * 24, 110);
    std::string path = dataFolder() + "/blue-" + std::to_string(seconds) + ".y4m";
    writeFile(path, file);
    return path;
}
}  // namespace

TEST(AnimatedPicture, givesEachFrameItsTime) {
    auto player = openPlayer<AnimatedPicture>();
    auto screen = findOne<Screen>();
    EXPECT_FALSE(player->open({'G', 'I', 'F'}).result());
    EXPECT_TRUE(player->open(makeGif({{0, 50}, {3, 0}, {2, 100}})).result());

    // Half a second of red, a tenth of nothing, since no time is given, a second of blue.
    std::string seen;
    for (int i = 0; i < 17; i++) {
        seen += screen->color()[0];
        runSeconds(0.1, 0.1);
    }
    EXPECT_EQ(seen, "rrrrrcbbbbbbbbbbr");

    setTimeScale(0);
    runSeconds(2);
    EXPECT_EQ(screen->color(), "red");
}

TEST(VectorAnimation, playsItsStretches) {
    auto player = openPlayer<VectorAnimation>();
    auto screen = findOne<Screen>();
    std::vector<std::string> rounds;
    player->finished.add(*player, [&](std::string name) { rounds.push_back(name); });
    EXPECT_FALSE(player->open("{no").result());
    EXPECT_TRUE(player->open(lottie).result());
    EXPECT_EQ(screen->picture.size(), Vec2(40, 20));
    EXPECT_EQ(screen->color(), "red");

    player->choose("jump");
    runSeconds(1);
    EXPECT_EQ(screen->color(), "green");
    EXPECT_FLOAT_EQ(player->time, 1);  // waits on its first frame
    EXPECT_EQ(rounds.size(), 0);

    player->playing = true;
    runSeconds(0.6);
    EXPECT_NEAR(player->time, 1.6, 1e-3);
    runSeconds(0.2);
    EXPECT_THAT(rounds, testing::ElementsAre("jump"));
    EXPECT_NEAR(player->time, 1 + 0.8 - 0.6667, 0.02);

    player->loop = player->rewind = false;
    runSeconds(1);
    EXPECT_FALSE(player->playing);
    EXPECT_NEAR(player->time, 1.6667, 1e-3);

    player->choose("nobody knows it");
    player->playing = true;
    runSeconds(0.4);
    EXPECT_THAT(rounds, testing::ElementsAre("jump", "jump", ""));
    EXPECT_EQ(screen->color(), "clear");
    EXPECT_EQ(player->stretch(), "");
}

// Whatever byte is wrong and wherever the file ends, the decoder comes back.
TEST(DamagedFiles, neitherCrashNorHang) {
    Bytes gif = makeGif({{0, 50}, {3, 0}, {2, 100}}), png = encodePng(Pixels(4, 4));
    Bytes bundle = packBundle({{"cat.png", png}, {"words.txt", Bytes(300, 'a')}});
    using Decodes = bool (*)(const Bytes&);
    for (auto [good, decodes] : std::vector<std::pair<Bytes, Decodes>>{
             {gif,
              [](const Bytes& file) {
                  GifFrames frames(file);
                  int count = 0;
                  while (frames.next()) count++;
                  return count > 0 && !frames.damaged();
              }},
             {png, [](const Bytes& file) { return decodePicture(file).has_value(); }},
             {bundle, [](const Bytes& file) { return unpackBundle(file).has_value(); }}}) {
        EXPECT_TRUE(decodes(good));
        EXPECT_FALSE(decodes(Bytes(good.begin(), good.end() - 5)));
        for (size_t at = 0; at < good.size(); at++) {
            decodes(Bytes(good.begin(), good.begin() + at));
            for (uint8_t wrong : {0x00, 0x10, 0xFF}) {
                Bytes file = good;
                file[at] = wrong;
                decodes(file);
            }
        }
    }
    for (uint8_t opening : {0x81, 0xA1, 0x7F}) EXPECT_FALSE(unpackBundle(Bytes(200'000, opening)));

    // After the header, a chunk that claims to be 256 MB long.
    png.insert(png.begin() + 33, {0x10, 0, 0, 1, 's', 'R', 'G', 'B', 0, 0, 0, 0, 0});
    EXPECT_FALSE(decodePicture(png));
}

TEST(DamagedFiles, aSmallFileCannotTakeAllMemory) {
    auto square = [](int side) {
        std::string text = replaced(R"(<svg width="N" height="N"><rect width="9" height="9"/></svg>)", "N",
                                    std::to_string(side));
        return Bytes(text.begin(), text.end());
    };
    EXPECT_TRUE(decodePicture(square(100)));
    EXPECT_FALSE(decodePicture(square(16000)));
    Bytes gif = makeGif({{0, 50}});
    gif[7] = gif[9] = 0x3F;  // some 16,000 wide and high
    EXPECT_FALSE(decodePicture(gif));
}

TEST(DamagedFiles, vectorAnimationsThatNeverEndAreRefused) {
    auto player = openPlayer<VectorAnimation>();
    const std::string good = R"({"v": "5.5.7", "fr": 30, "ip": 0, "op": 60, "w": 40, "h": 20,
        "assets": [{"id": "inner", "layers": [{"ty": 0, "refId": "none", "ip": 0, "op": 60, "ks": {}}]}], "layers": [
        {"ty": 0, "ind": 1, "parent": 2, "refId": "inner", "ip": 0, "op": 60, "ks": {}},
        {"ty": 4, "ind": 2, "ip": 0, "op": 60, "ks": {}, "shapes": [{"ty": "gr", "it": [
            {"ty": "rc", "p": {"a": 0, "k": [0, 0]}, "s": {"a": 0, "k": [500, 500]}},
            {"ty": "rp", "c": {"a": 0, "k": 8}, "tr": {"s": {"a": 0, "k": [101, 101]}}},
            {"ty": "fl", "c": {"a": 0, "k": [0, 0, 0, 1]}, "o": {"a": 0, "k": 100}},
            {"ty": "tr", "s": {"a": 0, "k": [100, 100]}}]}]}]})";
    EXPECT_TRUE(player->open(good).result());
    // Some makers write any ease between two equal keys.
    EXPECT_TRUE(player
                    ->open(replaced(good, R"("a": 0, "k": [0, 0]})",
                                    R"("a": 1, "k": [{"t": 0, "s": [0, 0], "o": {"x": 0, "y": 1e9}},
                                                       {"t": 9, "s": [0, 0]}]})"))
                    .result());
    for (auto [right, wrong] : {std::pair("[100, 100]", "[-2147483648, 100]"),
                                {"[101, 101]", "[9000, 9000]"},
                                {R"("k": 8)", R"("k": 80000000)"},
                                {R"("w": 40)", R"("w": 4000000)"},
                                {R"("none")", R"("inner")"},
                                {R"("parent": 2)", R"("parent": 1)"}})
        EXPECT_FALSE(player->open(replaced(good, right, wrong)).result()) << wrong;
}

TEST(VideoPlayer, keepsTimeOnAVirtualClock) {
    auto player = openPlayer<VideoPlayer>();
    auto screen = findOne<Screen>();
    std::vector<std::string> events;
    player->ready.add(*player, [&] { events.push_back("ready"); });
    player->ended.add(*player, [&] { events.push_back("ended"); });
    player->failed.add(*player, [&](std::string) { events.push_back("failed"); });

    player->open(makeVideo(2));
    runSeconds(1);
    EXPECT_THAT(events, testing::ElementsAre("ready"));
    EXPECT_EQ(screen->color(), "blue");
    EXPECT_EQ(player->position(), 0);  // waits on its first picture
    EXPECT_NEAR(player->length(), 2, 0.01);

    player->play();
    runSeconds(0.5);
    std::optional<Standstill> question(std::in_place);
    runSeconds(2);
    question.reset();
    runSeconds(1);
    EXPECT_NEAR(player->position(), 1.5, 0.01);
    runSeconds(1);
    EXPECT_THAT(events, testing::ElementsAre("ready", "ended"));
    player->play();
    runSeconds(3);
    EXPECT_EQ(events.size(), 2);  // the end is told once for each load
    player->clearPicture();
    EXPECT_EQ(screen->color(), "clear");

    writeFile(dataFolder() + "/broken.mp4", "no video");
    for (std::string source :
         {dataFolder() + "/broken.mp4", std::string("/nowhere.mp4"), std::string("edl://x")}) {
        events.clear();
        player->open(source);
        runSeconds(0.1);
        EXPECT_THAT(events, testing::ElementsAre("failed")) << source;
    }
}

// As phones make them: bright ("HDR"), and its red start was cut off.
TEST(VideoPlayer, showsABrightTrimmedFilm) {
    auto player = openPlayer<VideoPlayer>();
    const std::string make =
        "cd '" + dataFolder() +
        "' && ffmpeg -v error -f lavfi -i 'color=red:r=10:d=1[a];color=gray:r=10:d=1[b];[a][b]concat'"
        " -color_primaries bt2020 -color_trc smpte2084 -colorspace bt2020nc whole.mp4"
        " && ffmpeg -v error -ss 1.2 -i whole.mp4 -c copy film.mp4";
    ASSERT_EQ(std::system(make.c_str()), 0);
    player->open(dataFolder() + "/film.mp4");
    runSeconds(1);
    EXPECT_EQ(findOne<Screen>()->color(), "other");  // grey: neither red nor burnt out
}

// Played in real time, in which films are played to users. One was held upright, and its connection is lost;
// the last picture of the other stands for longer than one takes.
TEST(VideoPlayer, aFilmThatBreaksOffHasNotEnded) {
    std::string film = readText(contentFolder() + "/../media/VistaCoachPlus/VideoPlayer/Tutorial.mp4");
    constexpr size_t toMatrix = 44;
    const std::string quarterTurn("\0\0\0\0\0\1\0\0\0\0\0\0\xFF\xFF\0\0\0\0\0\0", 20);
    film.replace(film.find("tkhd") + toMatrix, quarterTurn.size(), quarterTurn);
    writeFile(dataFolder() + "/cut.mp4", film.substr(0, film.size() / 5));
    writeFile(dataFolder() + "/slow.y4m", replaced(readText(makeVideo(0.2)), "F10:1", "F1:2"));
    openScene(R"(
  - Cut: {Screen: {}, VideoPlayer: {playWhenReady: true}}
  - Slow: {Screen: {}, VideoPlayer: {playWhenReady: true}})");
    std::vector<std::string> events;
    for (auto [name, file] : {std::pair("Cut", "/cut.mp4"), {"Slow", "/slow.y4m"}}) {
        auto player = findObject(name)->get<VideoPlayer>();
        player->ended.add(*player, [&, name] { events.push_back(name + std::string(" ended")); });
        player->failed.add(*player,
                           [&, name](std::string) { events.push_back(name + std::string(" failed")); });
        player->open(dataFolder() + file);
    }
    for (int i = 0; i < 2000 && events.size() < 2; i++) {
        runFrame(0.01, false);
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    EXPECT_THAT(events, testing::UnorderedElementsAre("Cut failed", "Slow ended"));
    const Vec2 upright = findObject("Cut")->get<Screen>()->picture.size();
    EXPECT_GT(upright.y, upright.x);
}
