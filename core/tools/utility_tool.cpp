/*
 * Adds small rules and formats on top of engine calls for scenes, versions, texts, files, times,
 * controls and digests. The code here keeps no state of its own; it reads or changes that of the
 * engine, GameStatic and NativeSceneManager. Variants build on each other: those for the open
 * scene pass on sceneName(), and stream digests go through the text digests.
 */
#include "core/tools/utility_tool.h"

#include <iterator>

#include "core/packages/native_scene_config.h"
#include "core/state/game_static.h"
#include "engine/base/log.h"
#include "engine/device/app.h"
#include "engine/device/window.h"
#include "engine/ui/button.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/text.h"
#include "engine/world/world.h"

namespace UtilityTool {

const std::string& ScenesUtility::GetActiveScene() { return sceneName(); }
// Goes by the name alone; the two capitals may stand anywhere in it.
bool ScenesUtility::IsVR() { return sceneName().find("VR") != std::string::npos; }

void ScenesUtility::LoadScene(const std::string& name, bool isAdditive) {
    if (isAdditive) addScene(name);
    else loadScene(name);
}

std::shared_ptr<SceneLoad> ScenesUtility::LoadSceneAsync(const std::string& name, bool isAdditive) {
    return loadSceneGently(name, isAdditive);
}
std::shared_ptr<SceneLoad> ScenesUtility::LoadLocalSceneAsync(bool isAdditive) {
    return LoadSceneAsync(sceneName(), isAdditive);
}

bool ScenesUtility::IsGetFileNameWithoutExtension(const std::string& scene) {
    const auto& all = NativeSceneManager::GetInstance().Configs;
    // The first entry that fits wins; the number in the log counts from 0.
    auto found = std::ranges::find_if(
        all, [&](const auto& one) { return PathUtility::RemoveExtension(one.SceneFilePath) == scene; });
    if (found == all.end()) return false;
    logInfo("场景名字：{0}\n第{1}个\n路径位置：{2}", scene, int(found - all.begin()), found->SceneFilePath);
    return true;
}

bool ScenesUtility::LoadLocalScene(bool isAdditive) {
    // During the rest break nothing is loaded, and false tells the caller so.
    if (GameStatic::IsGameVRPause) return false;
    LoadScene(sceneName(), isAdditive);
    return true;
}

std::string PlatformUtility::GetFullVersion() { return APP_VERSION; }
// "1.2.3" becomes "123".
std::string PlatformUtility::GetVersion() { return replaced(GetFullVersion(), ".", ""); }

std::string StringUtility::Format(std::string_view format, std::initializer_list<TextValue> values) {
    if (format.empty()) throw std::invalid_argument("a text without a format");
    return formatText(format, values);
}

bool StringUtility::ContainsChinese(std::string_view text) {
    // Decoded first, because the range is one of code points, while a Chinese character takes
    // three bytes in UTF-8. Chinese punctuation lies outside it.
    for (char32_t code : toCodes(text))
        if (code >= 0x4E00 && code <= 0x9FA5) return true;
    return false;
}

std::string StringUtility::GetDisplaySize(float size) {
    // Units are steps of 1024, so 1536 gives "1.50KB". Plain bytes get two decimals as well: 12
    // gives "12.00B".
    if (size >= 1 << 20) return formatText("{0:F2}MB", size / (1 << 20));
    if (size >= 1 << 10) return formatText("{0:F2}KB", size / (1 << 10));
    return formatText("{0:F2}B", size);
}

std::string StringUtility::ToKMB(int number) {
    // Widened before abs(), since the positive value of the smallest int doesn't fit an int. Only
    // the choice of the unit uses it; the number is written with its sign.
    int64_t size = std::abs(int64_t(number));
    // Each comma before the point divides by 1000, and # leaves out a zero at the end: 1234567
    // gives "1.23M", 1000 gives "1K".
    const char* pattern = size < 1'000           ? "{0}"
                          : size < 1'000'000     ? "{0:0,.#K}"
                          : size < 1'000'000'000 ? "{0:0,,.##M}"
                                                 : "{0:0,,,.###B}";
    return formatText(pattern, number);
}

void FileUtility::CreateFileDirectory(const std::string& path) {
    // A bare name, or a file right below "/", has no folder to create.
    if (size_t end = path.rfind('/'); end != path.npos && end > 0) createFolder(path.substr(0, end));
}

void FileUtility::DeleteAllFilesInFolder(const std::string& path) {
    if (!fileExists(path)) return logError("文件夹不存在: {}", path);
    // The first failure ends the loop: files before it are gone, the others stay. It is logged and
    // not passed on.
    try {
        for (const std::string& name : listFiles(path)) {
            deleteFile(path + "/" + name);
            logInfo("已删除文件: {}", path + "/" + name);
        }
        logInfo("文件夹 {} 下的所有文件已删除完毕", path);
    } catch (const std::exception& error) {
        logError("删除文件时出错: {}", error.what());
    }
}

std::string FileUtility::FormatFileSize(int64_t bytes) {
    // Below 1024 the count is exact and has no decimals; above, 1536 gives "1.50 KB".
    if (bytes < 1 << 10) return formatText("{0} B", bytes);
    if (bytes < 1 << 20) return formatText("{0:F2} KB", float(bytes) / (1 << 10));
    if (bytes < 1 << 30) return formatText("{0:F2} MB", float(bytes) / (1 << 20));
    return formatText("{0:F2} GB", float(bytes) / (1 << 30));
}

std::string TimeUtility::TimeOfMs2(float seconds) { return replaced(minutesText(seconds), ":", "分") + "秒"; }

std::string TimeUtility::TimeOfHms2(float seconds) {
    // Needs three parts between colons, such as "01:02:05" for 3725 seconds.
    std::vector<std::string> parts = split(hoursText(seconds), ":");
    return parts[0] + "时:" + parts[1] + "分:" + parts[2] + "秒";
}

void TimeUtility::TimeScale(bool hold) { setTimeScale(hold ? 0 : 1); }

void UIUtility::SetDropdown(const Ref<Dropdown>& dropdown, std::vector<std::string> options) {
    dropdown->setOptions(std::move(options));
}

// Counts from 60 down to 1, a second each, with the button unusable meanwhile. The references are
// taken by value because the task lives on after the call. The button has to exist at the start;
// later both are tested before use, as the screen may close during the wait.
Task<> UIUtility::CodeCountdown(Ref<Button> button, Ref<Text> text) {
    button->usable = false;
    for (int left = 60; left > 0; left--) {
        if (text) text->text = std::to_string(left);
        co_await seconds(1);
    }
    if (text) text->text = "获取验证码";
    if (button) button->usable = true;
}

namespace {
// Reads from the current position to the end, so the stream is used up and its rest is held in
// memory at once.
std::string restOf(std::istream& stream) { return {std::istreambuf_iterator<char>(stream), {}}; }
}  // namespace
std::string HashUtility::StreamSHA1(std::istream& stream) { return StringSHA1(restOf(stream)); }
std::string HashUtility::StreamMD5(std::istream& stream) { return StringMD5(restOf(stream)); }

void SystemUtility::Window() { setFullScreen(false); }
void SystemUtility::FullScreen() { setFullScreen(true); }
void SystemUtility::QuitSoftware() { quitApp(); }

}  // namespace UtilityTool
