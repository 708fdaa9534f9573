/*
 * Answers the app's requests by path, with training plans put together from data files, the scene
 * table and what a user has done so far. answer first works out the user from the token, then runs
 * the path's branch or falls back to the data file of the same name, and wraps the outcome in one
 * envelope. Codes, passwords and progress are kept in the object's maps, so a later call sees what
 * an earlier one changed: sendCode comes before useCode, and beginTrain, keepTime and endTrain
 * move a course along.
 */
#include "server/app_api.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <set>

#include "engine/base/files.h"

namespace {

constexpr int done = 200, loginExpired = 401, refused = 500;
constexpr int codeTries = 5, codeSeconds = 300;
constexpr int passwordRounds = 10'000;
constexpr int notStarted = 1, underWay = 2, completed = 3;

const std::set<int> customModes = {3, 6, 7};  // of the home answer: plans in which any course may be taken up

// Asked for before anyone has logged in.
const std::set<std::string> open = {
    "/statistics/systemMaintenance",  "/appUser/homeNew",
    "/appUser/topicGameList",         "/center/unlogin/sendCode",
    "/center/unlogin/captchaLogin",   "/center/unlogin/accountPasswordLogin",
    "/center/unlogin/modifyPassword", "/app/classicCaseList",
    "/app/generalClickLog",           "/app/fromSubmitInfo",
};

// Thrown from below answer, which turns it into the code and message of an ordinary answer with a
// null result. Other exceptions, such as those for broken JSON, pass through to the caller.
struct Refusal {
    int code;
    std::string message;
};

// A missing key, a value that isn't a string and a record that isn't an object all give "". A
// number counts as no text, so ids must be sent as strings.
std::string text(const nlohmann::json& record, const char* key) {
    if (!record.is_object()) return "";
    auto value = record.find(key);
    return value != record.end() && value->is_string() ? value->get<std::string>() : "";
}

bool forHeadset(const nlohmann::json& scene) {
    return text(scene, "SceneName").find("VR") != std::string::npos;
}

std::string hex(const unsigned char* data, std::size_t size) {
    std::string result;
    for (std::size_t i = 0; i < size; ++i) {
        char two[3];
        std::snprintf(two, sizeof two, "%02x", data[i]);
        result += two;
    }
    return result;
}

// Gives the same hash only for the same salt and number of rounds, so the salt is kept beside the
// hash.
std::string hashOf(const std::string& password, const std::string& salt) {
    unsigned char digest[32];
    PKCS5_PBKDF2_HMAC(password.data(), int(password.size()),
                      reinterpret_cast<const unsigned char*>(salt.data()), int(salt.size()), passwordRounds,
                      EVP_sha256(), sizeof digest, digest);
    return hex(digest, sizeof digest);
}

bool same(const std::string& a, const std::string& b) {
    return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}

std::string randomDigits() {
    std::uint32_t number = 0;
    RAND_bytes(reinterpret_cast<unsigned char*>(&number), sizeof number);
    char digits[7];
    // Zeros in front are kept: 42 becomes 000042.
    std::snprintf(digits, sizeof digits, "%06u", number % 1'000'000);
    return digits;
}

}  // namespace

AppApi::AppApi(std::string dataFolder, std::string sceneTable, std::string contentAddress, std::string secret)
    : dataFolder_(std::move(dataFolder)),
      sceneTable_(std::move(sceneTable)),
      contentAddress_(std::move(contentAddress)),
      secret_(std::move(secret)) {}

