#include "games/tile_templates/tile_kit/field_dump.h"

namespace tile_templates {
namespace {
template <class T>
const T* as(const Field& field, const Component& component) {
    return field.kind == &fields::kindOf<T> ? static_cast<const T*>(field.in(component)) : nullptr;
}
}  // namespace

std::string GetFields(const Component& component, int maxDepth, const std::string& space) {
    std::string dump;
    for (const Field& field : component.classInfo().fields) {
        std::string value, below;
        for (int i = 0; i < field.kind->channels; i++)
            value += (i ? ", " : "") + toText(field.kind->get(field.in(component), i));
        if (auto* text = as<std::string>(field, component)) value = *text;
        if (auto* object = as<Ref<Object>>(field, component)) {
            value = *object ? (*object)->name : "NULL";
            if (*object && maxDepth > 1)
                for (const Component* part : (*object)->components())
                    below += GetFields(*part, maxDepth - 1, space + "    ");
        }
        dump += formatText("{0}{1} - {2}\n{3}", space, field.name, value, below);
    }
    return dump;
}

}  // namespace tile_templates
