/*
 * Turns a line of Chinese text into syllables with tones and pauses. The dictionary is a
 * JavaScript library, so a Node process is started at the first line and kept; each question is
 * one line to it and each answer one line back, with syllables and marks parted by spaces.
 * readLine() parses that answer, and withToneChanges() can then be applied to the result, which
 * still has the dictionary's tones. The other two functions work on the text alone, without Node.
 */
#include "tools/content/reading.h"

#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <mutex>
#include <sstream>
#include <stdexcept>

namespace {

constexpr float commaPause = 0.22f, stopPause = 0.45f;

// Answers each line with its syllables and marks. A syllable that goes on with the word before it begins with
// "+", a light one that still raises the one before (洗洗, xí xi) with "^". The dictionary knows few of the
// neutral tones of a child's everyday words, and takes the particles 得 and 地 for words.
constexpr auto readerScript = R"js(
const {pinyin, customPinyin} = require(process.argv[1] + '/pinyin-pro');
const light = `星星 眼睛 东西 朋友 衣服 耳朵 头发 尾巴 嘴巴 月亮 葡萄 萝卜 蘑菇 狐狸 骆驼 刺猬 玫瑰 钥匙 灯笼 风筝 喇叭 窗户
  故事 时候 地方 先生 学生 告诉 知道 明白 清楚 厉害 聪明 舒服 暖和 热闹 认识 意思 关系 舌头 石头 木头 骨头 馒头 枕头 拳头
  胳膊 眉毛 豆腐 娃娃 宝宝 猩猩 谢谢 姑娘 扫帚 算盘 玻璃 事情 名字 力气 粮食 馄饨 戒指 月饼 帐篷 铃铛 早上 晚上`;
const doubledVerb = /[看听说想试找走抱洗瞧拍摸敲晒眨摇动玩读写唱跑算量尝闻问等歇坐躺揉擦扫推碰聊猜管挥伸挠]/;
customPinyin({数一数: 'shǔ yi shǔ', 数数: 'shǔ shù', 还给: 'huán gěi', 种下: 'zhòng xià', 长出: 'zhǎng chū',
              长高: 'zhǎng gāo', 背着: 'bēi zhe', 弹琴: 'tán qín', 睡着: 'shuì zháo', 嗯: 'èn', 谁: 'shéi',
              钻出: 'zuān chū', 载着: 'zài zhe'});
const digits = '零一二三四五六七八九';
function number(text) {
    if (text.length > 4 || /^0./.test(text)) return [...text].map(d => digits[d]).join('');
    if (text == '0') return '零';
    return [...text].map((d, i) => digits[d] + (d == '0' ? '' : ['', '十', '百', '千'][text.length - 1 - i]))
        .join('').replace(/零+$/, '').replace(/零+/g, '零').replace(/^一十/, '十');
}
function reading(signs, i, read) {
    const syllable = read[i];
    const before = signs[i - 1] || '', sign = signs[i], after = signs[i + 1] || '', around = before + sign + after;
    if (sign == '一' && before && before == after) return signs[i - 2] == '一' ? read[i - 2] : 'yi0';
    if (sign == '一' && (/[加减乘]/.test(after) || around == '从一数' || around == '从一到')) return 'yi1';
    if (!before) return syllable;
    if (light.includes(before + sign)) return syllable.replace(/\d$/, '0');
    if (sign == '子' && !/[王男女孔孟电莲君原分天父母弟学棋才公之]/.test(before)) return 'zi0';
    if (sign == '得' && !/[获取赢难心]得|得[到分意]/.test(around)) return 'de0';
    if (sign == '地' && after && (before == signs[i - 2] || /[心兴真乐细静快]/.test(before))) return 'de0';
    if (sign == '儿' && !/[女幼婴孤健]儿|儿[子童歌]/.test(around)) return before + sign;  // huār: nobody has recorded it
    if (sign == '只' && /[一二两三四五六七八九十几这那每]/.test(before)) return 'zhi1';
    if (!after && '啦哦呀哇啊吧呢吗嘛哟'.includes(sign)) return syllable.replace(/\d$/, '0');
    return syllable;
}
// Words of one sign go in pairs, as they are spoken, but 小 goes with what follows.
const segmenter = new Intl.Segmenter('zh', {granularity: 'word'});
function characters(text) {
    const signs = [...text], read = pinyin(text, {type: 'array', toneType: 'num'}), joined = [];
    let single = false;
    for (const {segment} of segmenter.segment(text)) {
        const {length} = segment, pairs = single && length == 1 && segment != '小';
        joined.push(pairs, ...Array(length - 1).fill(true));
        if (length == 3 && segment[0] == '小') joined[joined.length - 2] = false;
        single = length == 1 && !pairs;
    }
    return read.map((syllable, i) => {
        const twice = signs[i] == signs[i - 1] && doubledVerb.test(signs[i]) && signs[i + 1] != '又' &&
                      (i < 3 || signs[i - 2] != signs[i - 3]) && (!signs[i + 1] || signs[i + 1] != signs[i + 2]);
        const spoken = twice ? syllable.replace(/3$/, '^').replace(/\d$/, '0') : reading(signs, i, read);
        return (joined[i] || twice ? '+' : '') + spoken;
    });
}
require('readline').createInterface({input: process.stdin}).on('line', line => {
    const out = [];
    line = line.replace(/(?<![\p{sc=Latin}\d])\d+/gu, number);
    for (const [all, signs, latin] of line.matchAll(/((?:\p{sc=Han}(?:\([^)]*\))?)+)|(\p{sc=Latin}+\d?)|\S/gu)) {
        if (!signs) { out.push(latin || all); continue; }
        const each = [...signs.matchAll(/(.)(?:\(([^)]*)\))?/gu)];
        out.push(...characters(each.map(m => m[1]).join('')).map((syllable, i) => each[i][2] || syllable));
    }
    console.log(out.join(' '));
});
)js";

