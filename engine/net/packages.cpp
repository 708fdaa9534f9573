/*
 * Brings a content package on the device to a given version and reads files out of it.
 * openVersion() gets the list from the device or a server, checks it against the version's name
 * and links in what older versions have; open() then sorts out which files are absent, and
 * download() fetches those. Reading goes through find(), which only returns paths in checked, so a
 * file can be used as soon as its own hash was right. The usual order is askVersion(),
 * openVersion(), download().
 */
#include "engine/net/packages.h"

#include <algorithm>
#include <ctime>
#include <filesystem>
#include <map>

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/net/http.h"

namespace fs = std::filesystem;
using namespace std::chrono_literals;

namespace {

constexpr int furtherTries = 3;
constexpr std::string_view listEnding = ".json";

// Capital letters fail too, so a hash has only one spelling as a file name.
bool isHex(std::string_view text, size_t length) {
    return text.size() == length && text.find_first_not_of("0123456789abcdef") == text.npos;
}

// Paths and hashes from a server become file names on the device.
bool staysInside(const PackageFile& file) {
    // "a/../../escaped" differs from its normal form "../escaped" and is refused. "../escaped" is
    // normal already, so its first part is looked at as well. The test for an empty path has to
    // come before that, as an empty path has no first part.
    fs::path path(file.path);
    return isHex(file.hash, 64) && path.is_relative() && !path.empty() && path == path.lexically_normal() &&
           *path.begin() != "..";
}

// "games/board/chess/piece.template", as a file beside it names it.
bool isProjectPath(const PackageFile& file, const std::string& path) {
    // With the folder "games/board/chess" and the package path "x/piece.template", this accepts
    // "games/board/chess/piece.template". For a path without a slash, rfind() gives npos, and npos
    // + 1 is 0, so the whole path is the name.
    return !file.folder.empty() && path.starts_with(file.folder) &&
           path == file.folder + "/" + file.path.substr(file.path.rfind('/') + 1);
}

// One bad path refuses the whole list. Broken JSON ends the same way, so callers have only one
// failure to handle.
std::optional<PackageList> parseList(const std::string& text) {
    try {
        PackageList list = fromJson<PackageList>(text);
        if (std::all_of(list.files.begin(), list.files.end(), staysInside)) return list;
        logError("A package list leads out of its folder");
    } catch (const std::exception& error) {
        logError("Package list: {}", error.what());
    }
    return {};
}

// A small file, from the second server at once when the first one fails.
Task<HttpAnswer> fetchFromEither(const ContentPackage::Place& place, const std::string& file) {
    // This is no coroutine itself: both references are read before it returns, and only the
    // finished request travels on.
    HttpRequest request{place.mainUrl + file};
    request.fallbackUrl = place.fallbackUrl + file;
    request.retries = 1;
    request.retryPause = 0ms;
    request.totalLimit = 60s;
    return fetch(std::move(request));
}

}  // namespace

Task<ContentPackage::Version> ContentPackage::askVersion() {
    std::string file = "/version";
    // No cache on the way may answer.
    if (!place.mainUrl.starts_with("file:")) file += "?" + std::to_string(std::time(nullptr));
    HttpAnswer answer = co_await fetchFromEither(place, file);
    if (!answer.ok()) co_return Version{"", answer.error};
    std::string version = answer.body.substr(0, answer.body.find('\n'));
    // The text becomes part of a path and a URL, so nothing but 12 hex digits passes. This also
    // catches a web page sent with status 200.
    if (!isHex(version, 12)) co_return Version{"", "not a version: " + version.substr(0, 80)};
    co_return Version{version, ""};
}

bool ContentPackage::openStored(const std::string& version) {
    std::string list = place.folder + "/" + place.appVersion + "-" + version + std::string(listEnding);
    // The name is checked before anything is read, and open() refuses an empty text.
    return isHex(version, 12) && open(version, readText(list));
}

