#pragma once
// The few helpers of these puzzles that the engine lacks.
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/draw/picture.h"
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

struct LinePuzzleGame_Utilities {
    static float WorldWidth();  // that the main camera shows
    static float WorldHeight();
    static float XScale();  // of the screen, against an upright one of 1080 by 1920
    static float YScale();
    static int GCD(int a, int b);  // 1 unless both are positive
    static std::vector<std::vector<std::string>> ParseCSVFile(std::string_view text,
                                                              char delimiter);  // no quoting
    static void DestroyAllChildren(Object& parent);
    // By a pattern with * and ?; the nearer folders first.
    static std::vector<std::string> GetFilesRecursively(const std::string& path, const std::string& pattern);
    static Picture CreateTexture(int width, int height, Color color);

    // Whether both hold the same items in any order. What they have in common is taken out of both.
    template <class Item>
    static bool CompareLists(std::vector<Item>& list1, std::vector<Item>& list2) {
        std::erase_if(list1, [&](const Item& item) {
            const auto match = std::ranges::find(list2, item);
            if (match == list2.end()) return false;
            list2.erase(match);
            return true;
        });
        return list1.empty() && list2.empty();
    }
    template <class Item>
    static void PrintList(const std::vector<Item>& list) {
        std::string line;
        for (const Item& item : list) line += formatText(line.empty() ? "{0}" : ", {0}", item);
        logInfo("{0}", line);
    }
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