// The script above, started once: it needs a fifth of a second to wake.
class Reader {
public:
    Reader() {
        // The tools lie in a build folder of the project.
        const std::string packages =
            std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() /
            "content/node_modules";
        int ends[2];
        // One pair of sockets serves both directions. Close-on-exec keeps the original ends out of
        // the child; the copies made by dup2 below do not have that flag and become its standard
        // input and output.
        if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends)) throw std::runtime_error("no socket");
        posix_spawn_file_actions_t actions;
        posix_spawn_file_actions_init(&actions);
        for (const int stream : {STDIN_FILENO, STDOUT_FILENO})
            posix_spawn_file_actions_adddup2(&actions, ends[1], stream);
        // After "-e" and the script, the next word is process.argv[1], where the script looks for
        // its packages.
        const char* words[] = {"node", "-e", readerScript, packages.c_str(), nullptr};
        const int failed =
            posix_spawnp(&process, "node", &actions, nullptr, const_cast<char**>(words), environ);
        posix_spawn_file_actions_destroy(&actions);
        // If our copy of the child's end stayed open, ask() would wait forever for a Node that has
        // died, instead of reading the end of the stream.
        close(ends[1]);
        socket = ends[0];
        if (failed) throw std::runtime_error("node does not start: run tools/setup");
    }
    ~Reader() {
        // Closing comes first: it ends the script's input, upon which Node exits. Waiting before
        // that would never return.
        close(socket);
        waitpid(process, nullptr, 0);
    }

    std::string ask(std::string line) {
        // Question and answer belong together, so another thread has to wait until the whole
        // answer is read.
        const std::lock_guard one(busy);
        // A line break within the text would be answered as two lines, and the second would be
        // taken for the answer to the next question.
        std::ranges::replace(line, '\n', ' ');
        line += '\n';
        // Without MSG_NOSIGNAL a dead Node would end the whole program by SIGPIPE; so it shows as
        // an exception from the reading below.
        send(socket, line.data(), line.size(), MSG_NOSIGNAL);
        std::string answer;
        // A stream does not keep lines together, so pieces are gathered until the line break
        // arrives.
        for (char piece[4096]; !answer.ends_with('\n');) {
            const ssize_t count = read(socket, piece, sizeof piece);
            if (count <= 0) throw std::runtime_error("pinyin-pro does not answer: run tools/setup");
            answer.append(piece, size_t(count));
        }
        return answer;
    }

