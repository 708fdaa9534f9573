#include <gtest/gtest.h>

#include <filesystem>
#include <map>
#include <regex>

#include "engine/base/files.h"
#include "engine/base/text.h"

// Of two classes with one name the linker silently takes the functions of one for both. What only one file
// needs belongs into its unnamed namespace.
TEST(GlobalNames, NoTwoClassesShareOne) {
    const std::regex definition(R"(^(?:class|struct|enum class) (\w+)(?: final)?(?: : .*)? \{.*)"),
        open(R"(^(?:inline )?namespace.*\{$)"), close(R"(^\} *// namespace.*)");
    std::map<std::string, std::string> known;
    for (const char* part : {"engine", "core", "host", "shell", "games", "app"}) {
        if (!std::filesystem::exists(part)) continue;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(part)) {
            std::string file = entry.path();
            if (!file.ends_with(".h") && !file.ends_with(".cpp")) continue;
            int inside = 0;  // namespaces
            std::smatch found;
            for (const std::string& line : split(readText(file), "\n")) {
                if (std::regex_match(line, open)) inside++;
                else if (std::regex_match(line, close)) inside--;
                else if (inside == 0 && std::regex_match(line, found, definition)) {
                    auto [other, fresh] = known.emplace(found[1], file);
                    EXPECT_TRUE(fresh) << found[1] << " is in " << file << " and in " << other->second;
                }
            }
        }
    }
}
