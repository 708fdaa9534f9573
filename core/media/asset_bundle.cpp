/*
 * Reads bundles of assets and hands out single pictures, sounds and texts by name. The manager
 * looks in memory first and then on the device, and fetchBundle asks the content server only when
 * both have nothing. Assets are made from their bytes when asked for: pictures are then kept in
 * the bundle, while sounds become files of their own. A bundle file that turns out damaged is
 * deleted, so that the next fetch gets it anew.
 */
#include "core/media/asset_bundle.h"

#include "core/media/file_on_trial.h"
#include "core/state/path_static.h"
#include "core/tools/other_tool.h"
#include "core/tools/utility_tool.h"
#include "core/web/https_config.h"
#include "core/web/web_task_client.h"
#include "engine/draw/picture_files.h"

namespace {
std::string ending(const std::string& name) {
    size_t dot = name.rfind('.');
    return dot == name.npos ? "" : name.substr(dot + 1);
}

template <class T>
bool isKind(const std::string& name) {
    constexpr std::string_view kinds = std::is_same_v<T, Picture> ? "png jpg webp svg gif"
                                       : std::is_same_v<T, Sound> ? "mp3 ogg opus wav flac"
                                                                  : "txt json data";
    std::string kind = ending(name);
    // An empty ending is refused first, because a search for an empty string succeeds everywhere.
    return !kind.empty() && kinds.find(kind) != kinds.npos;
}
}  // namespace

std::shared_ptr<AssetBundle> AssetBundle::read(const Bytes& file) {
    auto files = unpackBundle(file);
    if (!files) return {};
    auto bundle = std::make_shared<AssetBundle>();
    bundle->files = std::move(*files);
    return bundle;
}

std::vector<std::string> AssetBundle::names() const {
    std::vector<std::string> all;
    for (const BundleFile& file : files) all.push_back(file.name);
    return all;
}

template <class T>
T AssetBundle::load(const BundleFile& file) {
    if constexpr (std::is_same_v<T, std::string>) {
        return std::string(file.bytes.begin(), file.bytes.end());
    } else if constexpr (std::is_same_v<T, Sound>) {
        // Sounds are played from files of their own.
        std::string_view bytes(reinterpret_cast<const char*>(file.bytes.data()), file.bytes.size());
        // Named by its content, so equal sounds share one file and different sounds of the same
        // name don't overwrite each other.
        std::string path = PathStatic::PersistentDataPath::OTHERFILE() + "/" +
                           digestText(Digest::sha1, bytes) + "." + ending(file.name);
        try {
            if (!fileExists(path)) writeFile(path, bytes);
        } catch (const std::exception& error) {  // a full disk: the game goes on without this sound
            logError("{}", error.what());
            return {};
        }
        return readSound(path);
    } else {
        // A reference into the map, so the assignment below also stores the picture. One that
        // failed stays empty and is tried again at the next call.
        Picture& picture = pictures[file.name];
        if (picture) return picture;
        // Has to exist before the decoding starts, so that its mark is there if the app ends in
        // the middle. For a bundle with an empty `keptAs` it does nothing.
        FileOnTrial trial(keptAs);
        // A puzzle gets a theme's pictures all at once and shows one after the other.
        picture = pictureFromFile(file.bytes, UtilityTool::PathUtility::RemoveExtension(file.name), false);
        trial.keepIf(bool(picture));
        return picture;
    }
}

// The first file in bundle order wins. As the kind is checked too, "zoo" can mean zoo.png for a
// Picture and zoo.txt for a string.
template <class T>
T AssetBundle::find(const std::string& name) {
    for (const BundleFile& file : files)
        if (isKind<T>(file.name) &&
            (file.name == name || UtilityTool::PathUtility::RemoveExtension(file.name) == name))
            return load<T>(file);
    return {};
}

template <class T>
std::vector<T> AssetBundle::all() {
    std::vector<T> found;
    for (const BundleFile& file : files)
        if (isKind<T>(file.name)) found.push_back(load<T>(file));
    return found;
}

// The templates are defined in this file and not in the header, so each type that others use has
// to be listed here.
template Picture AssetBundle::find(const std::string&);
template Sound AssetBundle::find(const std::string&);
template std::string AssetBundle::find(const std::string&);
template std::vector<Picture> AssetBundle::all();
template std::vector<Sound> AssetBundle::all();
template std::vector<std::string> AssetBundle::all();

// More than a question: a bundle found on the device is read and stored here, so afterwards
// `bundles` has it.
bool AssetBundleManager::IsAssetBundleFile(const std::string& abName) {
    if (bundles.contains(abName)) return true;
    std::string path;
    if (!OtherTool::IsFileExists(abName, DownloadFileType::ASSETBUNDLE, path)) return false;
    auto bundle = AssetBundle::read(readBytes(path));
    if (!FileOnTrial(path).keepIf(bundle != nullptr)) return false;
    // Lets a picture that fails to decode later take this file with it.
    bundle->keptAs = path;
    bundles[abName] = std::move(bundle);
    return true;
}

void AssetBundleManager::AddAssetBundleFile(const std::string& abName, std::shared_ptr<AssetBundle> bundle) {
    bundles.try_emplace(abName, std::move(bundle));
}

std::shared_ptr<AssetBundle> AssetBundleManager::find(const std::string& abName) {
    if (IsAssetBundleFile(abName)) return bundles[abName];
    logError("AssetBundle资源包加载出错；检查是{}平台；加载包名:{}",
             UtilityTool::PlatformUtility::GetPlatform(), abName);
    return {};
}

Task<bool> fetchBundle(AssetBundleText set, std::string name, std::string label) {
    // The enumerator's name becomes part of the address, so renaming one changes what is
    // requested.
    return fetchBundle(std::string(enumNames<AssetBundleText>[size_t(set)]), std::move(name),
                       std::move(label));
}

// The texts are taken by value because the coroutine still needs `name` after it has waited, when
// a caller's string could be gone.
Task<bool> fetchBundle(std::string set, std::string name, std::string label) {
    AssetBundleManager& bundles = AssetBundleManager::GetInstance();
    if (bundles.IsAssetBundleFile(name)) co_return true;
    std::string folder = formatText(HttpsConfig::AssetBundles, HttpsConfig::ResourceUrl, set,
                                    UtilityTool::PlatformUtility::GetPlatform());
    HttpFromConfig answer =
        co_await WebTaskClient::GetAssetBundle({.Name = label, .AbName = name, .Url = folder + name});
    // If the same name was added during the wait, that bundle stays and this one is dropped; the
    // answer is true all the same.
    if (answer.AssetBundle) bundles.AddAssetBundleFile(name, answer.AssetBundle);
    co_return answer.AssetBundle != nullptr;
}