nlohmann::json AppApi::answer(const std::string& path, const Json& body, const std::string& token) {
    int code = done;
    std::string message = "成功";
    Json result;
    try {
        std::string user = userOf(token);
        // An empty user is a guest. Without a token the open paths let a guest in; a token that
        // fails its check is refused even there. Past this line user can be empty on open paths
        // only.
        if (user.empty() && (!token.empty() || !open.count(path))) throw Refusal{loginExpired, "登录已过期"};

        if (path == "/center/unlogin/sendCode") {
            sendCode(body);
        } else if (path == "/center/unlogin/captchaLogin") {
            useCode(body);
            result = session(text(body, "phone"));
        } else if (path == "/center/unlogin/modifyPassword") {
            // Uses up the code before anything changes; a wrong one throws, and the old password
            // stays.
            useCode(body);
            std::string salt = randomDigits() + randomDigits();
            passwords_[text(body, "phone")] = {salt, hashOf(text(body, "password"), salt)};
        } else if (path == "/center/unlogin/accountPasswordLogin") {
            auto known = passwords_.find(text(body, "phone"));
            if (known == passwords_.end() ||
                !same(known->second.hash, hashOf(text(body, "password"), known->second.salt)))
                throw Refusal{refused, "手机号或密码错误"};
            result = session(text(body, "phone"));
        } else if (path == "/appUser/homeNew") {
            result = home(user);
        } else if (path == "/appUser/training_protocols_training_list") {
            result = plan(user);
        } else if (path == "/appUser/train_course_per_page") {
            result = coursePage(body, user);
        } else if (path == "/appUser/module") {
            result = modules(user);
        } else if (path == "/appUser/course") {
            result = courses(body, user);
        } else if (path == "/appUser/checkCurrentGameResource") {
            result = check(body, user);
        } else if (path == "/appUser/beginTrain") {
            result = begin(body, user);
        } else if (path == "/appUser/keepTime") {
            // A missing time counts as 0. With 0 left, begin starts the course at its full length
            // again.
            progress(user, courseOf(body)).remaining = std::max(0.0, body.value("remainderTrainedTime", 0.0));
        } else if (path == "/appUser/endTrain") {
            progress(user, courseOf(body)).completed = true;
        } else if (path == "/appUser/validCardRedemption") {
            result = resetCard(user);
        } else if (path == "/appUser/resetCardRedemption") {
            // Clears begun and completed, so the course shows as not started. resets counts for
            // the user as a whole and lowers what resetCard offers.
            progress(user, courseOf(body)) = {};
            users_[user].resets++;
        } else if (path == "/appUser/course_collections_operator") {
            int type = body.value("type", 0);  // 1 and 2: a favourite or not, 3 and 4: disliked or not
            auto& marks = type < 3 ? users_[user].favourites : users_[user].disliked;
            marks[text(body, "gameResourceId")] = type % 2 == 1;
        } else {
            result = dataFile(path);
        }
    } catch (const Refusal& refusal) {
        code = refusal.code;
        message = refusal.message;
    }
    return {{"success", code == done},
            {"message", message},
            {"code", code},
            {"result", result},
            {"timestamp", std::time(nullptr)}};
}

nlohmann::json AppApi::dataFile(const std::string& path) const {
    std::string file = dataFolder_ + path + ".json";
    if (path.find("..") != std::string::npos || !fileExists(file))
        throw Refusal{refused, "没有这个接口：" + path};
    std::string content = readText(file);
    constexpr std::string_view marker = "{content}";
    // The search starts from the front after each replacement, so contentAddress_ must not contain
    // the marker itself, or the loop wouldn't end.
    for (std::size_t at; (at = content.find(marker)) != std::string::npos;)
        content.replace(at, marker.size(), contentAddress_);
    return Json::parse(content, nullptr, true, true);  // comments are welcome
}

// The token is the phone, a dot and an HMAC of the phone under secret_. No list of sessions is
// needed, as userOf computes it anew; another secret_ makes earlier tokens invalid.
std::string AppApi::tokenOf(const std::string& phone) const {
    unsigned char seal[32];
    unsigned size = sizeof seal;
    HMAC(EVP_sha256(), secret_.data(), int(secret_.size()),
         reinterpret_cast<const unsigned char*>(phone.data()), phone.size(), seal, &size);
    return phone + "." + hex(seal, size);
}

// The phone is read from the token but counts only if the whole token matches. An empty result
// means nobody.
std::string AppApi::userOf(const std::string& token) const {
    std::string phone = token.substr(0, token.find('.'));
    return !phone.empty() && same(token, tokenOf(phone)) ? phone : "";
}

void AppApi::sendCode(const Json& body) {
    std::string phone = text(body, "phone");
    if (phone.empty()) throw Refusal{refused, "手机号为空"};
    // A code belongs to a phone and a type together. A second one of the same type replaces the
    // first, along with its tries and time.
    Code& code = codes_[{phone, body.value("type", 0)}];
    code = {randomDigits(), codeTries, long(std::time(nullptr)) + codeSeconds};
    std::printf("SMS to %s: %s\n", phone.c_str(), code.digits.c_str());
    std::fflush(stdout);
}

