/*
 * Checks the content tools from the outside. A test writes short YAML texts to a folder made for
 * it, reads them back through readContentFile and hands the fields to draw or makeMusic. It then
 * looks at the message of the error that comes out, at the pixels of a picture saved and read
 * again, or at the length and end of a sound.
 */
#include "engine/base/folders.h"
#include "tools/content/drawing.h"
#include "tools/content/sound.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

namespace {

using testing::HasSubstr;

class Content : public testing::Test {
protected:
    std::string folder = newFolder("content");
    void TearDown() override { std::filesystem::remove_all(folder); }

    Fields read(const std::string& text) const {
        const auto path = folder + "/some.yaml";
        // The stream is a temporary that closes at the end of this statement, so the text is on
        // disk before it is read. A further call overwrites the same file.
        std::ofstream(path) << text;
        return readContentFile(path);
    }
};

TEST_F(Content, MistakesAreToldWithFileAndLine) {
    struct Case {
        const char* text;
        const char* told;
    };
    const Case pictures[] = {
        {"a: {size: [8, 8],\n    draw: [{box: all, rund: 3}]}",
         "some.yaml:2: nothing is called \"rund\" here"},
        {"a: {size: 8, draw: [{box: all}]}\na: {size: 8, draw: [{box: all}]}",
         "some.yaml:2: \"a\" stands here twice"},
        {"a:\n  size: wide", "some.yaml:2: size: expected a number"},
        {"a:\n  size: 8\n  draw: [{box: all, fill: red}]", "some.yaml:3: fill: \"red\" is no colour"},
        {"a:\n  size: 8\n  draw: [{fill: FF0000}]", "some.yaml:3: names no shape"},
        {"a:\n  size: [8, 8", "some.yaml:2: "},
    };
    for (const auto& [text, told] : pictures)
        EXPECT_THAT(
            [&] {
                // Reading stands inside the lambda as well, because broken YAML such as the
                // unclosed list must throw where the matcher can catch it.
                for (auto& [name, picture] : read(text).entries()) draw(picture);
            },
            testing::ThrowsMessage<std::runtime_error>(HasSubstr(told)));

    const Case music[] = {
        {"tempo: 100\nform: A\nsections: {A: {chords: C | H}}\ntracks: []",
         "some.yaml:3: no chord is called \"H\""},
        {"form: A\nsections:\n  A:\n    chords: C | F\n    tune: C4\ntracks: [{instrument: piano, line: "
         "tune}]",
         "some.yaml:5: tune: has 1 bars, the chords have 2"},
        {"form: A\nsections: {A: {chords: C, tune: C4 X}}\ntracks:\n  - {instrument: piano, line: tune}",
         "some.yaml:4: \"X\" is no note"},
    };
    for (const auto& [text, told] : music)
        EXPECT_THAT(
            [&] {
                auto fields = read(text);
                makeMusic(fields);
            },
            testing::ThrowsMessage<std::runtime_error>(HasSubstr(told)));
}

// Seen through coloured glasses, a grey or black rim would show to the wrong eye.
TEST_F(Content, SilhouettesAreWhiteUpToTheirClearPixels) {
    const Image pictures[] = {
        drawSilhouette(
            R"(<svg xmlns="http://www.w3.org/2000/svg" width="64" height="64"><path fill="currentColor" d="M8 8L60 30L9 51Z"/></svg>)",
            32),
        draw(read("size: 32\ndraw: [{star: [28, 28], round: 3}]")).image,
    };
    for (const auto& picture : pictures) {
        writePng(picture, folder + "/picture.png");
        int clear = 0, soft = 0, full = 0;
        for (const auto& pixel : readPicture(folder + "/picture.png").pixels) {
            EXPECT_EQ(glm::vec3(pixel), glm::vec3(1));
            // The conditional yields the counter itself, not its value, so the increment lands in
            // one of the three.
            ++(pixel.a == 0 ? clear : pixel.a == 1 ? full : soft);
        }
        EXPECT_GT(clear, 100);
        EXPECT_GT(soft, 20);
        EXPECT_GT(full, 100);
    }
}

TEST_F(Content, LoopsEndOnTheBeatAndTunesFadeOut) {
    const std::string tune =
        "tempo: 240\nform: A A\nsections: {A: {chords: C}}\ntracks: [{instrument: harp, pattern: 1 5 8 5}]\n";
    auto loop = read(tune);
    // At tempo 240 a beat lasts 0.25 seconds, so two bars of four beats make 2 seconds. The loop
    // must have exactly that many frames, with nothing ringing past its end.
    EXPECT_EQ(makeMusic(loop).frames(), size_t(2 * soundRate));
    auto once = read(tune + "loop: no");
    const auto sound = makeMusic(once);
    // Without the loop the last notes ring on past the 2 seconds of the bars, then die down to
    // near silence.
    EXPECT_GT(sound.seconds(), 2.3);
    EXPECT_NEAR(sound.samples.back(), 0, 0.001);
}

}  // namespace
