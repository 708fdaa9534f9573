/*
 * Gathers helpers that keep no state between calls: text and JSON, file searches, object trees,
 * screen measures and colours. The colour functions form a chain, from RGB through XYZ to LAB,
 * where a distance comes closer to what the eye sees than one in RGB.
 */
#include "games/block_templates/block_kit/utilities.h"

#include <fnmatch.h>

#include <filesystem>
#include <numeric>

#include "engine/base/text.h"
#include "engine/device/window.h"
#include "engine/draw/camera.h"
#include "engine/world/world.h"

namespace block_templates {
namespace {
const Vec2 uprightScreen{1080, 1920};
// On the 0 to 100 scale of RGBToXYZ(), whose result for pure white is nearly this, so that white
// becomes about 100, 0, 0 in LAB.
const Vec3 referenceWhite{95.047f, 100, 108.883f};

// Undoes the sRGB curve, since the matrix needs linear light: 0.5 becomes about 0.214. Near black
// the curve is a straight line.
float RGBToXYZHelper(float value) {
    return value > 0.04045f ? std::pow((value + 0.055f) / 1.055f, 2.4f) : value / 12.92f;
}

float XYZToLABHelper(float value) {
    return value > 0.008856f ? std::cbrt(value) : 7.787f * value + 16.0f / 116;
}
}  // namespace

std::string BlockPuzzleUtilities::ConvertToJsonString(const Json& data, bool addQuoteEscapes) {
    // With escapes, {"a":1} becomes {\"a\":1}, to stand inside another quoted string.
    return addQuoteEscapes ? replaced(toJson(data), "\"", "\\\"") : toJson(data);
}

std::string BlockPuzzleUtilities::EncryptDecrypt(std::string_view text, int key) {
    std::u32string codes = toCodes(text);
    // The same key turns the codes back, as XOR undoes itself: 65 with key 3 gives 66, and 66
    // gives 65. Only the low 16 bits of the key count.
    for (char32_t& code : codes) code ^= char32_t(key & 0xFFFF);
    return fromCodes(codes);
}

void BlockPuzzleUtilities::SetLayer(Object& object, int layer, bool applyToChildren) {
    object.layer = layer;
    if (applyToChildren)
        for (Object* child : object.childList()) SetLayer(*child, layer, true);
}

std::optional<std::string> BlockPuzzleUtilities::FindFile(const std::string& fileName,
                                                          const std::string& directory) {
    std::error_code unreadable;
    std::vector<std::string> folders;
    for (const auto& entry : std::filesystem::directory_iterator(directory, unreadable)) {
        // Folders wait until the files here have been looked at, so a file nearer the top wins.
        if (entry.is_directory()) folders.push_back(entry.path());
        else if (entry.path().stem() == fileName) return entry.path();
    }
    // The name is compared without its extension, so "pack" finds pack.json. A folder that can't
    // be opened counts as empty.
    for (const std::string& folder : folders)
        if (auto found = FindFile(fileName, folder)) return found;
    return {};
}

Vec2 BlockPuzzleUtilities::SwitchToRect(const Object& from, const Object& to) {
    return flat(to.toLocal(from.position()));
}

float LinePuzzleGame_Utilities::WorldWidth() { return WorldHeight() * screenSize().x / screenSize().y; }
// The camera's size is half the height: size 5 gives 10, and on a 1080 by 1920 screen a width of
// 5.625.
float LinePuzzleGame_Utilities::WorldHeight() { return 2 * mainCamera()->size; }
float LinePuzzleGame_Utilities::XScale() { return screenSize().x / uprightScreen.x; }
float LinePuzzleGame_Utilities::YScale() { return screenSize().y / uprightScreen.y; }

// Gives 1 instead of 0 when a number isn't positive, so the result can be divided by; 12 and 18
// give 6.
int LinePuzzleGame_Utilities::GCD(int a, int b) { return a > 0 && b > 0 ? std::gcd(a, b) : 1; }

std::vector<std::vector<std::string>> LinePuzzleGame_Utilities::ParseCSVFile(std::string_view text,
                                                                             char delimiter) {
    std::vector<std::vector<std::string>> rows;
    // A plain split, in which quotes have no meaning: a delimiter between them still starts a new
    // cell.
    for (const std::string& line : split(text, "\n")) rows.push_back(split(line, {&delimiter, 1}));
    return rows;
}

void LinePuzzleGame_Utilities::DestroyAllChildren(Object& parent) {
    // Walks a list of its own, from last to first, so that changes to the parent's children can't
    // disturb the loop.
    const std::vector<Ref<Object>> children = parent.children();
    for (auto child = children.rbegin(); child != children.rend(); ++child) destroy(*child);
}

std::vector<std::string> LinePuzzleGame_Utilities::GetFilesRecursively(const std::string& path,
                                                                       const std::string& pattern) {
    std::error_code unreadable;
    std::vector<std::string> files, folders{path};
    // The list grows while it is walked, so it needs an index; growth would invalidate iterators.
    // Folders nearer the top come first.
    for (size_t next = 0; next < folders.size(); next++) {
        for (const auto& entry : std::filesystem::directory_iterator(folders[next], unreadable)) {
            if (entry.is_directory()) folders.push_back(entry.path());
            else if (fnmatch(pattern.c_str(), entry.path().filename().c_str(), 0) == 0)
                files.push_back(entry.path());
        }
    }
    return files;
}

Picture LinePuzzleGame_Utilities::CreateTexture(int width, int height, Color color) {
    const float parts[] = {color.r, color.g, color.b, color.a};
    Pixels pixels(width, height);
    // Bytes lie as r, g, b, a for each pixel: byte 6 has 6 % 4 = 2 and so takes blue, of the
    // second pixel.
    for (size_t at = 0; at < pixels.bytes.size(); at++)
        pixels.bytes[at] = uint8_t(rounded(mix(0.0f, 255.0f, parts[at % 4])));
    return Picture::fromPixels(std::move(pixels));
}

Vec3 BlockPuzzleColorUtils::RGBToXYZ(Color color) {
    const Vec3 light{RGBToXYZHelper(color.r), RGBToXYZHelper(color.g), RGBToXYZHelper(color.b)};
    return 100.0f * Vec3(glm::dot(light, Vec3(0.412453f, 0.35758f, 0.180423f)),
                         glm::dot(light, Vec3(0.212671f, 0.71516f, 0.072169f)),
                         glm::dot(light, Vec3(0.019334f, 0.119193f, 0.950227f)));
}

Vec3 BlockPuzzleColorUtils::XYZToLAB(Vec3 xyz) {
    const Vec3 part = xyz / referenceWhite;
    const float x = XYZToLABHelper(part.x), y = XYZToLABHelper(part.y), z = XYZToLABHelper(part.z);
    return {116 * y - 16, 500 * (x - y), 200 * (y - z)};
}

Vec3 BlockPuzzleColorUtils::RGBToLAB(Color color) { return XYZToLAB(RGBToXYZ(color)); }

float BlockPuzzleColorUtils::GetColorDiff(Color color1, Color color2) {
    // Equal colours give 0, black and white about 100. Alpha plays no part.
    return glm::distance(RGBToLAB(color1), RGBToLAB(color2));
}

void showPart(const Ref<Object>& part, bool shown) {
    // An empty Ref is passed over, so optional parts need no check by the caller.
    if (part) part->setOn(shown);
}

}  // namespace block_templates
