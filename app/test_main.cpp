// The test program. The app keeps much in statics and singletons, and the web view starts only once, so no
// two tests share a process: of several chosen ones each is started by itself, as ctest does it.
#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <string>
#include <vector>

#include "engine/base/random.h"

namespace {
std::vector<std::string> chosenTests(const testing::UnitTest& all) {
    std::vector<std::string> names;
    for (int i = 0; i < all.total_test_suite_count(); i++) {
        const testing::TestSuite& suite = *all.GetTestSuite(i);
        for (int k = 0; k < suite.total_test_count(); k++)
            if (const testing::TestInfo& test = *suite.GetTestInfo(k); test.should_run())
                names.push_back(std::string(suite.name()) + "." + test.name());
    }
    return names;
}

class OneProcessEach : public testing::EmptyTestEventListener {
public:
    explicit OneProcessEach(std::vector<char*> words) : words(std::move(words)) {}

    void OnTestProgramStart(const testing::UnitTest& all) override {
        const std::vector<std::string> names = chosenTests(all);
        if (names.size() < 2) return;
        unsetenv("GTEST_TOTAL_SHARDS");  // this shard's tests are chosen already
        unsetenv("GTEST_SHARD_INDEX");
        std::vector<std::string> failed;
        for (const std::string& name : names)
            if (!passes(name)) failed.push_back(name);
        std::printf("\n%zu of %zu tests passed\n", names.size() - failed.size(), names.size());
        for (const std::string& name : failed) std::printf("[  FAILED  ] %s\n", name.c_str());
        std::exit(failed.empty() ? 0 : 1);
    }

private:
    bool passes(const std::string& name) const {
        std::string filter = "--gtest_filter=" + name;  // the last one counts
        std::vector<char*> command = words;
        command.insert(command.end(), {filter.data(), nullptr});
        std::fflush(stdout);
        const pid_t child = fork();
        if (child == 0) _exit(execv("/proc/self/exe", command.data()));
        int status = 1;
        return child > 0 && waitpid(child, &status, 0) == child && status == 0;
    }

    std::vector<char*> words;
};
}  // namespace

int main(int count, char** words) {
    testing::UnitTest::GetInstance()->listeners().Append(new OneProcessEach({words, words + count}));
    testing::InitGoogleMock(&count, words);
    seedRandom(1);  // what fails once fails again
    return RUN_ALL_TESTS();
}
