// Makes all that the content server has of one poem: its pictures, its narration and the times at which the
// pictures change. content/README.md tells what a poem's file holds.
#include <nlohmann/json.hpp>

#include <cmath>
#include <cstdio>
#include <filesystem>
#include <fstream>

#include "tools/content/compose.h"
#include "tools/content/lettering.h"
#include "tools/content/pieces.h"
#include "tools/content/reading.h"
#include "tools/content/speech.h"

namespace fs = std::filesystem;

namespace {

constexpr glm::vec2 canvas(1280, 720), thumbnail(480, 320);
constexpr glm::vec4 paper(1, 0.98f, 0.94f, 0.96f), titleInk(0.88f, 0.44f, 0.1f, 1),
    pinyinInk(0.08f, 0.46f, 0.44f, 1);
constexpr float verseSpeed = 0.8f;
constexpr float beforeWords = 0.6f, afterWords = 0.9f, betweenVerses = 0.5f;  // seconds

struct Verse {
    std::string say, means;
    std::vector<Piece> pictures;
};

// ---- Pictures

void layPaper(Image& page, glm::vec2 at, glm::vec2 size) {
    constexpr float corner = 44;
    Image sheet(int(size.x), int(size.y));
    for (int y = 0; y < sheet.height; ++y)
        for (int x = 0; x < sheet.width; ++x) {
            // `out` is how far a pixel lies beyond the rectangle that is `corner` smaller on every
            // side; its distance from there, taken from `corner`, gives the cover. On a sheet 740
            // by 200 the corner pixel has out (43.5, 43.5), distance 61.5 and cover 0, while the
            // middle of the left edge has distance 43.5 and cover 0.5, which smooths the rim.
            const glm::vec2 out = glm::abs(glm::vec2(x, y) + 0.5f - size / 2.f) - size / 2.f + corner;
            const float cover = std::clamp(corner - glm::length(glm::max(out, 0.f)), 0.f, 1.f);
            sheet.at(x, y) = paper * glm::vec4(1, 1, 1, cover);
        }
    paste(page, sheet, at, size);
}

void write(Image& page, const std::string& text, glm::vec2 at, const Lettering& look) {
    const Image letters = drawText(text, look);
    paste(page, letters, at, glm::vec2(letters.width, letters.height));
}

// Starts a new string at each byte that isn't a UTF-8 continuation (10xxxxxx), so the three bytes
// of 点 stay together. The text must be valid: a continuation byte at its start would find no
// string to join.
std::vector<std::string> charactersOf(const std::string& text) {
    std::vector<std::string> characters;
    for (const unsigned char byte : withoutReadings(text)) {
        if ((byte & 0xC0) != 0x80) characters.emplace_back();
        characters.back() += char(byte);
    }
    return characters;
}

// Each character below its pinyin, `step` apart.
void writeWithPinyin(Image& page, const std::string& text, glm::vec2 at, float step, Lettering look) {
    const auto characters = charactersOf(text);
    // readLine gets the text with its readings, while charactersOf drops them. The two lists are
    // then paired by index, so they must be of one length.
    const Line reading = readLine(text);
    if (reading.size() != characters.size())
        throw std::runtime_error(text + ": expected characters only, without marks");
    for (size_t i = 0; i < characters.size(); ++i) {
        // `at` is the middle of the line: five characters 144 apart stand at -288, -144, 0, 144
        // and 288 from it.
        const glm::vec2 place = at + glm::vec2((float(i) - float(characters.size() - 1) / 2) * step, 0);
        write(page, reading[i].syllable.marked(), place + glm::vec2(0, look.size * 0.56f),
              {.size = look.size * 0.39f, .fill = pinyinInk});
        write(page, characters[i], place - glm::vec2(0, look.size * 0.2f), look);
    }
}

// ---- The narration

class Narration {
public:
    void say(const std::string& text, float speed = 1, float silence = afterWords) {
        const Sound words = levelled(speakMandarin(readLine(text), {.speed = speed}));
        sound.samples.insert(sound.samples.end(), words.samples.begin(), words.samples.end());
        wait(silence);
    }
    // In a silence, so that a pause cuts no word.
    void show(int picture, bool isPause = false) {
        // The time is taken before the silence is added, so a picture changes 0.6 seconds ahead of
        // its words. If the title's words last 2 seconds, the next picture comes at 0.6 + 2 + 0.9
        // = 3.5.
        times.push_back({{"timer", std::round(sound.seconds() * 100) / 100},
                         {"IsPause", isPause},
                         {"ImageIndex", picture}});
        wait(beforeWords);
    }

