/*
 * Tests content packages from publishing to reading, against a local server and a device folder
 * that are both new for each test. publish() writes files, list and version name the way the
 * server stores them, package() makes a package on the device folder, and update() runs the three
 * steps askVersion(), openVersion() and download(). A second package() on the same folder acts as
 * a restarted app: it has the files but has checked none of them yet. The HTTP client is shared by
 * the whole process, so a test that takes it offline has to bring it back.
 */
#include "engine/net/packages.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/base/files.h"
#include "engine/base/folders.h"
#include "engine/net/http.h"
#include "server/local_server.h"

class PackagesTest : public ::testing::Test {
protected:
    PackagesTest() { http().trust(server.certificate()); }
    ~PackagesTest() override { deleteFile(folder); }

    ServerOptions options() {
        ServerOptions chosen;
        chosen.identityFolder = folder + "/identity";
        chosen.contentFolders = {folder + "/content"};
        return chosen;
    }

    // Puts a version on the server.
    std::string publish(const std::vector<std::pair<std::string, std::string>>& files) {
        std::string served = folder + "/content/VistaCoachPlus/StarTap/";
        PackageList list;
        for (const auto& [path, content] : files) {
            std::string hash = digestText(Digest::sha256, content);
            writeFile(served + hash, content);
            list.files.push_back({path, hash, int64_t(content.size()), "games/tap/star_tap"});
        }
        std::string text = toJson(list), version = packageVersion(text);
        writeFile(served + version + ".json", text);
        // Replaces the name of the newest version. Lists and files published earlier stay on the
        // server.
        writeFile(served + "version", version);
        return version;
    }

    ContentPackage package(const std::string& appVersion = "100") {
        // Nothing is published under the second address, so a file missing at the first is missing
        // at both.
        return ContentPackage({server.content() + "/StarTap", server.content() + "/other/StarTap",
                               folder + "/device/StarTap", appVersion});
    }

