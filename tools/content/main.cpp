// Makes pictures and sounds out of their descriptions, for the build. See content/README.md.
#include "tools/content/drawing.h"
#include "tools/content/packaged.h"
#include "tools/content/reading.h"
#include "tools/content/served.h"
#include "tools/content/sheet.h"
#include "tools/content/sound.h"
#include "tools/content/words.h"

#include <nlohmann/json.hpp>

#include <filesystem>
#include <fstream>
#include <iostream>
#include <set>

namespace fs = std::filesystem;
using nlohmann::ordered_json;

namespace {

// The text goes into a sibling ".new" file first and takes the real name only once it is written
// whole, so a failed write leaves the old file at path as it was.
void writeAside(const fs::path& path, const std::string& text) {
    const auto aside = path.string() + ".new";
    // Flushing inside the condition brings a full disk to light here; text still buffered would
    // otherwise fail in the destructor, where nobody asks. The unnamed stream is also closed by
    // the end of the condition, before the rename.
    if (!(std::ofstream(aside) << text << std::flush))
        throw std::runtime_error(aside + ": cannot be written");
    fs::rename(aside, path);
}

// Fractions are cut off, not rounded: 12.9 is written as 12.
ordered_json list(glm::vec4 sides) { return {int(sides.x), int(sides.y), int(sides.z), int(sides.w)}; }

// Size is written for each picture, the rest only where it differs from no border, no margin and a
// pivot in the middle. Whoever reads the index has to assume those same defaults.
ordered_json entry(const Drawing& drawing) {
    ordered_json entry{{"size", {drawing.image.width, drawing.image.height}}};
    if (drawing.border != glm::vec4(0)) entry["border"] = list(drawing.border);
    if (drawing.margin != glm::vec4(0)) entry["margin"] = list(drawing.margin);
    if (drawing.pivot != glm::vec2(0.5f)) entry["pivot"] = {drawing.pivot.x, drawing.pivot.y};
    return entry;
}

// One source file: a .yaml with many drawings, or a ready picture.
ordered_json makePictures(const fs::path& source, const std::string& group, const fs::path& folder) {
    fs::create_directories(folder / "pictures" / group);
    ordered_json index = ordered_json::object();
    // The name already carries its group, so the one string serves as the key in the index and as
    // the path below "pictures".
    const auto keep = [&](const std::string& name, const Drawing& drawing) {
        writePng(drawing.image, folder / "pictures" / (name + ".png"));
        index[name] = entry(drawing);
    };
    if (source.extension() == ".yaml") {
        // An entry called "parts" is passed over: it gets neither a picture nor a place in the
        // index.
        for (auto& [name, picture] : readContentFile(source).entries())
            if (name != "parts") keep(group + "/" + name, draw(picture));
    } else keep(group + "/" + source.stem().string(), {readPicture(source)});
    return index;
}

// Seconds. A made sound of exactly this length is still a .wav, anything longer becomes an .ogg.
constexpr double longestWav = 3;

bool isRecording(const fs::path& file) {
    return file.extension() == ".ogg" || file.extension() == ".wav" || file.extension() == ".mp3";
}

// One source file: a .yaml with many sounds, or a recording. A recording replaces a made sound of its name.
ordered_json makeSounds(const fs::path& source, const std::string& group, const fs::path& folder) {
    fs::create_directories(folder / "sounds" / group);
    ordered_json index = ordered_json::object();
    const auto keep = [&](const std::string& name, const std::string& ending, double seconds) {
        // The length is rounded to milliseconds: 1.23456 becomes 1.235.
        index[group + "/" + name] = {{"file", "sounds/" + group + "/" + name + ending},
                                     {"length", std::round(seconds * 1000) / 1000}};
    };
    if (isRecording(source)) {
        // Without overwrite_existing a second build would fail on the copy left by the first.
        fs::copy_file(source, folder / "sounds" / group / source.filename(),
                      fs::copy_options::overwrite_existing);
        keep(source.stem(), source.extension(), secondsOf(source));
        return index;
    }
    // Names of the recordings that lie beside the .yaml. Each of them is a source file with a run
    // of its own, so making the sound here as well would give two indexes the same name, which
    // joined refuses.
    std::set<std::string> recorded;
    for (const auto& file : fs::directory_iterator(source.parent_path()))
        if (isRecording(file.path())) recorded.insert(file.path().stem());
    for (auto& [name, fields] : readContentFile(source).entries()) {
        if (recorded.count(name)) continue;
        const auto sound = makeSound(fields);
        const std::string ending = sound.seconds() > longestWav ? ".ogg" : ".wav";
        writeSound(sound, folder / "sounds" / group / (name + ending));
        keep(name, ending, sound.seconds());
    }
    return index;
}

// One entry a line, to be read by people too.
std::string joined(const std::vector<std::string>& parts) {
    std::map<std::string, std::string> madeBy;
    std::string lines;
    for (const auto& part : parts) {
        std::ifstream file(part);
        const auto index = ordered_json::parse(file);
        for (const auto& [name, entry] : index.items()) {
            // emplace leaves the first maker in place when the name is taken, so the message can
            // name both parts.
            if (const auto [other, fresh] = madeBy.emplace(name, part); !fresh)
                throw std::runtime_error("\"" + name + "\" is made twice, by " + other->second + " and " +
                                         part);
            // Dumping the name as JSON puts the quotes around it and escapes what needs it.
            // Entries keep the order of the parts and, within a part, their own.
            lines += (lines.empty() ? "" : ",\n") + ordered_json(name).dump() + ":" + entry.dump();
        }
    }
    return "{\n" + lines + "\n}\n";
}

constexpr auto usage = R"(content_tool pictures SOURCE GROUP FOLDER INDEX   draws one source file's pictures
content_tool sounds SOURCE GROUP FOLDER INDEX     makes one source file's sounds
content_tool words SOURCE LIST CONTENT FOLDER INDEX   makes a word list with its voices
content_tool syllables FOLDER INDEX               speaks all of pinyin
content_tool read TEXT                            shows how a text is spoken
content_tool emoji PACKAGES FOLDER                names the soft 3D pictures
content_tool icon PACKAGES FOLDER                 draws the silhouettes
content_tool join INDEX PART...                   joins indexes into one
content_tool served LIST CONTENT FOLDER           makes the content server's own files
content_tool sheet CONTENT PNG WORD...            shows the pictures whose names contain a word
)";