void AppApi::useCode(const Json& body) {
    auto code = codes_.find({text(body, "phone"), body.value("type", 0)});
    // The try is counted before time and digits are looked at, so a late or wrong guess costs one
    // too. Tries one to five find 5 to 1 left; the sixth finds 0 and fails even with the right
    // digits. Success removes the code, so it works once.
    if (code == codes_.end() || code->second.triesLeft-- <= 0 ||
        code->second.validUntil < std::time(nullptr) || !same(code->second.digits, text(body, "code")))
        throw Refusal{refused, "验证码错误"};
    codes_.erase(code);
}

std::string AppApi::codeFor(const std::string& phone, int type) const {
    auto code = codes_.find({phone, type});
    return code == codes_.end() ? "" : code->second.digits;
}

nlohmann::json AppApi::session(const std::string& phone) const {
    return {{"uid", phone}, {"phone", phone}, {"nickName", ""}, {"token", tokenOf(phone)}};
}

nlohmann::json AppApi::home(const std::string& user) {
    Json result = dataFile("/appUser/homeNew");
    result["phone"] = result["uid"] = user;
    if (user.empty()) {
        result["trainingModeType"] = -1;  // a guest
        return result;
    }
    // Of a day's courses: none yet, some, nearly all, all.
    int day = dataFile("/plan").at("summary").at("courseNum"), done = 0;
    for (const auto& [id, so] : users_[user].courses) done += so.completed;
    // With 5 courses a day, 3 done leave 2 and give 1, 4 leave 1 and give 2, 5 leave none and give
    // 3; a sixth begins the next day, leaves 4 and gives 1. None done is a case of its own, since
    // the remainder would say that nothing is left. courseNum must not be 0.
    int left = done > 0 ? (day - done % day) % day : day;
    result["trainingStats"] = left == 0 ? 3 : left == 1 ? 2 : left < day ? 1 : 0;
    return result;
}

// Every trained scene of the scene table is one course; its scene name is also its id. Those that open from
// another one are named after it: 五子棋对局 belongs to 五子棋. For a headset there are courses of their own.
nlohmann::json AppApi::scenes(const std::string& module) const {
    std::string file = readText(sceneTable_);
    Json table = Json::parse(file.empty() ? R"({"Configs": []})" : file), result = Json::array();
    const Json& all = table.at("Configs");
    // A scene is inner when another of the same package has a name that begins its own. Equal
    // names don't count, or a scene would rule itself out.
    auto inner = [&](const Json& scene) {
        std::string name = text(scene, "ChinaSceneName");
        return !forHeadset(scene) && std::any_of(all.begin(), all.end(), [&](const Json& other) {
            std::string start = text(other, "ChinaSceneName");
            return text(other, "PackageName") == text(scene, "PackageName") && name != start &&
                   name.starts_with(start);
        });
    };
    for (const Json& scene : all)
        if (std::to_string(scene.at("type").get<int>()) == module && !inner(scene)) result.push_back(scene);
    return result;
}

// Courses of the plan have ids such as 2-3. In the catalogue the game's name is the id, hence the
// fallback.
std::string AppApi::courseOf(const Json& body) {
    std::string id = text(body, "trainModelConfigCourseId");
    return id.empty() ? text(body, "gameResourceId") : id;
}

