/*
 * Speaks a line of Mandarin by laying new pitch curves and lengths over single syllables.
 * speakMandarin applies the tone changes, then has deliveryOf choose curve, length and volume from
 * a syllable's place in its phrase, and speakSyllable shape the sound that utteranceOf picked.
 * utteranceOf loads the recordings of a syllable once, behind a lock, and turns to espeak-ng where
 * there are none. The pieces are added up with a small overlap, and the whole line is resampled at
 * the end. allSyllables uses the same tables and folders to list what can be spoken.
 */
#include "tools/content/mandarin.h"

#include "tools/content/pitch.h"

#include <espeak-ng/speak_lib.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <map>
#include <mutex>
#include <set>

namespace {

// A folder for each syllable and tone, named in zhuyin. Of its two speakers only the man will do: the woman's
// files are cut off after 0.3 s, before the ending that tells ban from bang and mao from ma.
constexpr auto recordings = "/usr/share/gcin-voice/ogg/", speaker = "/3.ogg";

// Tones are drawn on five steps, from the bottom of the voice to its top.
constexpr float bottomHertz = 98, topHertz = 178;
using Curve = std::vector<float>;
// Indexed by tone, the neutral one first as 0. The points of a curve are spread evenly over the
// syllable, however many there are: the five of the second tone lie at 0, 0.25, 0.5, 0.75 and 1.
const Curve fullTones[] = {
    {3, 2.6f, 2}, {4.7f, 4.7f}, {2.6f, 2.5f, 3, 4, 5}, {2.6f, 1.6f, 1, 1, 2, 3.5f}, {5.2f, 5, 3.8f, 2.3f, 1}};
// Before another syllable there is no time for the whole way.
const Curve halfThird{2.4f, 1.4f, 1, 1.1f}, halfFourth{5.1f, 4.8f, 3.7f, 2.5f};
// Indexed by the tone of the syllable before. Only after a third tone does the neutral one rise,
// from 2.4 to 3.4.
const Curve neutralAfter[] = {{2.2f, 1.6f}, {3.3f, 2.2f}, {3.8f, 2.6f}, {2.4f, 3.4f}, {2, 1.2f}};
constexpr float phraseFall = 0.5f;  // steps that the voice sinks in a long phrase

// Seconds of voice in a syllable that stands alone, by tone; and the shares of that in company.
constexpr float aloneSeconds[] = {0.3f, 0.46f, 0.48f, 0.6f, 0.38f};
constexpr float wordShare = 0.7f, lineShare = 0.52f, lastShare = 0.76f;
constexpr size_t longestWord = 4;
constexpr float neutralVolume = 0.6f, closureSeconds = 0.03f;

// ---- The recordings

using Names = std::map<std::string, std::string>;
// The empty name lets a syllable without an initial be looked up like the others. "y" and "w" are
// missing because zhuyin settles them before it comes here.
const Names initials{{"b", "ㄅ"}, {"p", "ㄆ"}, {"m", "ㄇ"}, {"f", "ㄈ"},  {"d", "ㄉ"},  {"t", "ㄊ"},
                     {"n", "ㄋ"}, {"l", "ㄌ"}, {"g", "ㄍ"}, {"k", "ㄎ"},  {"h", "ㄏ"},  {"j", "ㄐ"},
                     {"q", "ㄑ"}, {"x", "ㄒ"}, {"r", "ㄖ"}, {"zh", "ㄓ"}, {"ch", "ㄔ"}, {"sh", "ㄕ"},
                     {"z", "ㄗ"}, {"c", "ㄘ"}, {"s", "ㄙ"}, {"", ""}};
// allSyllables walks this table too, so a final added here is also tried with each initial there.
const Names finals{{"", ""},        {"a", "ㄚ"},      {"o", "ㄛ"},     {"e", "ㄜ"},      {"ai", "ㄞ"},
                   {"ei", "ㄟ"},    {"ao", "ㄠ"},     {"ou", "ㄡ"},    {"an", "ㄢ"},     {"en", "ㄣ"},
                   {"ang", "ㄤ"},   {"eng", "ㄥ"},    {"er", "ㄦ"},    {"ong", "ㄨㄥ"},  {"i", "ㄧ"},
                   {"ia", "ㄧㄚ"},  {"ie", "ㄧㄝ"},   {"iao", "ㄧㄠ"}, {"iu", "ㄧㄡ"},   {"ian", "ㄧㄢ"},
                   {"in", "ㄧㄣ"},  {"iang", "ㄧㄤ"}, {"ing", "ㄧㄥ"}, {"iong", "ㄩㄥ"}, {"u", "ㄨ"},
                   {"ua", "ㄨㄚ"},  {"uo", "ㄨㄛ"},   {"uai", "ㄨㄞ"}, {"ui", "ㄨㄟ"},   {"uan", "ㄨㄢ"},
                   {"un", "ㄨㄣ"},  {"uang", "ㄨㄤ"}, {"ü", "ㄩ"},     {"üe", "ㄩㄝ"},   {"ue", "ㄩㄝ"},
                   {"üan", "ㄩㄢ"}, {"ün", "ㄩㄣ"}};
const Names withYAndW{{"y", "ㄧ"},      {"yi", "ㄧ"},     {"ya", "ㄧㄚ"},  {"yo", "ㄧㄛ"},  {"ye", "ㄧㄝ"},
                      {"yao", "ㄧㄠ"},  {"you", "ㄧㄡ"},  {"yan", "ㄧㄢ"}, {"yin", "ㄧㄣ"}, {"yang", "ㄧㄤ"},
                      {"ying", "ㄧㄥ"}, {"yong", "ㄩㄥ"}, {"yu", "ㄩ"},    {"yue", "ㄩㄝ"}, {"yuan", "ㄩㄢ"},
                      {"yun", "ㄩㄣ"},  {"w", "ㄨ"},      {"wu", "ㄨ"},    {"wa", "ㄨㄚ"},  {"wo", "ㄨㄛ"},
                      {"wai", "ㄨㄞ"},  {"wei", "ㄨㄟ"},  {"wan", "ㄨㄢ"}, {"wen", "ㄨㄣ"}, {"wang", "ㄨㄤ"},
                      {"weng", "ㄨㄥ"}};
// Finals that are no word by themselves are cut out of one.
const Names cutFrom{{"ei", "ㄏㄟ"}, {"ong", "ㄍㄨㄥ"}};
// allSyllables lists these even though no file is found for them; utteranceOf then has them
// synthesised.
const std::set<std::string> unrecorded{"nen", "nou", "lia", "chuai"};

bool beginsWith(const Syllable& syllable, const std::set<std::string>& these) {
    return these.count(syllable.initial);
}

// The name of the syllable's folder, without its tone, or an empty string if the tables know no
// such syllable.
std::string zhuyin(const Syllable& syllable) {
    // This has to come first: the table of finals knows "ei" and "ong" as well and would name
    // folders for the bare finals.
    if (const auto cut = cutFrom.find(syllable.plain()); cut != cutFrom.end()) return cut->second;
    if (beginsWith(syllable, {"y", "w"}))
        return withYAndW.count(syllable.plain()) ? withYAndW.at(syllable.plain()) : "";
    std::string rhyme = syllable.rhyme;
    if (rhyme.empty() && beginsWith(syllable, {"b", "p", "m", "f"})) rhyme = "o";  // as schools call them
    // Zhuyin writes no vowel here: "zhi" is ㄓ alone.
    if (rhyme == "i" && beginsWith(syllable, {"zh", "ch", "sh", "r", "z", "c", "s"})) rhyme = "";
    // After these, pinyin writes ü without its dots: "quan" is looked up as "üan" and gives ㄑㄩㄢ.
    if (rhyme.starts_with('u') && beginsWith(syllable, {"j", "q", "x"})) rhyme.replace(0, 1, "ü");
    return finals.count(rhyme) ? initials.at(syllable.initial) + finals.at(rhyme) : "";
}

// By tone; the neutral ones are too short to be of use, unless there is no other.
std::map<int, std::string> filesOf(const Syllable& syllable) {
    std::map<int, std::string> files;
    // The first tone has no digit in its folder's name, and the neutral one has "1". The neutral
    // one comes last, so that files.empty() can tell whether any other was found.
    for (const auto& [tone, digit] : {std::pair{1, ""}, {2, "2"}, {3, "3"}, {4, "4"}, {0, "1"}}) {
        const std::string file = recordings + zhuyin(syllable) + digit + speaker;
        if ((tone > 0 || files.empty()) && !zhuyin(syllable).empty() && std::filesystem::exists(file))
            files[tone] = file;
    }
    return files;
}

// Needs the lock that utteranceOf holds, since the buffer below is shared between calls.
Samples synthesised(const Syllable& syllable) {
    static const int rate = espeak_Initialize(AUDIO_OUTPUT_SYNCHRONOUS, 0, nullptr, 0);
    if (rate <= 0 || espeak_SetVoiceByName("cmn-latn-pinyin") != EE_OK)
        throw std::runtime_error("espeak-ng does not start");
    // Static, because espeak-ng takes a plain function pointer and the callback can therefore
    // capture nothing.
    static Samples heard;
    heard.clear();
    espeak_SetSynthCallback([](short* samples, int count, espeak_EVENT*) {
        for (int i = 0; samples && i < count; ++i) heard.push_back(samples[i] / 32768.f);
        return 0;
    });
    espeak_SetParameter(espeakRATE, 120, 0);
    // std::size counts the closing zero as well, so seven characters are cut: "pinyin" and the one
    // that follows it.
    const std::string text = syllable.withTone(1).sound().substr(std::size("pinyin"));
    espeak_Synth(text.c_str(), text.size() + 1, 0, POS_CHARACTER, 0, espeakCHARS_UTF8, nullptr, nullptr);
    espeak_Synchronize();
    return resampled(heard, double(rate) / soundRate);
}

// The recording that bears the new pitch best: clear to its end, as low tones seldom are.
const Utterance& utteranceOf(const Syllable& syllable) {
    // The lock covers loading and synthesis too. The reference handed out outlives it, because a
    // map does not move its entries and nothing is ever erased here.
    static std::mutex busy;
    static std::map<std::string, std::map<int, Utterance>> known;
    const std::lock_guard one(busy);
    auto& tones = known[syllable.plain()];
    if (tones.empty()) {
        // Without this check a machine that lacks the recordings would quietly get every syllable
        // from espeak-ng.
        if (!std::filesystem::exists(recordings))
            throw std::runtime_error("gcin-voice is missing: run tools/setup");
        for (const auto& [tone, file] : filesOf(syllable)) tones.emplace(tone, readSound(file).samples);
        if (tones.empty()) tones.emplace(1, synthesised(syllable));
    }
    const auto worth = [&](const auto& entry) {
        // Indexed by the tone of the recording. If a third tone is wanted and the recordings are
        // equally clear, the first tone gets 0.1 and the third -0.1 + 0.1 = 0, so the first is
        // taken.
        constexpr float steady[] = {0, 0.1f, 0.05f, -0.1f, -0.1f};
        return entry.second.clarity + steady[entry.first] + (entry.first == syllable.tone ? 0.1f : 0);
    };
    return std::ranges::max_element(tones, {}, worth)->second;
}

// ---- Speaking

float stepAt(const Curve& curve, float time) {
    const auto straight = [&](float at) {
        at = std::clamp(at, 0.f, 1.f) * float(curve.size() - 1);
        // Stops one short of the last point, so that left + 1 exists at time 1 too. A curve needs
        // at least two points.
        const size_t left = std::min(size_t(at), curve.size() - 2);
        return std::lerp(curve[left], curve[left + 1], at - float(left));
    };
    return (straight(time - 0.06f) + straight(time) + straight(time + 0.06f)) / 3;  // without corners
}

struct Delivery {
    Curve curve;
    float seconds, volume = 1;
};

// A phrase runs from one pause to the next. Place within it decides everything but the choice
// between word and line, which goes by the length of the whole line.
Delivery deliveryOf(const Line& line, size_t place) {
    const auto endsPhrase = [&](size_t i) { return i + 1 == line.size() || line[i].pause > 0; };
    size_t first = place;
    while (first > 0 && !endsPhrase(first - 1)) --first;
    const bool last = endsPhrase(place), alone = last && first == place;
    const Syllable& syllable = line[place].syllable;
    // Initials, and finals that are named without a tone, are called in the first.
    const int tone = syllable.tone == 0 && (alone || syllable.rhyme.empty()) ? 1 : syllable.tone;
    if (alone) return {fullTones[tone], aloneSeconds[tone]};

    const float share = last ? lastShare : line.size() <= longestWord ? wordShare : lineShare;
    // Inside a phrase each full tone gets the length of the first, which keeps the pace even. In a
    // word of two syllables the first lasts 0.46 * 0.7 = 0.32 s, and a fourth tone at the end 0.38
    // * 0.76 = 0.29 s.
    Delivery delivery{fullTones[tone], aloneSeconds[last || tone == 0 ? tone : 1] * share};
    // place > first makes sure that the syllable before exists and belongs to the same phrase. A
    // neutral syllable that opens a phrase keeps its own curve and full volume.
    if (tone == 0 && place > first) {
        delivery.curve = neutralAfter[line[place - 1].syllable.tone];
        delivery.volume = neutralVolume;
    } else if (!last && tone >= 3) delivery.curve = tone == 3 ? halfThird : halfFourth;
    // The sinking grows over eight syllables and then stays. High steps sink more than low ones:
    // at the fifth syllable sunk is 0.25, so step 5 becomes 4.75 and step 1 becomes 0.95.
    const float sunk = phraseFall * std::min(float(place - first) / 8, 1.f);
    for (float& step : delivery.curve) step -= sunk * step / 5;
    return delivery;
}

// The 1 added to each divisor allows a fade of zero seconds.
void fade(std::span<float> samples, float inSeconds, float outSeconds) {
    for (size_t i = 0; i < samples.size(); ++i)
        samples[i] *= std::min({1.f, float(i + 1) / (inSeconds * soundRate + 1),
                                float(samples.size() - i) / (outSeconds * soundRate + 1)});
}

float levelOf(const Samples& samples) {
    // Starts just above zero, so that dividing by the level of a silent syllable stays possible.
    double power = 1e-12;
    for (const float sample : samples) power += sample * sample;
    return float(std::sqrt(power / double(samples.size())));
}

Samples speakSyllable(const Syllable& syllable, const Delivery& delivery, float stretch, float raised) {
    const Utterance& utterance = utteranceOf(syllable);
    const bool hummed = beginsWith(syllable, {"", "y", "w", "m", "n", "l"});
    // The longest stretch kept from before the first beat. Hummed initials keep none of it and are
    // left to the voiced part.
    const float longest = hummed ? 0 : beginsWith(syllable, {"b", "d", "g"}) ? 0.035f : 0.17f;  // seconds
    const int start = utterance.beats.front(), consonant = std::min(start, int(longest * soundRate));

    // A long consonant takes some of its time from the vowel.
    const float seconds = (delivery.seconds - 0.25f * float(consonant) / soundRate) * stretch;
    const Samples voice = utterance.voiced(seconds, [&](float time) {
        // Steps are even in musical distance, not in hertz: step 1 is 98 Hz, step 3 about 132 and
        // step 5 is 178, all times raised.
        return raised * bottomHertz *
               std::pow(topHertz / bottomHertz, (stepAt(delivery.curve, time) - 1) / 4);
    });
    Samples out(&utterance.samples[start - consonant], &utterance.samples[start]);
    out.insert(out.end(), voice.begin(), voice.end());
    fade(out, hummed ? 0.015f : 0.003f, seconds * 0.16f);
    // The level is taken from the voice alone, so a noisy consonant does not make its vowel
    // quieter.
    for (const float gain = 0.1f * delivery.volume / levelOf(voice); float& sample : out) sample *= gain;
    return out;
}

}  // namespace