    Sound sound;
    nlohmann::ordered_json times = nlohmann::ordered_json::array();

private:
    // New samples are zeros, which is silence.
    void wait(float seconds) { sound.samples.resize(sound.samples.size() + size_t(seconds * soundRate)); }
};

class Poem {
public:
    Poem(const std::string& file, const std::string& content) {
        Fields fields = readContentFile(file);
        title = fields.text("title");
        about = fields.text("about");
        pictures = readPieces(fields, content, canvas);
        if (!fields.has("background")) throw fields.error("a poem needs a \"background\"");
        // The background has to be the first piece. It is drawn once and then taken out of the
        // list, so that `pictures` keeps only what lies over it.
        scenery = compose({pictures.front()}, canvas, 0);
        pictures.erase(pictures.begin());
        for (Fields& verse : fields.list("verses")) {
            verses.push_back({verse.text("say"), verse.text("means"), readPieces(verse, content, canvas)});
            verse.finish();
        }
        // Four still fit on the last page: whole() gives each verse 160, so its paper is then 680
        // high on a page of 720.
        if (verses.empty() || verses.size() > 4) throw fields.error("a page holds one to four \"verses\"");
        fields.finish();
    }

    // Picture 0 is its title page, then comes one for each verse, and last the whole poem.
    void draw(const std::string& stem) const {
        const Image plain = illustrated(pictures);
        Image cover(int(thumbnail.x), int(thumbnail.y));
        // The scene shrinks to about 717 by 403, so the narrower cover cuts off its sides.
        paste(cover, plain, {0, 50}, canvas * 0.56f);
        writePng(cover, stem + "Cover.png");

        writePng(headed(plain, title, titleInk), stem + "0.png");
        for (size_t i = 0; i < verses.size(); ++i)
            writePng(headed(illustrated(verses[i].pictures), verses[i].say, Lettering().fill),
                     stem + std::to_string(i + 1) + ".png");
        writePng(whole(), stem + std::to_string(verses.size() + 1) + ".png");
    }

    void narrate(const std::string& stem) const {
        Narration narration;
        // Counts in step with the numbers that draw() gives its files: for two verses 0, 1, 2, 3,
        // and 3 once more for the pause.
        int picture = 0;
        narration.show(picture);
        // The full stop is added only for the voice; the text itself must stay free of marks for
        // writeWithPinyin().
        narration.say(title + "。", verseSpeed);
        for (const Verse& verse : verses) {
            narration.show(++picture);
            narration.say(verse.say + "。", verseSpeed);
            narration.say(verse.means);
        }
        narration.show(++picture);
        narration.say("我们连起来读一遍。");
        for (const Verse& verse : verses) narration.say(verse.say + "。", verseSpeed, betweenVerses);
        narration.say("轮到你啦，大声读一读吧。");
        // Marks a pause on the same picture after the invitation to read aloud, so that the praise
        // comes after it.
        narration.show(picture, true);
        narration.say("你真棒！");

        writeSound(narration.sound, stem + ".mp3");
        std::ofstream(stem + ".txt") << nlohmann::ordered_json{
            {"Name", withoutReadings(title)}, {"Description", about}, {"TimeClipList", narration.times}};
    }

private:
    Image illustrated(const std::vector<Piece>& pieces) const {
        Image page = scenery;
        for (const Piece& piece : pieces) paste(page, piece.picture, piece.at, piece.size, piece.turn);
        return page;
    }

    static Image headed(Image page, const std::string& text, glm::vec4 ink) {
        constexpr glm::vec2 at(0, 238);
        constexpr float step = 144;
        // The paper grows with the text: five characters make it 800 wide, seven 1088.
        layPaper(page, at, {step * float(charactersOf(text).size()) + 80, 204});
        writeWithPinyin(page, text, at, step, {.size = 108, .fill = ink});
        return page;
    }

    // Beside its hero, the first picture of its title page.
    Image whole() const {
        constexpr glm::vec2 at(-170, 0), hero(410, -130);
        constexpr float row = 160;
        Image page = scenery;
        if (!pictures.empty()) paste(page, pictures[0].picture, hero, pictures[0].size, pictures[0].turn);
        layPaper(page, at, {740, row * float(verses.size()) + 40});
        // Rows run from the top down: four verses stand at 240, 80, -80 and -240 from the paper's
        // middle.
        for (size_t i = 0; i < verses.size(); ++i)
            writeWithPinyin(page, verses[i].say,
                            at + glm::vec2(0, (float(verses.size() - 1) / 2 - float(i)) * row), 134,
                            {.size = 92});
        return page;
    }

    std::string title, about;
    Image scenery{1, 1};
    std::vector<Piece> pictures;
    std::vector<Verse> verses;
};

}  // namespace

int main(int count, char** words) {
    if (count != 4) return std::fprintf(stderr, "usage: poem_tool POEM CONTENT SERVED\n"), 2;
    try {
        const std::string name = fs::path(words[1]).stem();
        const fs::path folder = fs::path(words[3]) / "Resources/ChinesePoem" / name;
        fs::create_directories(folder);
        // Reads the whole poem, so a mistake in its file shows before any picture or sound is
        // written.
        const Poem poem(words[1], words[2]);
        poem.draw(folder / name);
        poem.narrate(folder / name);
    } catch (const std::exception& mistake) {
        return std::fprintf(stderr, "%s\n", mistake.what()), 1;
    }
}
