/*
 * Checks spoken Mandarin by listening to it, and the reading of characters by comparing pinyin.
 * The voice tests synthesise speech and run followPitch over the samples, then judge the shape of
 * the melody or count the syllables. The reading test needs no sound: spoken writes out what
 * readLine and withToneChanges make of a text.
 */
#include "tools/content/speech.h"

#include "tools/content/pitch.h"

#include <gmock/gmock.h>

#include <cmath>

namespace {

// In semitones above its start: the pitch of a voice at its middle and its end.
std::pair<float, float> pitchOf(const Sound& sound) {
    std::vector<float> heard;
    // Only clear and loud frames count, since the pitch found in noise or near silence means
    // little. With 12 * log2 a difference is in semitones: from 100 to 200 Hz is 12.
    for (const PitchFrame& frame : followPitch(sound.samples, 70, 300))
        if (frame.clarity > 0.8f && frame.loudness > 0.1f) heard.push_back(12 * std::log2(frame.hertz));
    // NAN fails every comparison below, so a voice that is hardly heard can't pass.
    if (heard.size() < 20) return {NAN, NAN};
    // Start and end are taken 5 percent inside, past the unsteady first and last frames.
    const float start = heard[heard.size() / 20];
    return {heard[heard.size() / 2] - start, heard[heard.size() * 19 / 20] - start};
}

std::string spoken(const std::string& text) {
    std::string all;
    for (const Spoken& one : withToneChanges(readLine(text)))
        all += one.syllable.marked() + (one.pause ? ", " : " ");
    // Each syllable adds a space after it, and the last one goes.
    return all.substr(0, all.size() - 1);
}

// Also where the tone was never recorded (á), the final is cut from a word (ong), or nothing was (nen).
TEST(Voices, TonesAreLevelRisingDippingAndFalling) {
    for (const char* name : {"ma", "a", "shi", "lü", "xing", "ong", "ei", "nen"}) {
        SCOPED_TRACE(name);
        const auto tone = [&](int number) {
            // The names carry no tone, and withTone adds it; a name that doesn't parse would leave
            // nothing to dereference.
            return pitchOf(speakMandarin({{parseSyllable(name)->withTone(number)}}));
        };
        using namespace testing;
        EXPECT_THAT(tone(1), Pair(FloatNear(0, 1), FloatNear(0, 1)));
        EXPECT_THAT(tone(2), Pair(Gt(0), Gt(4)));
        // The third tone has to fall more than 2 semitones by its middle and then climb more than
        // 3 from there; where it ends relative to its start is left open.
        const auto [dip, end] = tone(3);
        EXPECT_LT(dip, -2);
        EXPECT_GT(end - dip, 3);
        EXPECT_THAT(tone(4), Pair(Lt(-2), Lt(-6)));
    }
}

TEST(Voices, ALineHasAsManySyllablesAsCharacters) {
    // Each begins without voice, so that they can be counted.
    for (const char* text : {"小兔子", "今天天气真好", "请看黑板，开始上课。"}) {
        int syllables = 0;
        bool sounding = false;
        for (const PitchFrame& frame : followPitch(speakMandarin(readLine(text)).samples, 70, 300)) {
            // Starting takes much more loudness and clarity than going on, so a wavering vowel
            // isn't counted twice. Only a clear drop ends a syllable.
            if (!sounding && frame.loudness > 0.25f && frame.clarity > 0.85f) sounding = true, ++syllables;
            if (frame.clarity < 0.6f || frame.loudness < 0.03f) sounding = false;
        }
        // The range begins at the first common Chinese character and stops before the full-width
        // comma; "。" lies below it. "请看黑板，开始上课。" therefore counts 8.
        EXPECT_EQ(syllables,
                  std::ranges::count_if(signsOf(text), [](char32_t c) { return c >= U'一' && c < U'，'; }))
            << text;
    }
}

// Covers tones that change with their neighbours, such as the first of two third tones rising in
// "你好", characters with several readings, numbers, and readings given in the text itself.
TEST(Voices, CharactersAreReadInTheirContext) {
    const std::pair<const char*, const char*> cases[] = {
        {"长大，银行", "zhǎng dà, yín háng"},
        {"不要", "bú yào"},
        {"你好，老虎", "ní hǎo, láo hǔ"},
        {"我也很好", "wó yě hén hǎo"},
        {"小老鼠跑来了", "xiǎo láo shú pǎo lái le"},
        {"洗洗手，等一等", "xí xi shǒu, děng yi děng"},
        {"蹦蹦跳跳，摇摇又摆摆", "bèng bèng tiào tiào, yáo yáo yòu bái bǎi"},
        {"一加一，从一数到五", "yī jiā yī, cóng yī shù dào wǔ"},
        {"一格一格，一对一对", "yì gé yì gé, yí duì yí duì"},
        {"玩得真好呀", "wán de zhēn hǎo ya"},
        {"“星星”有105个", "xīng xing yǒu yì bǎi líng wǔ gè"},
        {"b，ba4的长(zhǎng)", "b, bà de zhǎng"},
    };
    for (const auto& [text, reading] : cases) EXPECT_EQ(spoken(text), reading);
    // Latin letters are taken as pinyin, so an English word must be refused by name rather than
    // skipped.
    EXPECT_THAT([] { readLine("你好 world"); },
                testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("\"world\" is no pinyin")));
}

}  // namespace
