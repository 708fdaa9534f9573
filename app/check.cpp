#include "app/check.h"

#include <filesystem>
#include <set>

#include "engine/base/files.h"
#include "engine/base/json.h"
#include "engine/base/text.h"
#include "engine/draw/animator.h"
#include "engine/draw/material.h"
#include "engine/world/left_out.h"
#include "engine/world/world.h"
#include "tools/covers/sitting.h"

namespace fs = std::filesystem;

namespace {
using Problems = std::vector<std::string>;

// A scene checks the clips that it names, but some are named by code alone.
void checkByKind(const std::string& file, Problems& problems) {
    ContentReader::checking = true;
    try {
        if (file.ends_with(".material")) loadData<Surface>(file);
        else if (file.ends_with(".states")) loadData<StateMachine>(file);
        else if (file.ends_with(".clip")) loadData<AnimationClip>(file);
    } catch (const std::exception& error) {
        problems.push_back(error.what());
    }
    ContentReader::checking = false;
}

// All that code can ask for by name.
class Names {
public:
    explicit Names(const ProjectFiles& files) {
        for (const std::string& file : files.files()) {
            // A file is found by any end of its path, and templates and clips without their ending.
            for (size_t from = 0;;) {
                const std::string tail = file.substr(from);
                known.insert(tail);
                known.insert(tail.substr(0, tail.rfind('.')));
                if ((from = file.find('/', from) + 1) == 0) break;
            }
            groups.insert(fs::path(file).parent_path().filename());
            if (file.ends_with(".states"))
                for (const State& state : statesIn(file)) known.insert(state.name);
        }
        for (const auto& group : fs::directory_iterator(contentFolder() + "/pictures"))
            groups.insert(group.path().filename());
        const Json sounds = Json::parse(readText(contentFolder() + "/sounds.json"));
        for (const std::string& name : sounds.keys()) {
            known.insert(name);
            groups.insert(name.substr(0, name.find('/')));
            // A word list is known by its voices: "word/GAME/LIST/苹果".
            if (name.starts_with("word/")) known.insert(fs::path(name.substr(5)).parent_path());
        }
    }

    // `before` is the line up to the text.
    bool leadsNowhere(const std::string& text, std::string_view before) const {
        if (text.empty() || known.contains(text) || !std::all_of(text.begin(), text.end(), inName))
            return false;
        for (std::string_view ending : {".clip", ".states", ".template", ".material", ".data"})
            if (text.ends_with(ending)) return text != ending;
        for (std::string_view call :
             {"play(", "fadeTo(", "queue(", "isPlaying(", "NamedClip(", "loadTemplate("})
            if (before.ends_with(call) && playsClips) return true;
        size_t slash = text.find('/');
        return slash != text.npos && groups.contains(text.substr(0, slash)) && text.find('.') == text.npos &&
               !text.ends_with('/') && !text.ends_with('-') && !pictureExists(text);
    }

    bool playsClips = false;  // the file at hand does; in others play() means something else

private:
    static bool inName(unsigned char c) {
        return std::isalnum(c) || c == '_' || c == '-' || c == '/' || c == '.';
    }
    static std::vector<State> statesIn(const std::string& file) try {
        return loadData<StateMachine>(file)->states.all;
    } catch (const std::exception&) {
        return {};  // told already
    }

    std::set<std::string> known, groups;
};

void checkCode(const std::string& file, const std::string& code, const Names& names, Problems& problems) {
    int number = 0;
    for (const std::string& line : split(code, "\n")) {
        number++;
        if (line.starts_with("#include")) continue;
        for (size_t open = line.find('"'); open != line.npos && open < line.find("// ");) {
            size_t close = line.find('"', open + 1);
            if (close == line.npos) break;
            const std::string text = line.substr(open + 1, close - open - 1);
            const std::string_view before = std::string_view(line).substr(0, open);
            bool piece = before.ends_with("+ ") || line.compare(close + 1, 2, " +") == 0;
            if (!piece && names.leadsNowhere(text, before))
                problems.push_back(formatText("{}:{}: nothing is called \"{}\"", file, number, text));
            open = line.find('"', close + 1);
        }
    }
}

// Finds Refs that a game's code uses without a look whether they are set, and that none of its scenes sets.
class ForgottenRefs {
public:
    explicit ForgottenRefs(std::string root) : root(std::move(root)) {}

