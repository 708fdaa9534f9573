/*
 * Makes the voices, pictures and JSON for word lists, and one voice for each syllable. Both makers
 * pass their speech to keep, which levels it, writes an Ogg file and notes its path and length in
 * the index that is returned. makeWords also checks each entry's reading against its characters,
 * copies or composes its picture, and writes the list itself once all entries have passed.
 */
#include "tools/content/words.h"

#include "tools/content/pieces.h"
#include "tools/content/speech.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <utility>

namespace fs = std::filesystem;
using nlohmann::ordered_json;

namespace {

void keep(const Sound& speech, const std::string& name, const fs::path& folder, ordered_json& index) {
    const Sound sound = levelled(speech);
    const std::string file = "sounds/" + name + ".ogg";
    fs::create_directories((folder / file).parent_path());
    writeSound(sound, folder / file);
    index[name] = {{"file", file}, {"length", std::round(sound.seconds() * 1000) / 1000}};
}

// "T-shirt" and "Thank you!" as names of files.
std::string fileName(const std::string& text) {
    // Bytes from 0x80 up belong to UTF-8 characters and are kept, so Chinese text stays whole.
    // Other signs are dropped: "Thank you!" becomes "thank-you". The letter is unsigned because
    // isalnum and tolower don't accept negative values.
    std::string name;
    for (const unsigned char letter : text)
        if (letter >= 0x80 || std::isalnum(letter)) name += char(std::tolower(letter));
        else if (letter == ' ' || letter == '-') name += '-';
    return name;
}

}  // namespace

ordered_json makeWords(const std::string& source, const std::string& list, const std::string& content,
                       const std::string& folder) {
    ordered_json words = ordered_json::array(), index = ordered_json::object();
    for (auto& [written, entry] : readContentFile(source).entries()) {
        // `written` may hold readings in brackets. They are needed for the voice, but not in the
        // text shown or in the file name.
        const std::string text = withoutReadings(written), name = "word/" + list + "/" + fileName(text);
        const Line line = readingOf(entry, written);
        const auto isCharacter = [](char32_t sign) { return sign >= 0x3400 && sign <= 0x9FFF; };
        // Catches a `pinyin` field with a syllable too many or too few. Punctuation lies outside
        // the range and doesn't count.
        if (size_t(std::ranges::count_if(signsOf(text), isCharacter)) != line.size())
            throw entry.error(text + " does not have one syllable for each character");
        std::string pinyin;
        for (const Spoken& spoken : line) pinyin += (pinyin.empty() ? "" : " ") + spoken.syllable.marked();
        ordered_json word{{"text", text}, {"pinyin", pinyin}, {"list", list}, {"voice", name}};
        keep(speakMandarin(line), name, folder, index);

        // English is optional; its voice lies in the same folder as the Chinese one, under its own
        // text.
        if (const std::string english = entry.text("english"); !english.empty()) {
            word["english"] = english;
            word["englishVoice"] = "word/" + list + "/" + fileName(english);
            keep(speakEnglish(english), word["englishVoice"], folder, index);
        }
        // A copy of its own ships with the app, whichever game shows it.
        const fs::path copy = folder + "/pictures/" + name;
        fs::create_directories(copy.parent_path());
        if (entry.has("picture")) {
            // An empty path means that nothing was found; checked before the copy, so that the
            // error points at the field.
            const fs::path picture = pictureFile(content, entry.text("picture"));
            if (picture.empty()) throw entry.error("picture", "there is no such picture");
            // The copy keeps the ending of its source, while the word names the picture without
            // one. Overwriting lets the tool run again into the same folder.
            fs::copy_file(picture, copy.string() + picture.extension().string(),
                          fs::copy_options::overwrite_existing);
            word["picture"] = name;
        }
        if (entry.has("pictures")) {  // one over the other
            const glm::vec2 canvas(256);
            // Drawn on a canvas of 256 by 256 and always saved as PNG, under the same name that a
            // single picture would get.
            writePng(compose(readPieces(entry, content, canvas), canvas, 0), copy.string() + ".png");
            word["picture"] = name;
        }
        // Has to come after the last field is read, `pictures` included.
        entry.finish();
        words.push_back(word);
    }
    const fs::path file = folder + "/words/" + list + ".json";
    fs::create_directories(file.parent_path());
    std::ofstream out(file);
    // `before` is the opening bracket for the first word and a comma for those after it, which
    // puts each word on a line of its own.
    for (const char* before = "[\n"; const auto& word : words) out << std::exchange(before, ",\n") << word;
    // Flushed here because an error met only when the stream is destroyed would go unnoticed.
    if (!(out << "\n]\n" << std::flush)) throw std::runtime_error(file.string() + ": cannot be written");
    return index;
}

// Speaks each syllable by itself, as a line of one, and files it under the name that sound()
// gives.
ordered_json makeSyllables(const std::string& folder) {
    ordered_json index = ordered_json::object();
    for (const Syllable& syllable : allSyllables())
        keep(speakMandarin({{syllable}}), syllable.sound(), folder, index);
    return index;
}
