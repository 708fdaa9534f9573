#pragma once
// The tables, the sizes and the stored history of the hyperopia drill.
#include "engine/base/json.h"

namespace courses::hyperopia_drill {

// What happened on one level of one drill. The choices stand as their captions.
struct QH_Data {
    std::string versionDropdown, distanceDropdown, planDropdown, eyeDropdown, eyeDistanceDropdown;
    int textureCount = 0, trueCount = 0, falseCount = 0;
    std::string dateTime = "录入时间出错";
    RECORD(versionDropdown, distanceDropdown, planDropdown, eyeDropdown, eyeDistanceDropdown, textureCount,
           trueCount, falseCount, dateTime)
};

struct QH_Response {
    std::vector<QH_Data> datas;
    RECORD(datas)
};

namespace QH_Tool {
std::vector<std::string> levelTexts();  // from the largest pictures to the smallest

std::string GetDateTime();
std::string GetSkinName(int index);              // of its bundle
float GetSkinTime(int index);                    // seconds a picture
float GetDistanceDate(const std::string& text);  // centimetres
float GetEyeDate(const QH_Data& record);         // decimal acuity
int GeTLoadNumber(const QH_Data& record);        // pictures on its level
float GetEyeSizeTexture(const QH_Data& record);  // side of a picture

// The history of whoever is logged in.
std::vector<QH_Data> GetLocalPrefsData();  // the newest first
void SetLocalPrefsData(std::vector<QH_Data> records);
void forgetHistory();
void claimOldHistory();  // from before there were names
}  // namespace QH_Tool

}  // namespace courses::hyperopia_drill
