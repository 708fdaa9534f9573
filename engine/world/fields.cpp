#include "engine/world/fields.h"

#include <algorithm>
#include <charconv>
#include <map>

#include "engine/base/format.h"
#include "engine/base/text.h"
#include "engine/world/component.h"

namespace {
std::vector<const ClassInfo*>& classes() {
    static std::vector<const ClassInfo*> all;
    return all;
}

template <class Item>
const Item* named(const std::vector<Item>& items, std::string_view name) {
    // From the back: a class that lists a name of its base again means its own.
    for (size_t i = items.size(); i-- > 0;)
        if (items[i].name == name) return &items[i];
    return nullptr;
}
}  // namespace

void fields::AnyList::addBase(std::string_view name) { info.bases.push_back(name); }
void fields::AnyList::addField(const Field& field) { info.fields.push_back(field); }
void fields::AnyList::addOperation(const Operation& operation) { info.operations.push_back(operation); }

void fields::registerClass(const ClassInfo& info) { classes().push_back(&info); }

std::vector<const ClassInfo*> classesNamed(std::string_view name, std::string_view folder) {
    // Filled at the first question, when every class has its name.
    static const auto byName = [] {
        std::map<std::string_view, std::vector<const ClassInfo*>> all;
        for (const ClassInfo* info : classes()) all[info->name].push_back(info);
        return all;
    }();
    auto found = byName.find(name);
    if (found == byName.end()) return {};
    if (found->second.size() == 1) return found->second;

    // The folder games/board/chess is the namespace board::chess.
    std::vector<std::string> spaces = split(folder, "/");
    for (size_t depth = std::max<size_t>(spaces.size(), 1); depth > 0; depth--) {
        std::string wanted;
        for (size_t i = 1; i < depth; i++) wanted += spaces[i] + "::";
        wanted += name;
        for (const ClassInfo* info : found->second)
            if (replaced(info->fullName, "(anonymous namespace)::", "") == wanted) return {info};
    }
    return found->second;
}

const ClassInfo& ContentReader::classNamed(std::string_view name, const Node& at) const {
    auto found = classesNamed(name, folderOf(at));
    if (found.empty())
        fail(at, "unknown component " + std::string(name) +
                     "; is it misspelt, or does its class lack FIELDS(...)?");
    if (found.size() > 1)
        fail(at, std::string(name) + " could be " + std::string(found[0]->fullName) + " or " +
                     std::string(found[1]->fullName));
    return *found[0];
}

const Field* ClassInfo::field(std::string_view name) const { return named(fields, name); }
const Operation* ClassInfo::operation(std::string_view name) const { return named(operations, name); }

bool ClassInfo::isA(std::string_view className) const {
    return className == fullName || className == "Component" ||
           std::find(bases.begin(), bases.end(), className) != bases.end();
}

void CopyMap::close() { std::sort(pairs.begin(), pairs.end()); }

Target* CopyMap::find(Target* from) const {
    auto found = std::lower_bound(pairs.begin(), pairs.end(), from,
                                  [](const auto& pair, const Target* target) { return pair.first < target; });
    return found != pairs.end() && found->first == from ? found->second : from;
}

double fields::numberIn(const Value& value) {
    return std::visit(
        [](const auto& held) -> double {
            using Held = std::decay_t<decltype(held)>;
            if constexpr (std::is_arithmetic_v<Held>) return held;
            if constexpr (std::is_same_v<Held, std::string>) {
                double number = 0;
                std::from_chars(held.data(), held.data() + held.size(), number);
                return number;
            }
            return 0;
        },
        value);
}

std::string fields::textIn(const Value& value) {
    if (auto* text = std::get_if<std::string>(&value)) return *text;
    if (auto* flag = std::get_if<bool>(&value)) return *flag ? "true" : "false";
    if (value.index() == 0 || std::holds_alternative<Ref<Target>>(value)) return {};
    return toText(float(numberIn(value)));
}

Target* fields::targetIn(const Value& value) {
    auto* target = std::get_if<Ref<Target>>(&value);
    return target ? target->get() : nullptr;
}