Task<std::string> ContentPackage::openVersion(std::string version) {
    notStored = false;
    if (openStored(version)) {
        // The only place that tidies. Older versions therefore stay after a download until the new
        // version is opened once more and found complete.
        if (absent.empty()) tidy();
        co_return "";
    }
    HttpAnswer answer = co_await fetchFromEither(place, "/" + version + std::string(listEnding));
    if (!answer.ok()) co_return answer.error;
    std::optional<PackageList> list;
    // The version is the start of the list's own hash, and the list holds the hashes of the files,
    // so a right version name vouches for everything below it.
    if (packageVersion(answer.body) == version) list = parseList(answer.body);
    if (!list) co_return "the list of version " + version + " is damaged";

    std::string target = place.folder + "/" + place.appVersion + "-" + version;
    try {
        // The list is written last because it marks the version as stored. If this breaks off
        // before, the next call fetches the list again and takeOver() skips the files already
        // there.
        takeOver(list->files, target);
        writeFile(target + std::string(listEnding), answer.body);
    } catch (const std::exception& error) {
        // The network part is over by now, so what is thrown here comes from the device's files.
        notStored = true;
        co_return error.what();
    }
    open(version, answer.body);
    co_return "";
}

// Nothing is changed until the list has proved good, so a failed call leaves the version that was
// open before.
bool ContentPackage::open(const std::string& version, const std::string& listText) {
    if (listText.empty() || packageVersion(listText) != version) return false;
    std::optional<PackageList> list = parseList(listText);
    if (!list) return false;
    // Has to be set before the loop below, as isRight() builds its paths from it through folder().
    name = place.appVersion + "-" + version;
    files = std::move(list->files);
    absent.clear();
    for (const PackageFile& file : files)
        if (!isRight(file)) absent.push_back(file);
    return true;
}

std::string ContentPackage::folder() const { return place.folder + "/" + name; }

// Reads each file once in a run; a damaged one goes, and is fetched again.
bool ContentPackage::isRight(const PackageFile& file) {
    std::string path = folder() + "/" + file.path;
    if (!fileExists(path)) return false;
    if (int64_t(fileSize(path)) == file.size &&
        (checked.count(path) || fileDigest(Digest::sha256, path) == file.hash)) {
        checked.insert(path);
        return true;
    }
    logWarning("{} was damaged on this device", file.path);
    // This removes one name only. An older version linked to the same data keeps its own, and the
    // new download does not write into it.
    deleteFile(path);
    return false;
}

// Files that an older version has already. Nobody writes into them, so both versions can share them.
void ContentPackage::takeOver(const std::vector<PackageFile>& wanted, const std::string& target) const {
    // Which older path wins for a hash does not matter, as the same hash means the same content.
    // Lists of other app versions count too.
    std::map<std::string, std::string> known;  // paths by hash
    createFolder(place.folder);
    for (const std::string& list : listFiles(place.folder)) {
        if (!list.ends_with(listEnding)) continue;
        std::string older = place.folder + "/" + list.substr(0, list.size() - listEnding.size());
        if (auto parsed = parseList(readText(place.folder + "/" + list)))
            for (const PackageFile& file : parsed->files) known[file.hash] = older + "/" + file.path;
    }
    for (const PackageFile& file : wanted) {
        auto found = known.find(file.hash);
        fs::path path = target + "/" + file.path;
        if (found == known.end() || !fs::exists(found->second) || fs::exists(path)) continue;
        fs::create_directories(path.parent_path());
        std::error_code noLinks;
        // A link needs no second copy of the data. Where links fail the file is copied, and an
        // error in that reaches openVersion(). Older files are not checked here; open() does it
        // afterwards under the new path.
        fs::create_hard_link(found->second, path, noLinks);
        if (noLinks) fs::copy_file(found->second, path);
    }
}

