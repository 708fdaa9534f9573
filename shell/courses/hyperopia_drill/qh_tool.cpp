#include "shell/courses/hyperopia_drill/qh_tool.h"

#include <cmath>

#include "core/session/login_regist_mgr.h"
#include "core/state/local_prefs.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"

namespace courses::hyperopia_drill::QH_Tool {

namespace {
constexpr size_t longestHistory = 200;

constexpr float strokes = 5;  // across a sign of an eye chart
constexpr float radiansADegree = 0.017453292f;
constexpr float largestCentimetres = 4.363335f, largestSide = 1300;  // acuity 0.1 at three metres

struct Skin {
    const char* bundle = "请检查数据";
    float seconds = 0;
};
constexpr Skin skins[] = {{"standard", 3},     {"graph", 5},  {"fruits", 5},
                          {"alphanumeric", 5}, {"ctable", 3}, {"concavetable", 3}};

struct Level {
    const char* text = "";  // decimal acuity, and its five-point value
    float acuity = 0;
    int pictures = 0;
};
constexpr Level levels[] = {{"0.1（4.0）", 0.1f, 2}, {"0.12（4.1）", 0.12f, 2}, {"0.15（4.2）", 0.15f, 2},
                            {"0.2（4.3）", 0.2f, 3}, {"0.25（4.4）", 0.25f, 3}, {"0.3（4.5）", 0.3f, 3},
                            {"0.4（4.6）", 0.4f, 4}, {"0.5（4.7）", 0.5f, 4},   {"0.6（4.8）", 0.6f, 5},
                            {"0.8（4.9）", 0.8f, 5}, {"1.0（5.0）", 1.0f, 6},   {"1.2（5.1）", 1.2f, 6},
                            {"1.5（5.2）", 1.5f, 7}};

Skin skinAt(int index) { return index >= 0 && index < int(std::size(skins)) ? skins[index] : Skin(); }

Level levelOf(const QH_Data& record) {
    for (const Level& level : levels)
        if (record.planDropdown == level.text) return level;
    return {};
}

// Each child has a history of its own, and so have guests.
constexpr const char* unnamed = "QH_HistoryData";
std::string historyKey() { return unnamed + (GameStatic::IsLogin ? LoginRegistMgr::uid : "Guest"); }
}  // namespace

std::vector<std::string> levelTexts() {
    std::vector<std::string> texts;
    for (const Level& level : levels) texts.push_back(level.text);
    return texts;
}

std::string GetDateTime() { return dateText("MM/dd HH:mm "); }
std::string GetSkinName(int index) { return skinAt(index).bundle; }
float GetSkinTime(int index) { return skinAt(index).seconds; }
float GetEyeDate(const QH_Data& record) { return levelOf(record).acuity; }
int GeTLoadNumber(const QH_Data& record) { return levelOf(record).pictures; }

float GetDistanceDate(const std::string& text) {
    return text == "三米（大）" ? 300 : text == "二米（中）" ? 200 : 100;
}

// One stroke is seen under 1/V minutes of arc.
float GetEyeSizeTexture(const QH_Data& record) {
    const float acuity = GetEyeDate(record);
    if (acuity <= 0) return 0;
    const float stroke =
        GetDistanceDate(record.distanceDropdown) * std::tan(1 / acuity / 60 * radiansADegree);
    return stroke * strokes / largestCentimetres * largestSide;
}

std::vector<QH_Data> GetLocalPrefsData() {
    const std::string stored = LocalPrefs::GetString(historyKey());
    try {
        if (!stored.empty()) return fromJson<QH_Response>(stored).datas;
    } catch (const std::exception& damage) {
        logWarning("The drill's history can't be read: {}", damage.what());
    }
    return {};
}

void SetLocalPrefsData(std::vector<QH_Data> records) {
    for (QH_Data& older : GetLocalPrefsData())
        if (records.size() < longestHistory) records.push_back(std::move(older));
    LocalPrefs::SetString(historyKey(), toJson(QH_Response{std::move(records)}));
}

void forgetHistory() { LocalPrefs::DeleteKey(historyKey()); }

void claimOldHistory() {
    if (!LocalPrefs::HasKey(unnamed) || historyKey() == unnamed) return;
    std::vector<QH_Data> newer = GetLocalPrefsData();
    LocalPrefs::SetString(historyKey(), LocalPrefs::GetString(unnamed));
    LocalPrefs::DeleteKey(unnamed);
    SetLocalPrefsData(std::move(newer));
}

}  // namespace courses::hyperopia_drill::QH_Tool
