/*
 * Renders a written piece of music to stereo samples with FluidSynth. makeMusic first collects the
 * names of the melodies, which readSection needs to hold each one against the chords, then lays
 * the sections out in the order of the form. readTrack turns a track into notes timed in bars, and
 * play turns those into events in seconds and renders the stretches between them. It renders past
 * the end of the last bar, so that makeMusic can fold the ringing into the start of a loop or fade
 * it out. Unknown names and bars that do not match are thrown as errors of the fields they stand
 * in.
 */
#include "tools/content/sound.h"

#include <fluidsynth.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <memory>
#include <sstream>

namespace {

constexpr auto soundFont = "/usr/share/sounds/sf2/FluidR3_GM.sf2";
constexpr double tail = 3;  // seconds that the last notes may ring on
constexpr double fadeOut = 0.7;
// Channels count from 0 here, so this is channel 10 of General MIDI, the one for percussion.
constexpr int drumChannel = 9;

// General MIDI programs, those that suit children.
const std::map<std::string, int> instruments{
    {"piano", 0},        {"electric piano", 4}, {"celesta", 8},
    {"glockenspiel", 9}, {"music box", 10},     {"vibraphone", 11},
    {"marimba", 12},     {"xylophone", 13},     {"accordion", 21},
    {"guitar", 24},      {"steel guitar", 25},  {"soft guitar", 26},
    {"double bass", 32}, {"bass", 33},          {"synth bass", 38},
    {"violin", 40},      {"cello", 42},         {"plucked strings", 45},
    {"harp", 46},        {"strings", 48},       {"slow strings", 49},
    {"choir", 52},       {"trumpet", 56},       {"horn", 60},
    {"brass", 61},       {"oboe", 68},          {"bassoon", 70},
    {"clarinet", 71},    {"piccolo", 72},       {"flute", 73},
    {"recorder", 74},    {"pan flute", 75},     {"bamboo flute", 77},
    {"whistle", 78},     {"ocarina", 79},       {"square lead", 80},
    {"new age pad", 88}, {"warm pad", 89},      {"space pad", 91},
    {"halo pad", 94},    {"crystal", 98},       {"banjo", 105},
    {"zither", 107},     {"kalimba", 108},      {"steel drums", 114}};

// General MIDI keys: on the drum channel a key chooses the drum instead of a pitch.
const std::map<std::string, int> drums{{"kick", 36},       {"stick", 37},   {"snare", 38}, {"clap", 39},
                                       {"hat", 42},        {"open", 46},    {"crash", 49}, {"ride", 51},
                                       {"tambourine", 54}, {"bongo", 60},   {"conga", 63}, {"shaker", 70},
                                       {"block", 76},      {"triangle", 81}};

// Semitones above the root. Each kind needs exactly four, because chordKeys picks them by the
// place of a digit in "1358"; in a "7" chord the "8" therefore sounds the seventh, 10 semitones
// up.
const std::map<std::string, std::vector<int>> chordKinds{
    {"", {0, 4, 7, 12}},     {"m", {0, 3, 7, 12}},   {"7", {0, 4, 7, 10}},    {"m7", {0, 3, 7, 10}},
    {"maj7", {0, 4, 7, 11}}, {"6", {0, 4, 7, 9}},    {"sus4", {0, 5, 7, 12}}, {"sus2", {0, 2, 7, 12}},
    {"dim", {0, 3, 6, 9}},   {"add9", {0, 4, 7, 14}}};

struct Note {
    // Bars are counted from the start of the whole piece, so the tempo matters only when play
    // turns them into seconds.
    double start, length;  // in bars
    int key;
    bool strong;  // on the first beat of a bar
};

// Split at blanks, a run of them counts as one and no part is empty. Other separators keep empty
// parts, except after the last one: "a||b" has three parts, "a|b|" has two. Empty text has none.
std::vector<std::string> split(const std::string& text, char by) {
    std::vector<std::string> parts;
    std::istringstream stream(text);
    for (std::string part; by == ' ' ? bool(stream >> part) : bool(std::getline(stream, part, by));)
        parts.push_back(part);
    return parts;
}

// "Am7" → its root between C and B, and the steps above it
struct Chord {
    int root = 0;
    std::vector<int> steps;
};

Chord readChord(const Fields& at, const std::string& name) {
    // A sharp or flat belongs to the root: "Bbm7" is "Bb" and "m7", while "Am7" is "A" and "m7".
    const size_t letters = name.size() > 1 && (name[1] == '#' || name[1] == 'b') ? 2 : 1;
    const int root = keyOf(name.substr(0, letters) + "0");
    const auto kind = chordKinds.find(name.substr(std::min(letters, name.size())));
    if (root < 0 || kind == chordKinds.end()) throw at.error("no chord is called \"" + name + "\"");
    // Folded into 0 to 11, since the octave comes from the track and the "0" above served only to
    // make a note's name.
    return {(root + 12) % 12, kind->second};
}

// One bar: its words share it evenly, "-" holds the note before, "." is silent.
template <class KeysOf>
void readBar(const std::string& bar, double start, std::vector<Note>& notes, KeysOf keysOf) {
    const auto words = split(bar, ' ');
    // A bar without words makes this infinite, but then the loop does not run and the bar is
    // silent.
    const double step = 1.0 / words.size();
    for (size_t i = 0; i < words.size(); ++i) {
        // With four words in bar 2 the step is 0.25, and the third word sounds at 2.5.
        const double now = start + i * step;
        if (words[i] == "-") {
            const double begun = notes.empty() ? 0 : notes.back().start;
            // All notes that began together grow together, so a whole chord is held. Only those
            // that end right now are lengthened: after a "." the "-" holds nothing. The notes are
            // those of the whole track, so holding works across bar lines too.
            for (auto note = notes.rbegin(); note != notes.rend() && note->start == begun; ++note)
                if (std::abs(note->start + note->length - now) < 1e-6) note->length += step;
        } else if (words[i] != ".") {
            for (const int key : keysOf(words[i], now)) notes.push_back({now, step, key, i == 0});
        }
    }
}

struct Section {
    std::vector<std::vector<Chord>> bars;      // the chords that share each bar
    std::map<std::string, std::string> lines;  // melodies by name
};

struct Track {
    int channel, program;
    double volume, pan;
    std::vector<Note> notes;
};

struct Event {
    double time;
    int channel, key, strength;  // strength 0 ends the note
};

Section readSection(Fields fields, const std::vector<std::string>& melodies) {
    Section section;
    for (const auto& bar : split(fields.text("chords"), '|')) {
        section.bars.emplace_back();
        for (const auto& chord : split(bar, ' ')) section.bars.back().push_back(readChord(fields, chord));
        if (section.bars.back().empty()) throw fields.error("chords", "a bar is empty");
    }
    for (const auto& name : melodies) {
        section.lines[name] = fields.text(name);
        // A section may leave a melody empty; readTrack then falls back on the track's pattern, if
        // it has one. Any other count must match, because readTrack takes the melody's bar by the
        // number of the chords' bar.
        const size_t bars = split(section.lines[name], '|').size();
        if (bars && bars != section.bars.size())
            throw fields.error(name, "has " + std::to_string(bars) + " bars, the chords have " +
                                         std::to_string(section.bars.size()));
    }
    fields.finish();
    return section;
}

// A pattern names steps of the chord: "1" its root, "3", "5" and "8" what lies above; "135" sounds together.
std::vector<int> chordKeys(const Fields& at, const Chord& chord, const std::string& word, int octave) {
    std::vector<int> keys;
    for (const char digit : word) {
        const auto index = std::string("1358").find(digit);
        if (index == std::string::npos)
            throw at.error("\"" + word + "\" is no step of a chord: 1, 3, 5, 8, or several at once");
        // On a C chord in octave 4, "5" gives 12 * 5 + 0 + 7 = 67, the G above middle C.
        keys.push_back(12 * (octave + 1) + chord.root + chord.steps[index]);
    }
    return keys;
}

Track readTrack(Fields& fields, int channel, const std::vector<Section>& form) {
    Track track{channel, 0, fields.number("volume", 1), fields.number("pan", 0), {}};
    const auto instrument = fields.text("instrument");
    const auto beat = fields.text("drums"), pattern = fields.text("pattern"), line = fields.text("line");
    // For a pattern this is the octave its chords are built in, 4 if not given. For a line alone
    // it moves the written notes up or down, by default not at all.
    const int octave = int(fields.number("octave", pattern.empty() ? 0 : 4));
    if (beat.empty()) {
        const auto program = instruments.find(instrument);
        if (program == instruments.end())
            throw fields.error("no instrument is called \"" + instrument + "\"");
        track.program = program->second;
    }
    // Drums go before a pattern if a track has both.
    const auto patternBars = split(beat.empty() ? pattern : beat, '|');
    if (patternBars.empty() && line.empty()) throw fields.error("a track needs a line, a pattern or drums");
    fields.finish();

    // Runs on through the whole form, while i starts afresh in each section. A pattern therefore
    // begins again with every section: two bars of it over five bars play as 1 2 1 2 1.
    int bar = 0;
    for (const auto& section : form) {
        // The name is sure to be there: makeMusic collected the line of each track before it read
        // the sections.
        const auto melody = line.empty() ? std::vector<std::string>() : split(section.lines.at(line), '|');
        for (size_t i = 0; i < section.bars.size(); ++i, ++bar) {
            const auto& chords = section.bars[i];
            if (!line.empty() && !melody.empty())
                readBar(melody[i], bar, track.notes, [&](const std::string& word, double) {
                    std::vector<int> keys;
                    // Notes joined by "+" sound together: "C5+E5" gives two keys.
                    for (const auto& name : split(word, '+')) {
                        keys.push_back(keyOf(name) + 12 * octave);
                        if (keyOf(name) < 0) throw fields.error("\"" + name + "\" is no note like C5");
                    }
                    return keys;
                });
            else if (!patternBars.empty())
                readBar(patternBars[i % patternBars.size()], bar, track.notes,
                        [&](const std::string& word, double at) {
                            // The word takes the chord that sounds where it stands. With two
                            // chords in the bar, a word at its middle gives 0.5 * 2 = 1, the
                            // second chord. The small addition keeps a position that was rounded
                            // down from falling into the chord before.
                            if (beat.empty())
                                return chordKeys(fields,
                                                 chords[std::min(size_t((at - bar) * chords.size() + 1e-6),
                                                                 chords.size() - 1)],
                                                 word, octave);
                            std::vector<int> keys;
                            for (const auto& name : split(word, '+')) {
                                if (!drums.count(name))
                                    throw fields.error("no drum is called \"" + name + "\"");
                                keys.push_back(drums.at(name));
                            }
                            return keys;
                        });
        }
    }
    return track;
}

Sound play(const std::vector<Track>& tracks, double barLength, double length) {
    std::vector<Event> events;
    for (const auto& track : tracks)
        for (const auto& note : track.notes) {
            // The first beat of each bar is struck a little harder.
            const int strength = note.strong ? 92 : 80;
            events.push_back({note.start * barLength, track.channel, note.key, strength});
            // Notes end 12 ms early, so that a key struck again at once is released before its
            // next stroke and not cut off by it.
            events.push_back({(note.start + note.length) * barLength - 0.012, track.channel, note.key, 0});
        }
    // Stable, so that events at the same moment stay in the order of the tracks and the same piece
    // is played the same way each time.
    std::stable_sort(events.begin(), events.end(),
                     [](const Event& a, const Event& b) { return a.time < b.time; });

    // Declared before the synth, and so deleted after it: FluidSynth needs the settings for as
    // long as the synth lives.
    const std::unique_ptr<fluid_settings_t, void (*)(fluid_settings_t*)> settings(new_fluid_settings(),
                                                                                  delete_fluid_settings);
    // The settings have to be made before the synth is created from them.
    fluid_settings_setnum(settings.get(), "synth.sample-rate", soundRate);
    fluid_settings_setnum(settings.get(), "synth.gain", 0.5);
    fluid_settings_setint(settings.get(), "synth.dynamic-sample-loading", 1);  // the whole font is 140 MB
    const std::unique_ptr<fluid_synth_t, void (*)(fluid_synth_t*)> synth(new_fluid_synth(settings.get()),
                                                                         delete_fluid_synth);
    if (fluid_synth_sfload(synth.get(), soundFont, 1) < 0)
        throw std::runtime_error(std::string(soundFont) + " is missing: run tools/setup");
    for (const auto& track : tracks) {
        // The drum channel has no program of its own to set, as readTrack looks up no instrument
        // for drums.
        if (track.channel != drumChannel)
            fluid_synth_program_change(synth.get(), track.channel, track.program);
        // Controller 7 is the volume. 1 becomes 100 and 0.25 becomes 50; from about 1.6 upwards it
        // stays at 127.
        fluid_synth_cc(synth.get(), track.channel, 7, std::clamp(int(100 * std::sqrt(track.volume)), 0, 127));
        // Controller 10 is the place between left and right: -1 becomes 1, 0 the middle at 64, and
        // 1 becomes 127.
        fluid_synth_cc(synth.get(), track.channel, 10, std::clamp(int(64 + 63 * track.pan), 0, 127));
    }

    // Left and right samples alternate, hence twice as many samples as frames.
    Sound sound{2, std::vector<float>(size_t((length + tail) * soundRate) * 2)};
    size_t done = 0;
    // Renders from where the last call stopped up to the given frame. Frames have to come in
    // rising order, which the sorting ensures; several events at one frame render nothing in
    // between.
    const auto playUntil = [&](size_t frame) {
        frame = std::min(frame, sound.frames());
        if (frame > done)
            fluid_synth_write_float(synth.get(), int(frame - done), sound.samples.data(), int(done * 2), 2,
                                    sound.samples.data(), int(done * 2) + 1, 2);
        done = std::max(done, frame);
    };
    for (const auto& event : events) {
        // The sound before an event is rendered first, as a note takes effect only on what is
        // written after it.
        playUntil(size_t(std::max(event.time, 0.0) * soundRate));
        if (event.strength) fluid_synth_noteon(synth.get(), event.channel, event.key, event.strength);
        else fluid_synth_noteoff(synth.get(), event.channel, event.key);
    }
    // Renders the rest, in which the last notes ring out.
    playUntil(sound.frames());
    return sound;
}

}  // namespace

