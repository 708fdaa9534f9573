#pragma once
// What the home page asks and is told.
#include <string>
#include <vector>

#include "engine/base/json.h"

namespace home::home {

namespace HomePageConfig {
struct LimitedActivity {
    std::string id, title;
    std::string titleImg;  // a picture, like popupImg
    std::string jumpUrl;   // what a tap does
    int whetherPopup = 0;  // 1: also as a full-screen pop-up
    int popupType = 0;     // how often
    std::string popupImg;
    RECORD(id, title, titleImg, jumpUrl, whetherPopup, popupType, popupImg)
};

struct HomePageResult {
    int trainingModeType = 0;
    float nextRemainSecond = 0;  // until the next round of training
    bool nextRoundTrain = false;
    std::string nickName, userAvatar;
    int trainingStats = 0;
    bool isWearMedal = false;
    bool whereUploadVision = false;  // the user has told about their eyes
    std::string wearMedalAnimation, wearMedal;
    std::string teacherQrCodeImg, teacherQrCode;
    std::string beckonImg;                 // the pet
    std::string whetherOpenSoftwareMusic;  // "1": the app's music is on
    std::string softwareMusic;
    std::string uid;
    int androidVersion = 0;  // the newest one
    std::string modelName3d;
    std::vector<LimitedActivity> limitedActivityList;
    RECORD(trainingModeType, nextRemainSecond, nextRoundTrain, nickName, userAvatar, trainingStats,
           isWearMedal, whereUploadVision, wearMedalAnimation, wearMedal, teacherQrCodeImg, teacherQrCode,
           beckonImg, whetherOpenSoftwareMusic, softwareMusic, uid, androidVersion, modelName3d,
           limitedActivityList)
};

struct VisionQwSendPlugin {
    std::string amblyopiaType, age, sex;
    RECORD(amblyopiaType, age, sex)
};
}  // namespace HomePageConfig

}  // namespace home::home