    template <class Result>
    static Result finish(const Task<Result>& task) {
        // Tasks go on only while frames run, so the test has to run them itself.
        while (task.running()) {
            runFrame(0.001, false);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return task.result();
    }

    // As the app does it when a scene opens.
    static std::string update(ContentPackage& package) {
        ContentPackage::Version version = finish(package.askVersion());
        if (!version.error.empty()) return version.error;
        std::string error = finish(package.openVersion(version.name));
        return error.empty() ? finish(package.download()) : error;
    }

    size_t requests() { return server.reports("/VistaCoachPlus").size(); }

    std::string folder = newFolder("packages_test");
    LocalServer server{options()};
};

TEST_F(PackagesTest, FetchesOnlyWhatChanged) {
    publish({{"Assets/Scenes/Amblyopia/StarTap.scene", "one"}, {"star_tap/levels.data", "levels"}});
    ContentPackage stars = package();
    EXPECT_EQ(update(stars), "");
    EXPECT_EQ(stars.read("StarTap.scene"), "one");
    // The path ends with these letters, but not at the start of a file name.
    EXPECT_EQ(stars.read("Tap.scene"), std::nullopt);
    // Asks for "games/tap/star_tap/levels.data", the project path, while the package has the file
    // as "star_tap/levels.data".
    EXPECT_EQ(stars.read(stars.folderOf("StarTap.scene") + "/levels.data"), "levels");

    std::string version =
        publish({{"Assets/Scenes/Amblyopia/StarTap.scene", "two"}, {"star_tap/levels.data", "levels"}});
    EXPECT_EQ(finish(stars.openVersion(version)), "");
    // The levels kept their hash and were linked from the first version, so only the scene is
    // missing.
    ASSERT_EQ(stars.missing().size(), 1u);
    EXPECT_EQ(update(stars), "");
    EXPECT_EQ(stars.read("StarTap.scene"), "two");
    EXPECT_EQ(readText(stars.folder() + "/star_tap/levels.data"), "levels");

    size_t before = requests();
    // This call finds the version stored and complete, and so it is the one that tidies the old
    // version away.
    EXPECT_EQ(update(stars), "");
    EXPECT_EQ(requests(), before + 1) << "an unchanged package asks for its version only";
    EXPECT_EQ(listFiles(folder + "/device/StarTap").size(), 1u) << "nothing old is left";
}

TEST_F(PackagesTest, ABrokenUpdateLeavesTheOldVersionWhole) {
    std::string old = publish({{"a.scene", "old"}, {"b.data", "old too"}});
    ContentPackage stars = package();
    EXPECT_EQ(update(stars), "");

    publish({{"a.scene", "new"}, {"b.data", "new too"}});
    // The fault hits one file by its hash; the list and the other file can still arrive.
    server.setFaults(
        {{"/VistaCoachPlus/StarTap/" + digestText(Digest::sha256, "new too"), ServerFault::error, 0, 404}});
    EXPECT_NE(update(stars), "");
    http().setOffline(true);
    ContentPackage restarted = package();
    // Offline, this already fails at askVersion(), so no version is open until openStored() is
    // called.
    EXPECT_NE(update(restarted), "");
    ASSERT_TRUE(restarted.openStored(old));
    EXPECT_TRUE(restarted.missing().empty());
    EXPECT_EQ(restarted.read("a.scene"), "old");
    EXPECT_FALSE(package("101").openStored(old)) << "content for another app";

    http().setOffline(false);
    server.setFaults({});
    EXPECT_EQ(update(restarted), "");
    EXPECT_EQ(restarted.read("b.data"), "new too");
}

TEST_F(PackagesTest, RefusesAndRepairsADamagedFile) {
    std::string version = publish({{"a.scene", "right"}});
    ContentPackage stars = package();
    EXPECT_EQ(update(stars), "");
    // "wrong" is as long as "right", five bytes, so the size does not give it away and only the
    // hash can.
    writeFile(stars.folder() + "/a.scene", "wrong");

    ContentPackage restarted = package();
    ASSERT_TRUE(restarted.openStored(version));
    // Opening has deleted the damaged file and put it among the missing ones, so the next update
    // fetches it.
    EXPECT_EQ(restarted.read("a.scene"), std::nullopt);
    EXPECT_EQ(update(restarted), "");
    EXPECT_EQ(restarted.read("a.scene"), "right");
}

TEST_F(PackagesTest, TellsHowFarItIs) {
    std::string version = publish({{"a", std::string(3000, 'a')}, {"b", std::string(1000, 'b')}});
    ContentPackage stars = package();
    finish(stars.openVersion(version));
    ContentPackage::Progress last;
    finish(stars.download([&](const ContentPackage::Progress& now) {
        // Must hold also at the moment a file is finished, when its bytes move from the running
        // files to the finished ones.
        EXPECT_GE(now.bytesDone, last.bytesDone);
        EXPECT_LE(now.bytesDone, now.bytes);
        last = now;
    }));
    EXPECT_EQ(last.filesDone, 2);
    EXPECT_EQ(last.files, 2);
    EXPECT_EQ(last.bytesDone, 4000);
}

TEST_F(PackagesTest, AStoppedDownloadTellsNothingMore) {
    ContentPackage stars = package();
    finish(stars.openVersion(publish({{"a", "one"}, {"b", "two"}})));
    int reports = 0;
    stars.download([&](const ContentPackage::Progress&) { reports++; }).stop();
    // Lets the cancelled requests come to their end, so that a late report would be counted before
    // the check below.
    finish([]() -> Task<bool> {
        co_await until([] { return !http().busy(); });
        co_return true;
    }());
    EXPECT_EQ(reports, 0);
    EXPECT_EQ(finish(stars.download()), "");
    EXPECT_EQ(stars.read("b"), "two");
}

TEST_F(PackagesTest, RefusesAListThatLeadsOutOfItsFolder) {
    // One path for each rule: a leading "..", an absolute path, one that leaves its folder
    // halfway, and an empty one. The list's hash is right each time, so it is the path that gets
    // it refused.
    for (const char* path : {"../escaped", "/tmp/escaped", "a/../../escaped", ""}) {
        ContentPackage stars = package();
        EXPECT_NE(finish(stars.openVersion(publish({{path, "x"}}))), "") << path;
    }
}
