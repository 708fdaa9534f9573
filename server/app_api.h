#pragma once
#include <map>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

// What the app server answers. Nearly everything stands in data files, one for each path, which are read
// anew for each request; only logins and courses have a memory.
class AppApi {
public:
    // `secret` seals the login tokens, so that they outlive a restart.
    AppApi(std::string dataFolder, std::string sceneTable, std::string contentAddress, std::string secret);

    nlohmann::json answer(const std::string& path, const nlohmann::json& body, const std::string& token);

    std::string codeFor(const std::string& phone, int type) const;  // the last SMS; empty when it is used up

private:
    struct Code {
        std::string digits;
        int triesLeft = 0;
        long validUntil = 0;
    };
    struct Password {
        std::string salt, hash;
    };
    struct Progress {
        bool begun = false, completed = false;
        double remaining = 0;
    };
    struct User {
        std::map<std::string, Progress> courses;           // by their ids
        std::map<std::string, bool> favourites, disliked;  // games
        int resets = 0;
    };
    using Json = nlohmann::json;
    struct Course {
        std::string id;
        Json scene;          // of the scene table
        int difficulty = 0;  // 0: as the settings say
    };

    Json dataFile(const std::string& path) const;
    std::string tokenOf(const std::string& phone) const;
    std::string userOf(const std::string& token) const;  // the phone; empty for a token that is not ours

    void sendCode(const Json& body);
    void useCode(const Json& body);
    Json session(const std::string& phone) const;
    Json home(const std::string& user);

    Json scenes(const std::string& module) const;             // of the scene table
    std::vector<Course> planned(const Json& settings) const;  // page after page
    Json courseRecord(const Course& course, const Json& settings, const std::string& user);
    Json plan(const std::string& user);
    Json coursePage(const Json& body, const std::string& user);
    Json modules(const std::string& user);
    Json courses(const Json& body, const std::string& user);
    Json record(const std::string& id, const std::string& user);
    Json check(const Json& body, const std::string& user);
    Json begin(const Json& body, const std::string& user);
    Json resetCard(const std::string& user);
    static std::string courseOf(const Json& body);  // modes name it by one id or by both
    Progress& progress(const std::string& user, const std::string& course) {
        return users_[user].courses[course];
    }

    std::string dataFolder_, sceneTable_, contentAddress_, secret_;
    std::map<std::pair<std::string, int>, Code> codes_;
    std::map<std::string, Password> passwords_;
    std::map<std::string, User> users_;  // by phone
};
