#pragma once
// Content packages: scenes with their pictures, sounds and data, brought up to date from a content server.
// Each version gets a folder of its own on the device, so an update that breaks off leaves the old one whole.
// Nothing is opened before its hash was found right.
#include <functional>
#include <set>

#include "engine/net/package_list.h"
#include "engine/world/routine.h"
#include "engine/world/world.h"

// Lives as long as the app.
class ContentPackage : public ContentSource {
public:
    struct Place {
        std::string mainUrl, fallbackUrl;  // the package's folder on either server
        std::string folder;                // and on this device
        std::string appVersion;            // what was fetched for another app does not count
    };
    struct Version {
        std::string name, error;
    };
    struct Progress {
        int filesDone = 0, files = 0;
        int64_t bytesDone = 0, bytes = 0;
    };

    explicit ContentPackage(Place place) : place(std::move(place)) {}

    Task<Version> askVersion();
    Task<std::string> openVersion(std::string version);  // answers what went wrong, or nothing
    bool openStored(const std::string& version);         // only if its list is on the device

    const std::vector<PackageFile>& missing() const { return absent; }  // of the open version
    // Fetches them, ten at once, and answers what went wrong. The first file that fails for good ends it; a
    // later call goes on from there, also after the task was stopped.
    Task<std::string> download(std::function<void(const Progress&)> report = {});

    bool diskFailed() const {
        return notStored;
    }  // the last of these two failed for that, not for the network

    std::string folder() const;  // the open version's files, by their paths
    std::optional<std::string> read(
        const std::string& file) override;  // by the end of its path: "StarTap.scene"
    std::string folderOf(const std::string& file) override;

private:
    const PackageFile* find(const std::string& file) const;
    bool open(const std::string& version, const std::string& listText);
    bool isRight(const PackageFile& file);
    void takeOver(const std::vector<PackageFile>& wanted, const std::string& target) const;
    void tidy() const;

    Place place;
    std::string name;  // of the open version, with the app's
    std::vector<PackageFile> files, absent;
    bool notStored = false;
    std::set<std::string> checked;  // paths whose hash was right in this run
};
