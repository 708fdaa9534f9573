/*
 * Chooses the catalogue in use and keeps the child's stars, locks and inks in LocalPrefs. Saving
 * and reading share the key builders, and each key begins with the catalogue's prefix, which keeps
 * catalogues with different prefixes apart. Changing the form of a key loses the progress stored
 * under the old one.
 */
#include "games/literacy/tracing_book/catalogue.h"

#include "core/state/local_prefs.h"
#include "engine/base/text.h"

namespace literacy::tracing_book {
namespace {

Color StringRGBAToColor(const std::string& text) {
    if (text.empty()) return Color::clear;
    std::vector<float> parts;
    for (const std::string& piece : split(text, ",")) {
        const std::optional<float> number = parseFloat(piece);
        // Stops at the first part that is no number, so "1,0,x,1" yields two parts and ends as
        // clear.
        if (!number) break;
        parts.push_back(*number);
    }
    if (parts.size() >= 4) return {parts[0], parts[1], parts[2], parts[3]};
    logInfo("The stored ink \"{}\" is no colour", text);
    return Color::clear;
}

}  // namespace

void ETB_SingletonManager::created() {
    for (auto& catalogue : ShapeCatalogues) {
        // Without a match ShapeReference stays as it was.
        if (catalogue->name != ETB_ShapesManager::shapesManagerReference) continue;
        ShapeReference = copy(catalogue)->get<ETB_ShapesManager>();
    }
}

std::string ETB_DataManager::GetStarsStrKey(int ID) const {
    return prefix + "-Shape-" + toText(ID) + "-Stars";
}

std::string ETB_DataManager::GetLockedStrKey(int ID) const {
    return prefix + "-Shape-" + toText(ID) + "-isLocked";
}

std::string ETB_DataManager::GetPathStrKey(PathID path) const {
    // With the prefix "Shape", the first piece of letter 0 in shape 3 has the key
    // "Shape-Shape-3-Compound-0-Path-1-2".
    return formatText("{}-Shape-{}-Compound-{}-Path-{}-{}", prefix, path.shapeID, path.compundID, path.from,
                      path.to);
}

void ETB_DataManager::SaveShapeStars(int ID, int stars) const {
    // A number outside 0 to 3 becomes -1, which reads back as 0 stars. The key exists all the
    // same, and isFrontier looks at that.
    LocalPrefs::SetInt(GetStarsStrKey(ID), stars >= 0 && stars <= 3 ? stars : -1);
}

int ETB_DataManager::GetShapeStars(int ID) const {
    const int stars = LocalPrefs::GetInt(GetStarsStrKey(ID));
    return stars >= 1 && stars <= 3 ? stars : 0;
}

void ETB_DataManager::SaveShapeLockedStatus(int ID, bool isLocked) const {
    LocalPrefs::SetInt(GetLockedStrKey(ID), isLocked);
}

bool ETB_DataManager::IsShapeLocked(int ID) const { return LocalPrefs::GetInt(GetLockedStrKey(ID), 1) == 1; }

void ETB_DataManager::SaveShapePathColor(PathID path, Color color) const {
    LocalPrefs::SetString(GetPathStrKey(path), formatText("{},{},{},{}", color.r, color.g, color.b, color.a));
}

std::optional<Color> ETB_DataManager::GetShapePathColor(PathID path) const {
    const std::string key = GetPathStrKey(path);
    if (!LocalPrefs::HasKey(key)) return {};
    return StringRGBAToColor(LocalPrefs::GetString(key));
}

bool ETB_DataManager::isFrontier(int ID) const {
    // If shape 6 has a stored lock, shape 5 is the frontier while 6 is locked. If it has none, as
    // after the last shape, 5 is the frontier until stars are stored for it.
    if (LocalPrefs::HasKey(GetLockedStrKey(ID + 1))) return IsShapeLocked(ID + 1);
    return !LocalPrefs::HasKey(GetStarsStrKey(ID));
}

}  // namespace literacy::tracing_book