Task<std::string> ContentPackage::download(std::function<void(const Progress&)> report) {
    // Shared with the callbacks, which can come after the stopped task and its locals are gone.
    // done counts finished files only; underWay holds the bytes of the others by path.
    struct Shared {
        Progress done;
        std::map<std::string, int64_t> underWay;
        std::vector<Http::Id> requests;
        int open = 0;
        std::string error;
    };
    // When this task is stopped the files stay where they are, and nobody hears of them any more.
    struct Stopper {
        Shared& all;
        ~Stopper() {
            if (all.open == 0) return;
            // Set before cancelling, so that the cancelled answers find an error already there and
            // leave this package alone.
            all.error = "stopped";
            for (Http::Id id : all.requests) http().cancel(id);
        }
    };
    notStored = false;
    auto all = std::make_shared<Shared>();
    Stopper stopper{*all};
    all->open = all->done.files = int(absent.size());
    for (const PackageFile& file : absent) all->done.bytes += file.size;
    // With a file of 3000 bytes finished and 400 bytes of another received, this reports 3400.
    auto tell = [all, report] {
        Progress now = all->done;
        for (const auto& [path, bytes] : all->underWay) now.bytesDone += bytes;
        if (report && all->error.empty()) report(now);
    };

    for (const PackageFile& file : absent) {
        HttpRequest request{place.mainUrl + "/" + file.hash};
        request.fallbackUrl = place.fallbackUrl + "/" + file.hash;
        request.retries = furtherTries;
        request.file = folder() + "/" + file.path;
        request.sha256 = file.hash;
        request.largestFile = file.size;
        request.progress = [all, tell, path = file.path](int64_t received, int64_t) {
            all->underWay[path] = received;
            tell();
        };
        // The callback erases from absent, which this loop is walking, so it must not run inside
        // send(). It keeps copies of file and path for the same reason.
        all->requests.push_back(
            http().send(request, [this, all, tell, file, path = request.file](HttpAnswer answer) {
                --all->open;
                // Goes before the full size is added to done, or tell() would count these bytes
                // twice.
                all->underWay.erase(file.path);
                if (answer.ok()) {
                    ++all->done.filesDone;
                    all->done.bytesDone += file.size;
                    checked.insert(path);
                    std::erase_if(absent, [&](const PackageFile& other) { return other.path == file.path; });
                    tell();
                } else if (all->error.empty()) {
                    // Only the first failure is kept. The cancellations it sets off arrive here as
                    // failures too and must not replace it.
                    notStored = answer.state == HttpState::notStored;
                    all->error = file.path + ": " + answer.error;
                    for (Http::Id id : all->requests) http().cancel(id);
                }
            }));
    }
    co_await until([all] { return all->open == 0; });
    co_return all->error;
}

const PackageFile* ContentPackage::find(const std::string& wanted) const {
    for (const PackageFile& file : files) {
        // Wraps around when wanted is longer than the path, but ends_with() is false then and
        // start is not used. "Tap.scene" does not find "StarTap.scene", as the character before it
        // is no slash.
        size_t start = file.path.size() - wanted.size();
        bool byEnd = file.path.ends_with(wanted) && (start == 0 || file.path[start - 1] == '/');
        if ((byEnd || isProjectPath(file, wanted)) && checked.count(folder() + "/" + file.path)) return &file;
    }
    return nullptr;
}

std::optional<std::string> ContentPackage::read(const std::string& wanted) {
    const PackageFile* file = find(wanted);
    return file ? std::optional(readText(folder() + "/" + file->path)) : std::nullopt;
}

std::string ContentPackage::folderOf(const std::string& wanted) {
    const PackageFile* file = find(wanted);
    return file ? file->folder : "";
}

// What older versions left. Only once a version was found complete, so that there is always one to open.
void ContentPackage::tidy() const {
    // Everything but the open version's folder and list is deleted, so place.folder must belong to
    // this package alone.
    for (const auto& entry : fs::directory_iterator(place.folder))
        if (entry.path().filename() != name && entry.path().filename() != name + std::string(listEnding))
            deleteFile(entry.path());
}
