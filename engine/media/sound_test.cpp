#include "engine/media/sound.h"

#include <gtest/gtest.h>
#include <sndfile.h>

#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "engine/media/sound_reader.h"
#include "engine/world/content.h"
#include "engine/world/test_world.h"

namespace {
// "tone/1.5" lasts 1.5 seconds.
void addTones() {
    static auto tones = addSounds([](const std::string& name) {
        if (!name.starts_with("tone/")) return Sound();
        return Sound{std::make_shared<SoundFile>(name, "", std::stof(name.substr(5)))};
    });
}

Ref<SoundSource> openRadio(const std::string& fields) {
    addTones();
    openScene("  - Radio: {SoundSource: {" + fields + "}}");
    return findOne<SoundSource>();
}
}  // namespace

TEST(Sound, endsAtTheExactTimeWithoutSpeakers) {
    auto radio = openRadio("clip: tone/1, playOnShow: true");
    setTimeScale(0);  // sound goes on

    runSeconds(59 / 60.0);
    EXPECT_TRUE(radio->playing());
    EXPECT_NEAR(radio->position(), 59 / 60.0, 1e-3);
    runSeconds(1 / 60.0);
    EXPECT_FALSE(radio->playing());
    EXPECT_EQ(radio->position(), 1);  // a clip played out stands at its end

    radio->pitch = 2;
    radio->restartAfter(0.5f);
    runSeconds(0.75);
    EXPECT_NEAR(radio->position(), 0.5, 1e-3);
    runSeconds(0.25);
    EXPECT_FALSE(radio->playing());
}

TEST(Sound, goesOnWhereItStoodOrAnew) {
    auto radio = openRadio("clip: tone/10, loop: true");
    radio->resume();  // never played: from the start
    runSeconds(4);
    radio->pause();
    EXPECT_FALSE(radio->playing());
    runSeconds(3);
    radio->resume();
    runSeconds(1);
    EXPECT_NEAR(radio->position(), 5, 1e-3);
    runSeconds(7);
    EXPECT_NEAR(radio->position(), 2, 1e-3);  // in its second round
    radio->loop = false;
    runSeconds(1);
    EXPECT_NEAR(radio->position(), 3, 1e-3);
    radio->restart();
    EXPECT_EQ(radio->position(), 0);
}

TEST(Sound, followsASliderButNotItsEcho) {
    auto radio = openRadio("clip: tone/10");
    radio->setPosition(6);  // before it ever played: it waits there
    EXPECT_FALSE(radio->playing());
    radio->resume();
    runSeconds(1);
    radio->setPosition(radio->position() - 0.02f);
    EXPECT_NEAR(radio->position(), 7, 1e-3);
    radio->setPosition(2);
    EXPECT_TRUE(radio->playing());
    EXPECT_NEAR(radio->position(), 2, 1e-3);
}

TEST(Sound, shotsOverlapAndEndWithTheirObject) {
    auto radio = openRadio("clip: tone/1");
    radio->playOnce(findSound("tone/2"));
    radio->playOnce(findSound("tone/3"), 0.5f, 2);
    radio->restart();
    runSeconds(1.75);
    EXPECT_TRUE(radio->playing());
    pauseAllSounds();
    EXPECT_FALSE(radio->playing());
    runSeconds(5);
    radio->resume();
    EXPECT_TRUE(radio->playing());
    runSeconds(0.25);
    EXPECT_FALSE(radio->playing());

    radio->restart();
    radio->object().setOn(false);
    radio->object().setOn(true);
    EXPECT_FALSE(radio->playing());
}

TEST(Sound, missingOnesAreFoundOutInScenesAndSilentInPlay) {
    auto radio = openRadio("clip: tone/1");
    int warnings = logCounts().warnings;
    for (int i = 0; i < 3; i++) radio->playOnce(findSound("fx/nobody-made-this"));
    EXPECT_FALSE(radio->playing());
    EXPECT_EQ(logCounts().warnings, warnings + 1);

    std::string scene = "objects:\n  - Radio: {SoundSource: {clip: fx/nobody-made-this}}";
    auto source = addContentSource(
        std::make_shared<TextSource>(std::map<std::string, std::string>{{"Mute.scene", scene}}));
    EXPECT_EQ(checkContent("Mute.scene").size(), 1);
}

TEST(Sound, opensDownloadedFiles) {
    useVirtualClock(0);
    for (int format : {SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III, SF_FORMAT_OGG | SF_FORMAT_VORBIS}) {
        std::string path = dataFolder() + "/download";
        SF_INFO info{.samplerate = 44100, .channels = 1, .format = format};
        SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
        ASSERT_TRUE(file) << sf_strerror(nullptr);
        std::vector<short> samples(44100 * 3 / 2);
        sf_writef_short(file, samples.data(), samples.size());
        sf_close(file);

        auto task = openSound(path);
        ASSERT_FALSE(task.running());
        EXPECT_NEAR(task.result().length(), 1.5, 0.03);
    }
    EXPECT_FALSE(openSound("/nowhere").result());
}

TEST(SoundReader, ReadsAllThatOtherProgramsWrote) {
    for (int format : {SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III, SF_FORMAT_WAV | SF_FORMAT_FLOAT,
                       SF_FORMAT_OGG | SF_FORMAT_VORBIS}) {
        SCOPED_TRACE(format);
        const std::string path = dataFolder() + "/sound";
        writeFile(path, "");
        SF_INFO info{.samplerate = 44100, .channels = 1, .format = format};
        SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
        int variable = SF_BITRATE_MODE_VARIABLE;
        sf_command(file, SFC_SET_BITRATE_MODE, &variable, sizeof variable);
        std::vector<float> samples(441000);  // after the noise it is silent, and takes less room
        for (int i = 0; i < 44100; i++) samples[i] = randomFloat(-0.2f, 0.2f);
        sf_writef_float(file, samples.data(), sf_count_t(samples.size()));
        sf_close(file);
        writeFile(path, replaced(readText(path), "Xing", "none"));  // where an .mp3 may tell its length

        SoundReader reader(path);
        EXPECT_NEAR(double(reader.frames), 441000, 4410);
        int64_t read = 0;
        short loudest = 0;
        std::vector<short> some(10000);
        while (const int64_t more = reader.read(some.data(), 10000)) {
            read += more;
            loudest = std::max(loudest, *std::max_element(some.begin(), some.begin() + more));
        }
        EXPECT_EQ(read, reader.frames);
        EXPECT_NEAR(loudest, 10000, 5000) << "as loud as it was made";
    }
}
