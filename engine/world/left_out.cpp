#include "engine/world/left_out.h"

#include <cstring>
#include <map>

#include "engine/base/function_at.h"
#include "engine/world/world.h"

namespace {
// Reading a Ref asks for its target, whatever was written; an empty list of them asks for none.
struct Asked {};
struct Asking : ContentReader {
    std::string fileOf(const Node&) const override { return {}; }
    Target* findTarget(const Node&, std::string_view) override { throw Asked(); }
    Target* findBearer(const Node&, std::string_view) override { return nullptr; }
};

std::vector<const Field*> findRefs(const ClassInfo& info) {
    Asking reader;
    Node nothing;
    nothing.kind = Node::Kind::list;
    std::vector<const Field*> refs;
    const std::unique_ptr<Component> trial(info.make());
    for (const Field& field : info.fields) try {
            field.kind->read(field.in(*trial), nothing, reader);
        } catch (Asked) {
            refs.push_back(&field);
        } catch (const std::exception&) {
        }
    return refs;
}
}  // namespace

std::vector<RefField> refsOf(const Component& component) {
    static std::map<const ClassInfo*, std::vector<const Field*>> known;
    const ClassInfo& info = component.classInfo();
    auto [refs, isNew] = known.try_emplace(&info);
    if (isNew) refs->second = findRefs(info);
    std::vector<RefField> all;
    for (const Field* field : refs->second) {
        Ref<Target> held;  // all Refs are alike inside
        static_assert(std::is_trivially_copyable_v<Ref<Target>>);
        std::memcpy(static_cast<void*>(&held), field->in(component), sizeof held);
        all.push_back({field->name, !held});
    }
    return all;
}

// The one whose hook or handler ended may only have called the one that lacks something. So all are asked
// whose class that code belongs to.
std::string emptyRefStory() {
    static std::map<std::array<void*, 6>, std::string> known;  // a fault may come back in every frame
    auto [found, isNew] = known.try_emplace(refs::emptyUse);
    std::string& function = found->second;
    for (size_t i = 0; isNew && i < refs::emptyUse.size(); i++) {
        function = functionAt(static_cast<char*>(refs::emptyUse[i]) - 1);  // it returns behind the call
        const bool asks = function.ends_with("backtrace");  // the sanitizers have one of their own
        if (!asks && !function.starts_with("refs::") && !function.starts_with("Ref<")) break;
    }
    if (function.empty()) return {};
    std::string story = ", in " + function;
    for (auto& component : findAll<Component>(true)) {
        const ClassInfo& info = component->classInfo();
        const auto holds = [&](std::string_view name) {
            return function.starts_with(std::string(name) + "::");
        };
        if (!holds(info.fullName) && !std::ranges::any_of(info.bases, holds)) continue;
        std::string fields;
        for (const RefField& field : refsOf(*component))
            if (field.empty) fields += (fields.empty() ? "" : ", ") + std::string(field.name);
        if (!fields.empty()) return story + "; " + component->object().path() + " lacks " + fields;
    }
    return story;
}
