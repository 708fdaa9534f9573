#pragma once
// Small helpers by family. Most only give the engine's own a name of the app.
#include <istream>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/format.h"
#include "engine/base/hash.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "engine/world/ref.h"
#include "engine/world/routine.h"
#include "engine/world/scene_load.h"

class Button;
class Dropdown;
class Text;

namespace UtilityTool {

namespace ScenesUtility {
const std::string& GetActiveScene();
bool IsVR();  // the scene is played in a headset: its name says so

// Restarts a game. Whether it goes ahead: during the rest break and the headset's pause nothing happens.
bool LoadLocalScene(bool isAdditive = false);
std::shared_ptr<SceneLoad> LoadLocalSceneAsync(bool isAdditive = false);  // whatever the break
void LoadScene(const std::string& sceneName, bool isAdditive = false);
std::shared_ptr<SceneLoad> LoadSceneAsync(const std::string& sceneName, bool isAdditive = false);
bool IsGetFileNameWithoutExtension(const std::string& scene);  // whether the app has such a scene
}  // namespace ScenesUtility

namespace PlatformUtility {
inline std::string GetPlatform() { return "Android"; }  // folder name on the content server
std::string GetFullVersion();                           // the app's, "1.0.0"
std::string GetVersion();                               // without its dots
inline std::string CreateSandboxRoot(std::string_view folder) {
    return dataFolder() + "/" + std::string(folder);
}
}  // namespace PlatformUtility

namespace StringUtility {
std::string Format(std::string_view format,
                   std::initializer_list<TextValue> values);  // throws without a format
template <class... Values>
std::string Format(std::string_view format, const Values&... values) {
    return Format(format, {TextValue(values)...});
}
inline std::string SplitSplice(std::string_view text, char separator) {
    return replaced(text, std::string_view(&separator, 1), "");
}
inline std::string GetLastSubstring(std::string_view text, int count) {
    return subText(text, textLength(text) - count);
}
bool ContainsChinese(std::string_view text);
std::string GetDisplaySize(float downloadSpeed);  // "1.50MB"
std::string ToKMB(int number);                    // 1500 as "1.5K", 1234567 as "1.23M"
}  // namespace StringUtility

namespace FileUtility {
inline std::string ReadAllText(const std::string& path) { return readText(path); }
inline Bytes ReadAllBytes(const std::string& path) { return readBytes(path); }
inline void WriteAllText(const std::string& path, std::string_view content) { writeFile(path, content); }
inline void WriteAllBytes(const std::string& path, const Bytes& data) { writeFile(path, data); }
inline void SaveFileStream(const std::string& folder, const std::string& name, const Bytes& data) {
    writeFile(folder + "/" + name, data);
}
void CreateFileDirectory(const std::string& path);  // the folder that the file lies in
inline void CreateDirectory(const std::string& path) { createFolder(path); }
inline void DeleteDirectory(const std::string& path) { deleteFile(path); }
void DeleteAllFilesInFolder(const std::string& path);  // folders in it stay; failures are only logged
inline uint64_t GetFileSize(const std::string& path) { return fileSize(path); }
inline uint64_t GetFolderSize(const std::string& path) { return folderSize(path); }
std::string FormatFileSize(int64_t bytes);  // "1.50 KB"
}  // namespace FileUtility

namespace PathUtility {
template <class... More>
std::string Combine(std::string_view first, const More&... more) {
    std::string path(first);
    ((path += '/', path += more), ...);
    return path;
}
inline std::string RegularPath(std::string_view path) { return replaced(path, "\\", "/"); }
inline std::string RemoveExtension(std::string_view path) {
    return std::string(path.substr(0, path.rfind('.')));
}
}  // namespace PathUtility

namespace HashUtility {
inline std::string_view textOf(const Bytes& bytes) {
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}
inline std::string StringSHA1(std::string_view text) { return digestText(Digest::sha1, text); }
inline std::string BytesSHA1(const Bytes& buffer) { return StringSHA1(textOf(buffer)); }
std::string StreamSHA1(std::istream& stream);  // of what is left in it
inline std::string FileSHA1(const std::string& path) { return fileDigest(Digest::sha1, path); }
inline std::string StringMD5(std::string_view text) { return digestText(Digest::md5, text); }
inline std::string BytesMD5(const Bytes& buffer) { return StringMD5(textOf(buffer)); }
std::string StreamMD5(std::istream& stream);
inline std::string FileMD5(const std::string& path) { return fileDigest(Digest::md5, path); }
}  // namespace HashUtility

namespace TimeUtility {
inline std::string TimeOfMs1(float seconds) { return minutesText(seconds); }  // "62:05"
std::string TimeOfMs2(float seconds);                                         // "62分05秒"
inline std::string TimeOfHms1(float seconds) { return hoursText(seconds); }   // "01:02:05"
std::string TimeOfHms2(float seconds);                                        // "01时:02分:05秒"
inline std::string TotalMilliseconds() { return std::to_string(utcNow()); }
inline std::string FromUnixTimeMilliseconds(int64_t moment) {
    return dateText("yyyy年M月d日", utcCalendar(moment));
}
void TimeScale(bool hold);  // true: the game stands still
}  // namespace TimeUtility

namespace UIUtility {
void SetDropdown(const Ref<Dropdown>& dropdown, std::vector<std::string> options);  // keeps the chosen number
// The button that asks for an SMS code rests for a minute, and its text counts the seconds.
Task<> CodeCountdown(Ref<Button> button, Ref<Text> text);
}  // namespace UIUtility

namespace StashUtility {
// A new list in random order.
template <class Item>
std::vector<Item> RandomSortA(const std::vector<Item>& list) {
    return shuffled(list);
}
template <class Item>
std::vector<Item> RandomSortB(const std::vector<Item>& list) {
    Random own;
    return shuffled(list, own);
}
}  // namespace StashUtility

namespace SystemUtility {
void Window();
void FullScreen();
void QuitSoftware();
}  // namespace SystemUtility

}  // namespace UtilityTool