nlohmann::json AppApi::courseRecord(const Course& given, const Json& settings, const std::string& user) {
    std::string game = text(given.scene, "SceneName");
    const Progress& so = progress(user, given.id);
    // Later layers win: the defaults, the plan's difficulty, the game's entry under special, then
    // the fields worked out here. A special difficulty therefore replaces the plan's, and length
    // is read once the special values are in.
    Json course = settings.at("course");
    if (given.difficulty) course["difficulty"] = given.difficulty;
    if (auto special = settings.at("special").find(game); special != settings.at("special").end())
        course.update(*special);
    int status = so.completed ? completed : so.begun ? underWay : notStarted;
    double length = course.at("courseTime");
    course.update({
        {"id", game},
        {"gameResourceId", game},
        {"trainModelConfigCourseId", given.id},
        {"trainModelConfigId", given.id},
        {"gameClientName", game},
        {"trainModuleName", text(given.scene, "ChinaSceneName")},
        {"cover", contentAddress_ + "/Texture/Cover/" + game + ".png"},
        {"status", status},
        {"trainStatus", status},
        {"trainLevel", 1},
        {"timeRemaining", int(so.begun ? so.remaining : length)},
        {"whetherItCanBeTrained", true},
        {"whetherCollection", users_[user].favourites[game]},
        {"isLike", users_[user].disliked[game]},
        {"isVr", forHeadset(given.scene)},
        {"newCourseType", course.at("courseType")},
    });
    return course;
}

// Games of all kinds by turns, so that no day is all the same; when all had their turn, they come again a
// level higher. Those for a headset stay out.
std::vector<AppApi::Course> AppApi::planned(const Json& settings) const {
    std::vector<Json> kinds, games;
    for (const Json& module : settings.at("modules")) kinds.push_back(scenes(text(module, "id")));
    // Takes the first game of each kind, then the second, until the longest kind is used up. Kinds
    // a1 a2 a3 and b1 give a1 b1 a2 a3.
    for (std::size_t turn = 0;
         std::any_of(kinds.begin(), kinds.end(), [&](auto& kind) { return turn < kind.size(); }); ++turn)
        for (const Json& kind : kinds)
            if (turn < kind.size() && !forHeadset(kind[turn])) games.push_back(kind[turn]);

    std::vector<Course> courses;
    std::size_t perPage = settings.at("summary").at("courseNum");
    // At least the pages that the settings ask for, and enough for each game to come once: 12
    // games at 5 a page need 3.
    std::size_t pages =
        std::max(settings.at("pages").get<std::size_t>(), (games.size() + perPage - 1) / perPage);
    // With 5 a page, i = 7 gets the id 2-3. With 12 games, the first 12 courses have level 1, the
    // next 12 level 2, then level 3, and from i = 36 level 1 again. Progress is filed under these
    // ids, so a change to courseNum, the modules or the scene table can put another game behind an
    // old id.
    for (std::size_t i = 0; !games.empty() && i < pages * perPage; ++i)
        courses.push_back({std::to_string(i / perPage + 1) + "-" + std::to_string(i % perPage + 1),
                           games[i % games.size()], int(i / games.size() % 3) + 1});
    return courses;
}

nlohmann::json AppApi::plan(const std::string& user) {
    Json settings = dataFile("/plan"), result = settings.at("summary");
    Json& pages = result["trainModuleList"] = Json::array();
    std::vector<Course> courses = planned(settings);
    int perPage = result.at("courseNum");
    for (int first = 0; first < int(courses.size()); first += perPage) {
        // planned fills its last page completely, so the range doesn't run past the end.
        bool trained = std::all_of(courses.begin() + first, courses.begin() + first + perPage,
                                   [&](const Course& course) { return progress(user, course.id).completed; });
        int page = first / perPage + 1;
        pages.push_back({{"trainModuleId", std::to_string(page)},
                         {"trainModelConfigId", std::to_string(page)},
                         {"name", "第" + std::to_string(page) + "天"},
                         {"sort", page},
                         {"page", page},
                         {"detailedImg", ""},
                         {"whetherTrainStatus", trained}});
    }
    return result;
}

nlohmann::json AppApi::coursePage(const Json& body, const std::string& user) {
    Json settings = dataFile("/plan"), list = Json::array(), last;
    std::string page = text(body, "trainModelConfigId");
    for (const Course& course : planned(settings)) {
        // The dash keeps page 1 from taking in 10-1.
        if (!course.id.starts_with(page + "-")) continue;
        list.push_back(courseRecord(course, settings, user));
        list.back()["belongModuleId"] = page;
        // Ends as the last completed course of the page, which the redemption fields below name.
        // It stays null when there is none, and their ids are then empty.
        if (list.back()["trainStatus"] == completed) last = list.back();
    }
    return {{"trainList", list},
            {"trainModuleId", page},
            {"isCanRedemption", !last.is_null()},
            {"gameResourceId", text(last, "gameResourceId")},
            {"trainModelConfigCourseId", text(last, "trainModelConfigCourseId")}};
}

