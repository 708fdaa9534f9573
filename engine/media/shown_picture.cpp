#include "engine/media/shown_picture.h"

void showOn(Object& object, const Picture& picture) {
    for (Component* part : object.components()) {
        const Field* field = part->classInfo().field("picture");
        if (field && field->kind == &fields::kindOf<Picture>)
            *static_cast<Picture*>(field->in(*part)) = picture;
    }
}