Sound makeMusic(Fields& music) {
    std::vector<std::string> melodies;
    auto tracks = music.list("tracks");
    // Read ahead of the tracks themselves, since the sections are checked against these names and
    // the tracks in turn need the finished sections.
    for (auto& track : tracks)
        if (const auto line = track.text("line"); !line.empty()) melodies.push_back(line);

    std::map<std::string, Section> sections;
    for (auto& [name, fields] : music.mapping("sections").entries())
        sections[name] = readSection(fields, melodies);
    std::vector<Section> form;
    int bars = 0;
    for (const auto& name : split(music.text("form"), ' ')) {
        if (!sections.count(name)) throw music.error("form", "there is no section \"" + name + "\"");
        // Copied, so a section can stand in the form as often as the piece needs it.
        form.push_back(sections[name]);
        bars += int(form.back().bars.size());
    }
    // MIDI has 16 channels and one belongs to the drums, which leaves 15 for instruments.
    if (!bars || tracks.size() > 15) throw music.error("needs \"form\", \"sections\" and up to 15 tracks");

    std::vector<Track> played;
    int channel = 0;
    for (auto& track : tracks) {
        // Instruments step over the drum channel: the ninth gets channel 8 and the tenth gets 10.
        // Drum tracks all share channel 9 and use up no number.
        if (channel == drumChannel) ++channel;
        played.push_back(readTrack(track, track.has("drums") ? drumChannel : channel++, form));
    }
    // Seconds in a bar: the defaults give 60 / 110 * 4, about 2.18. The lower limit on the tempo
    // also rules out a division by zero.
    const double barLength = 60.0 / std::clamp(music.number("tempo", 110), 20.f, 400.f) *
                             std::clamp(music.number("beats", 4), 1.f, 16.f);
    const double length = bars * barLength;
    Sound sound = play(played, barLength, length);
    // Frames are cut to whole ones before doubling, so the index is even and falls on a left
    // sample; an odd one would swap the two sides.
    const auto sampleAt = [](double seconds) { return size_t(seconds * soundRate) * 2; };

    if (music.text("loop", "yes") == "yes") {
        // What rings on after the end sounds over the beginning.
        const size_t end = sampleAt(length);
        for (size_t i = end; i < sound.samples.size(); ++i) sound.samples[i - end] += sound.samples[i];
        // Cut to exactly the length of the bars, so that the repeat comes in on the beat.
        sound.samples.resize(end);
    } else {
        // Found from the notes and not from the bars, so silent bars at the end of the form are
        // dropped.
        double lastNote = 0;
        for (const auto& track : played)
            for (const auto& note : track.notes)
                lastNote = std::max(lastNote, (note.start + note.length) * barLength);
        // The fade begins where the last note ends and takes 0.7 s, or less if the rendered sound
        // runs out before that.
        const size_t from = sampleAt(lastNote),
                     to = std::min(sampleAt(lastNote + fadeOut), sound.samples.size());
        for (size_t i = from; i < to; ++i) sound.samples[i] *= float(to - i) / (to - from);
        sound.samples.resize(to);
    }
    return sound;
}