nlohmann::json AppApi::resetCard(const std::string& user) {
    Json card = dataFile("/appUser/validCardRedemption");
    int resets = users_[user].resets;
    // With 3 resets in the file and 1 used, 2 remain; the count stops at 0.
    card["dailyCanResetCount"] = std::max(card.at("dailyCanResetCount").get<int>() - resets, 0);
    card["useStarCount"] =
        card.at("useStarCount").get<int>() - resets * card.at("needUseStarCount").get<int>();
    return card;
}

nlohmann::json AppApi::modules(const std::string& user) {
    Json settings = dataFile("/plan"), list = Json::array();
    for (const Json& module : settings.at("modules")) {
        Json courses = scenes(text(module, "id"));
        // Looks under the game's name, so courses completed in the plan, filed as 1-2 and the
        // like, don't count here.
        auto used = std::count_if(courses.begin(), courses.end(), [&](const Json& scene) {
            return progress(user, text(scene, "SceneName")).completed;
        });
        if (courses.empty()) continue;
        list.push_back({{"moduleId", module.at("id")},
                        {"moduleName", module.at("name")},
                        {"whetherItCanBeTrained", true},
                        {"moduleStatus", used == long(courses.size()) ? 2 : 0},
                        {"usedCoursesNumber", used},
                        {"coursesNumber", courses.size()},
                        {"sort", list.size()}});
    }
    return {{"module", list}, {"isWindows", false}, {"isSwitch", true}};
}

// Without a module: the whole plan in one list.
nlohmann::json AppApi::courses(const Json& body, const std::string& user) {
    Json settings = dataFile("/plan"), list = Json::array();
    std::string wanted = text(body, "trainModuleId");
    for (const Json& module : settings.at("modules"))
        if (wanted.empty() || module.at("id") == wanted)
            for (const Json& scene : scenes(text(module, "id")))
                list.push_back(courseRecord({text(scene, "SceneName"), scene}, settings, user));
    return {{"course", list},
            {"difficulty0Count", list.size()},
            {"coursesNumber", list.size()},
            {"whetherOrderly", false}};
}

nlohmann::json AppApi::check(const Json& body, const std::string& user) {
    std::string game = text(body, "gameResourceId"), course = courseOf(body);
    Json found = {
        {"gameResourceId", game}, {"requestGameResourceId", game}, {"trainModelConfigCourseId", course}};
    // In these modes the course is returned as asked. Otherwise one that is begun and not
    // completed takes its place, and of several the last in the loop; requestGameResourceId keeps
    // what was asked.
    if (customModes.count(dataFile("/appUser/homeNew").value("trainingModeType", 0))) return found;
    for (const auto& [id, so] : users_[user].courses) {  // one course at a time
        if (!so.begun || so.completed) continue;
        found["trainModelConfigCourseId"] = id;
        found["gameResourceId"] = record(id, user).at("gameResourceId");
    }
    return found;
}

nlohmann::json AppApi::begin(const Json& body, const std::string& user) {
    std::string id = courseOf(body);
    // Comes first, so that an unknown id is refused before any progress is touched.
    Json course = record(id, user);
    Progress& so = progress(user, id);
    // A course left with 120 goes on with 120 and not with its full length. Beginning also clears
    // completed, so a finished course is under way again.
    if (so.begun && so.remaining > 0) course["courseTime"] = so.remaining;
    so = {true, false, course["courseTime"]};
    return course;
}

// Of the plan, or of the catalogue, where a game is its own course.
nlohmann::json AppApi::record(const std::string& id, const std::string& user) {
    // The plan is searched first. Its ids are two numbers with a dash, so a game's name falls
    // through to the catalogue.
    Json settings = dataFile("/plan");
    for (const Course& course : planned(settings))
        if (course.id == id) return courseRecord(course, settings, user);
    for (const Json& module : settings.at("modules"))
        for (const Json& scene : scenes(text(module, "id")))
            if (text(scene, "SceneName") == id) return courseRecord({id, scene}, settings, user);
    throw Refusal{refused, "没有这个课程：" + id};
}
