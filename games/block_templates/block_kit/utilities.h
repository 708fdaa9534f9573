#pragma once
// The few helpers of these puzzles that the engine lacks.
#include "engine/base/json.h"
#include "engine/world/object.h"

namespace block_templates {

struct BlockPuzzleUtilities {
    static std::string ConvertToJsonString(const Json& data, bool addQuoteEscapes);
    static std::string EncryptDecrypt(std::string_view text, int key);  // a second call undoes the first
    static void SetLayer(Object& object, int layer, bool applyToChildren);
    // By its name without the ending; a folder's own files come before those below it.
    static std::optional<std::string> FindFile(const std::string& fileName, const std::string& directory);
    static Vec2 SwitchToRect(const Object& from,
                             const Object& to);  // where the one lies as the other sees it
};

struct BlockPuzzleColorUtils {
    static float GetColorDiff(Color color1, Color color2);  // as the eye judges it: black to white is 100
    static Vec3 RGBToXYZ(Color color);
    static Vec3 XYZToLAB(Vec3 xyz);
    static Vec3 RGBToLAB(Color color);
};

// Switches the object of a part that a screen may do without.
void showPart(const Ref<Object>& part, bool shown);

}  // namespace block_templates
