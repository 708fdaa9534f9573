#include "engine/base/files.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <condition_variable>
#include <cstdlib>
#include <cstring>
#include <deque>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <set>
#include <stdexcept>
#include <thread>

#include "engine/base/folders.h"
#include "engine/base/log.h"

namespace fs = std::filesystem;

namespace {

[[noreturn]] void fail(std::string_view what, const std::string& path) {
    throw std::runtime_error(formatText("cannot {} {}: {}", what, path, std::strerror(errno)));
}

void writeNow(const std::string& path, std::string_view content) {
    fs::path folder = fs::path(path).parent_path();
    if (!folder.empty()) fs::create_directories(folder);
    std::string aside = path + ".new";
    int file = open(aside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0666);
    if (file < 0) fail("write", path);
    size_t done = 0;
    bool good = true;
    while (good && done < content.size()) {
        ssize_t count = write(file, content.data() + done, content.size() - done);
        if (count > 0) done += count;
        else good = count < 0 && errno == EINTR;
    }
    // Power may go at any time; only an old file can be lost by it.
    if (good && access(path.c_str(), F_OK) == 0) good = fdatasync(file) == 0;
    if (close(file) != 0) good = false;
    if (good && std::rename(aside.c_str(), path.c_str()) == 0) return;
    int reason = errno;
    unlink(aside.c_str());
    errno = reason;
    fail("write", path);
}

class Writer {
public:
    ~Writer() {
        {
            std::lock_guard lock(mutex);
            ending = true;
        }
        changed.notify_all();
        if (worker.joinable()) worker.join();
    }

    void add(const std::string& path, std::string content) {
        std::lock_guard lock(mutex);
        if (!worker.joinable()) worker = std::thread([this] { run(); });
        jobs.push_back({path, std::move(content)});
        changed.notify_all();
    }

    void finish(const std::string& path) {
        std::unique_lock lock(mutex);
        changed.wait(lock, [&] {
            return std::none_of(jobs.begin(), jobs.end(),
                                [&](const Job& job) { return job.path.starts_with(path); });
        });
    }

    bool failed(const std::string& path) {
        std::lock_guard lock(mutex);
        return unwritten.contains(path);
    }

private:
    struct Job {
        std::string path, content;
    };

    void run() {
        std::unique_lock lock(mutex);
        while (true) {
            changed.wait(lock, [&] { return ending || !jobs.empty(); });
            if (jobs.empty()) return;
            Job& job = jobs.front();  // stays in the list until it is written: finish() waits for it
            lock.unlock();
            bool written = false;
            try {
                writeNow(job.path, job.content);
                written = true;
            } catch (const std::exception& error) {
                if (!failed(job.path)) logError("{}", error.what());  // once, however often it is tried
            }
            lock.lock();
            if (written) unwritten.erase(job.path);
            else unwritten.insert(job.path);
            jobs.pop_front();
            changed.notify_all();
        }
    }

    std::mutex mutex;
    std::condition_variable changed;
    std::deque<Job> jobs;
    std::set<std::string> unwritten;
    bool ending = false;
    std::thread worker;
};

Writer& writer() {
    static Writer result;
    return result;
}

template <class Content>
Content readWhole(const std::string& path) {
    finishWriting(path);
    Content content;
    if (!fs::exists(path)) return content;
    content.resize(fs::file_size(path));
    std::ifstream file(path, std::ios::binary);
    if (!file.read(reinterpret_cast<char*>(content.data()), content.size())) fail("read", path);
    return content;
}

std::string chosenFolder;

}  // namespace

bool fileExists(const std::string& path) {
    finishWriting(path);
    return fs::exists(path);
}

std::string readText(const std::string& path) {
    auto text = readWhole<std::string>(path);
    if (text.starts_with("\xEF\xBB\xBF")) text.erase(0, 3);
    return text;
}

Bytes readBytes(const std::string& path) { return readWhole<Bytes>(path); }

void writeFile(const std::string& path, std::string_view content) {
    finishWriting(path);
    writeNow(path, content);
}

void writeFile(const std::string& path, const Bytes& content) {
    writeFile(path, std::string_view(reinterpret_cast<const char*>(content.data()), content.size()));
}

void writeFileLater(const std::string& path, std::string content) { writer().add(path, std::move(content)); }

bool laterWriteFailed(const std::string& path) { return writer().failed(path); }

void finishWriting(const std::string& path) { writer().finish(path); }

void keepDamagedFile(const std::string& path, std::string_view reason) {
    finishWriting(path);
    bool moved = std::rename(path.c_str(), (path + ".damaged").c_str()) == 0;
    logError("{} is damaged and {} put aside: {}", path, moved ? "was" : "could not be", reason);
}

uint64_t fileSize(const std::string& path) {
    finishWriting(path);
    return fs::file_size(path);
}

uint64_t folderSize(const std::string& path) {
    finishWriting(path);
    uint64_t size = 0;
    for (const auto& entry : fs::recursive_directory_iterator(path))
        if (entry.is_regular_file()) size += entry.file_size();
    return size;
}

std::vector<std::string> listFiles(const std::string& folder) {
    finishWriting(folder);
    std::vector<std::string> names;
    for (const auto& entry : fs::directory_iterator(folder))
        if (entry.is_regular_file()) names.push_back(entry.path().filename().string());
    std::sort(names.begin(), names.end());
    return names;
}

void createFolder(const std::string& path) { fs::create_directories(path); }

void deleteFile(const std::string& path) {
    finishWriting(path);
    fs::remove_all(path);
}

const std::string& dataFolder() {
    if (chosenFolder.empty()) chosenFolder = userFolder() + "/eyes";
    return chosenFolder;
}

void setDataFolder(const std::string& path) { chosenFolder = path; }

const std::string& contentFolder() {
    static const std::string folder = programFolder() + "/content";
    return folder;
}