    void lookAt(const std::string& scene, const Component& component) {
        const ClassInfo& info = component.classInfo();
        const std::string folder = folderOf(info);
        if (folder.empty()) return;
        for (const RefField& field : refsOf(component)) {
            auto [found, isNew] = all.try_emplace({&info, field.name});
            if (isNew && field.empty && !isInherited(info, field.name) &&
                isNeeded(codeIn(folder), field.name))
                found->second = formatText("{}: {} needs its field {}, which no scene gives it", scene,
                                           component.object().path(), field.name);
            if (!field.empty) found->second.clear();
        }
    }
    void tell(Problems& problems) const {
        for (const auto& [field, problem] : all)
            if (!problem.empty()) problems.push_back(problem);
    }

private:
    // The namespace jump::frog is games/jump/frog; what several games share may be filled by any of them.
    std::string folderOf(const ClassInfo& info) const {
        const std::vector<std::string> spaces = split(info.fullName, "::");
        if (spaces.size() < 3) return {};
        for (const char* part : {"games/", "shell/"})
            if (std::string folder = part + spaces[0] + "/" + spaces[1];
                fs::is_directory(root + "/" + folder))
                return folder;
        return {};
    }
    static bool isInherited(const ClassInfo& info, std::string_view field) {
        return std::ranges::any_of(info.bases, [&](std::string_view base) {
            const auto found = classesNamed(bareName(base));
            return std::ranges::any_of(found, [&](const ClassInfo* one) { return one->field(field); });
        });
    }
    const std::string& codeIn(const std::string& folder) {
        auto [known, isNew] = code.try_emplace(folder);
        if (!isNew) return known->second;
        for (const auto& entry : fs::recursive_directory_iterator(root + "/" + folder)) {
            const fs::path& file = entry.path();
            if ((file.extension() != ".cpp" && file.extension() != ".h") ||
                std::string(file.stem()).ends_with("_test"))
                continue;
            for (const std::string& line : split(readText(file), "\n"))
                known->second += line.substr(0, line.find("//")) + "\n";
        }
        return known->second;
    }

    // Used as `field->…` or `*field`, and nowhere set, tested or handed on.
    static bool isNeeded(const std::string& code, std::string_view field) {
        const auto inName = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; };
        bool used = false;
        for (size_t at = code.find(field); at != code.npos; at = code.find(field, at + 1)) {
            const size_t end = at + field.size();
            if ((at && inName(code[at - 1])) || inName(code[end])) continue;
            const std::string_view before = std::string_view(code).substr(0, at),
                                   after = std::string_view(code).substr(end);
            const std::string_view statement = before.substr(before.find_last_of(";{}") + 1);
            if (statement.find("Ref<") != statement.npos && statement.find('(') == statement.npos) continue;
            if (statement.find("FIELDS") != statement.npos) continue;
            if (!after.starts_with("->") && !before.ends_with("*")) return false;
            used = true;
        }
        return used;
    }

    std::string root;
    std::map<std::string, std::string> code;
    std::map<std::pair<const ClassInfo*, std::string_view>, std::string>
        all;  // with what is wrong, if anything
};

std::set<std::string> usedTemplates(const ProjectFiles& files, const std::string& root) {
    constexpr std::string_view key = "use: ";
    std::set<std::string> names;
    for (const std::string& file : files.files()) {
        const std::string text = readText(root + "/" + file);
        for (size_t at = text.find(key); at != text.npos; at = text.find(key, at)) {
            at += key.size();
            names.insert(fs::path(text.substr(at, text.find_first_of(" ,}\n", at) - at)).filename());
        }
    }
    return names;
}

// Without its sentence nobody is told before play how a scene goes.
void checkCovers(const fs::path& folder, const std::string& game, Problems& problems) try {
    const std::string file = game + "/covers.data";
    std::vector<CoverWishes> entries;
    if (fs::exists(folder / "covers.data")) entries = *loadData<std::vector<CoverWishes>>(file);
    for (const CoverWishes& entry : entries)
        for (const std::string& scene : entry.scenes)
            if (!fs::exists(folder / (scene + ".scene")))
                problems.push_back(formatText("{}: the game has no scene \"{}\"", file, scene));
    for (const std::string& row : split(readText(folder / "scenes.tsv"), "\n")) {
        const std::string scene = row.substr(0, row.find('\t'));
        if (!fs::exists(folder / (scene + ".scene"))) continue;
        if (wishesFor(entries, scene).hint.empty())
            problems.push_back(formatText("{}: no hint tells how to play {}", file, scene));
    }
} catch (const std::exception& error) {
    problems.push_back(error.what());
}
}  // namespace

Problems checkProject(const ProjectFiles& files, const std::string& root) {
    Problems problems;
    const std::set<std::string> used = usedTemplates(files, root);
    ForgottenRefs forgotten(root);
    for (const std::string& file : files.files()) {
        Problems found = checkContent(file);
        // A template may name objects of the screen that uses it, and is then checked there.
        if (file.ends_with(".template") && used.contains(fs::path(file).stem()))
            std::erase_if(
                found, [](const std::string& problem) { return problem.find("no object ") != problem.npos; });
        if (found.empty()) checkByKind(file, found);
        if (found.empty() && file.ends_with(".scene"))
            inspectScene(file, [&](const Component& component) { forgotten.lookAt(file, component); });
        problems.insert(problems.end(), found.begin(), found.end());
    }
    forgotten.tell(problems);

    Names names(files);
    for (const char* part : {"host", "shell", "games"})
        for (const auto& entry : fs::recursive_directory_iterator(fs::path(root) / part)) {
            const fs::path& file = entry.path();
            const std::string stem = file.stem();
            if (file.filename() == "scenes.tsv" && part == std::string_view("games"))
                checkCovers(file.parent_path(), file.parent_path().lexically_relative(root + "/games"),
                            problems);
            if (file.extension() != ".cpp" && file.extension() != ".h") continue;
            if (stem.ends_with("_test") || stem.ends_with("_bench")) continue;
            const std::string code = readText(file);
            names.playsClips =
                (code + readText(fs::path(file).replace_extension(".h"))).find("animator.h") != code.npos;
            checkCode(file.lexically_relative(root), code, names, problems);
        }
    return problems;
}