Sound speakMandarin(const Line& written, Manner manner) {
    const Line line = withToneChanges(written);
    // 50 changes nothing, 86 is an octave up, and 35 gives 2^(-15/70), about 0.86.
    const float raised = std::exp2((manner.pitch - 50) / (manner.pitch > 50 ? 36 : 70));
    // A small speaker has a small throat: the line is spoken low and slowly, then played faster.
    const float smaller = std::pow(raised, 0.35f), stretch = smaller / manner.speed;
    Samples out;
    const auto wait = [&](float seconds) { out.resize(out.size() + size_t(seconds * stretch * soundRate)); };
    for (size_t i = 0; i < line.size(); ++i) {
        const Syllable& syllable = line[i].syllable;
        if (i > 0) wait(line[i - 1].pause);
        // The mouth closes before these; all others run on from the syllable before.
        const bool closed =
            beginsWith(syllable, {"b", "p", "d", "t", "g", "k", "j", "q", "zh", "ch", "z", "c"});
        if (i > 0 && closed) wait(closureSeconds);
        const Samples own = speakSyllable(syllable, deliveryOf(line, i), stretch, raised / smaller);
        // Each syllable starts 25 ms before the end of what is there, and the faded edges are
        // added together. The inner min keeps the first one at 0. At stretch 1 a closure of 30 ms
        // thus leaves 5 ms of silence.
        const size_t at = out.size() - std::min(out.size(), size_t(0.025f * soundRate));
        out.resize(std::max(out.size(), at + own.size()));
        for (size_t k = 0; k < own.size(); ++k) out[at + k] += own[k];
    }
    return {1, resampled(out, smaller)};
}

std::vector<Syllable> allSyllables() {
    std::vector<Syllable> all;
    std::vector<std::string> beginnings = pinyinInitials();
    for (const std::string& initial : beginnings) all.push_back({initial, ""});
    // The empty initial joins only now, for finals that stand alone; earlier it would have listed
    // a syllable with nothing in it.
    beginnings.emplace_back();
    for (const std::string& initial : beginnings)
        for (const auto& [rhyme, name] : finals) {
            const Syllable syllable{initial, rhyme};
            const bool dropsDots = beginsWith(syllable, {"j", "q", "x", "y"});
            // Keeps one spelling of each sound: "jue" and not "jüe", but "lüe" and not "lue".
            if (rhyme.empty() || (dropsDots ? rhyme.starts_with("ü") : rhyme == "ue")) continue;
            // The folders decide which combinations exist, so the result depends on the recordings
            // installed.
            if (filesOf(syllable).empty() && !unrecorded.count(syllable.plain())) continue;
            for (int tone = 1; tone <= 4; ++tone) all.push_back(syllable.withTone(tone));
        }
    return all;
}