private:
    pid_t process = 0;
    int socket = -1;
    std::mutex busy;
};

bool isOneOf(const std::string& word, std::u32string_view marks) {
    const std::u32string signs = signsOf(word);
    return signs.size() == 1 && marks.find(signs[0]) != marks.npos;
}

}  // namespace

Line readLine(const std::string& text) {
    // Started by the first call and shared by all later ones until the program ends.
    static Reader reader;
    Line line;
    std::istringstream words(reader.ask(text));
    for (std::string word; words >> word;) {
        // A pause of 0 also means that the word is no mark that makes one, which the last branch
        // below relies on.
        const float pause = isOneOf(word, U"。！？；….!?;")  ? stopPause
                            : isOneOf(word, U"，、：—·～,:") ? commaPause
                                                             : 0;
        // "+xi^" is joined and raises, and the cut below leaves "xi". A "+" that stands alone is a
        // sign from the text and stays whole.
        const bool joined = word.size() > 1 && word.starts_with('+'), raises = word.ends_with('^');
        word = word.substr(joined, word.size() - joined - raises);
        // A mark gives its pause to the syllable before it, and of several marks the longest
        // counts. One at the very beginning has no syllable to follow and is dropped, as quotes
        // and brackets are anywhere; whatever else is left over throws.
        if (const auto syllable = parseSyllable(word)) line.push_back({*syllable, 0, joined, raises});
        else if (pause > 0 && !line.empty()) line.back().pause = std::max(line.back().pause, pause);
        else if (pause == 0 && !isOneOf(word, U"“”‘’《》「」（）\"'-"))
            throw std::runtime_error("\"" + word + "\" is no pinyin (English needs \"language: en\")");
    }
    if (line.empty()) throw std::runtime_error("there is nothing to say");
    return line;
}

// The first pass makes lǎo shǔ into láo shǔ; in the second, xiǎo no longer stands before a third
// tone and keeps its own, while shǔ rises before pǎo. A single pass from left to right would have
// raised xiǎo too. A pause stops the change.
Line withToneChanges(Line line) {
    // 小老鼠跑 is xiǎo láo shú pǎo: first within each word, then between them.
    for (const bool inWords : {true, false})
        for (size_t i = 1; i < line.size(); ++i)
            if (line[i].joined == inWords && line[i - 1].pause == 0 && line[i - 1].syllable.tone == 3 &&
                (line[i].syllable.tone == 3 || line[i].raises))
                line[i - 1].syllable.tone = 2;
    return line;
}

std::string withoutReadings(const std::string& text) {
    std::string shown = text;
    for (size_t open = 0; (open = shown.find('(', open)) != shown.npos;) {
        // Only brackets that hold a syllable are erased, so a remark in brackets stays in the
        // text. After erasing, `open` already points at what followed; otherwise it has to step
        // on, or the same bracket would be found again.
        const size_t close = shown.find(')', open);
        if (close != shown.npos && parseSyllable(shown.substr(open + 1, close - open - 1)))
            shown.erase(open, close - open + 1);
        else ++open;
    }
    return shown;
}

std::u32string signsOf(const std::string& text) {
    std::u32string signs;
    for (const unsigned char byte : text) {
        // A continuation byte adds six bits to the sign begun before it: 好, E5 A5 BD, grows from 5
        // to 165 to 597D. One at the very start has no sign to add to and begins its own.
        if ((byte & 0xC0) == 0x80 && !signs.empty()) signs.back() = signs.back() << 6 | (byte & 0x3F);
        else signs += char32_t(byte < 0x80 ? byte : byte & (byte < 0xE0 ? 0x1F : byte < 0xF0 ? 0x0F : 0x07));
    }
    return signs;
}