// Gives back the exit code: 0 when a command was carried out, 2 when no command fits the words.
// Failures inside a command arrive as exceptions and become 1 in main.
int run(const std::vector<std::string>& words) {
    const auto is = [&](const char* name, size_t count) {
        // The count leaves out the command itself: "pictures" with 4 needs five words in all.
        return !words.empty() && words[0] == name && words.size() == count + 1;
    };
    if (is("pictures", 4)) writeAside(words[4], makePictures(words[1], words[2], words[3]).dump());
    else if (is("sounds", 4)) writeAside(words[4], makeSounds(words[1], words[2], words[3]).dump());
    else if (is("words", 5)) writeAside(words[5], makeWords(words[1], words[2], words[3], words[4]).dump());
    else if (is("syllables", 2)) writeAside(words[2], makeSyllables(words[1]).dump());
    else if (is("read", 1))
        for (const Spoken& spoken : withToneChanges(readLine(words[1])))
            std::cout << spoken.syllable.marked() << (spoken.pause > 0 ? "\n" : " ");
    else if (is("emoji", 2)) nameEmoji(words[1], words[2]);
    else if (is("icon", 2)) drawIcons(words[1], words[2]);
    else if (words.size() > 1 && words[0] == "join")
        writeAside(words[1], joined({words.begin() + 2, words.end()}));
    else if (is("served", 3)) makeServed(words[1], words[2], words[3]);
    else if (words.size() > 3 && words[0] == "sheet")
        writeSheet(words[1], words[2], {words.begin() + 3, words.end()});
    else {
        std::cerr << usage;
        return 2;
    }
    return 0;
}

}  // namespace

int main(int count, char** words) {
    try {
        return run({words + 1, words + count});
    } catch (const std::exception& mistake) {
        std::cerr << mistake.what() << "\n";
        return 1;
    }
}
