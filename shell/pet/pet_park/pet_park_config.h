#pragma once
// What the pet parks ask and are told.
#include "core/media/bg_skin_config.h"
#include "core/session/education_course_config.h"
#include "core/web/http_from_config.h"

namespace pet::pet_park {

namespace UpdateUserInfoConfig {
struct UpdateUserInfo {
    int type = 0;
    std::string value;
    RECORD(type, value)
};
}  // namespace UpdateUserInfoConfig

namespace PetParkConfig {
struct InteractionPlugin {
    std::string interactionType;  // "eat", "clean" or "play"
    RECORD(interactionType)
};
struct GoOtherUidInteractPlugin {
    std::string byCallOnUid, interactionType;
    RECORD(byCallOnUid, interactionType)
};
struct SayHelloPlugin {
    std::string byCallUid, sayHelloContentId;
    RECORD(byCallUid, sayHelloContentId)
};
struct CollectHeartsPlugin {
    std::string interactionRecordId;
    RECORD(interactionRecordId)
};
struct SkinListPlugin {
    std::string sceneType, skinType;
    RECORD(sceneType, skinType)
};
struct ChangeSkinPlugin {
    std::string skinId;
    RECORD(skinId)
};

struct ParkLevelInformationResult {
    bool todayWhetherOneRoundTrain = false;  // until then everything is locked
    int todayVisitCount = 0, todayCleanCount = 0, todayIntimacyCount = 0, todayFeedCount = 0;  // what is left
    int rank = 0;
    int currentLove = 0, superiorLove = 0;  // hearts so far, and those of the next level
    std::string nickName;
    std::optional<EducationCourseConfig::Course> course;
    RECORD(todayWhetherOneRoundTrain, todayVisitCount, todayCleanCount, rank, currentLove, todayIntimacyCount,
           todayFeedCount, superiorLove, nickName, course)
};
using ParkLevelInformationData = Answer<ParkLevelInformationResult>;

// The park to visit. Its owner's phone number comes along, and is not even read.
struct HelloContentCallOnIdResult {
    std::string byCallUid, sayHelloContentId, sayHelloContent, byCallNickName, byCallName, byCallRank;
    std::vector<BgSkinConfig::AttributeList> petSkinItemList, bgSkinItemList;
    BgSkinConfig::AttributeList bgSkin;
    RECORD(byCallUid, sayHelloContentId, sayHelloContent, byCallNickName, byCallName, byCallRank,
           petSkinItemList, bgSkinItemList, bgSkin)
};
using HelloContentCallOnIdData = Answer<HelloContentCallOnIdResult>;

struct SayHelloList {
    std::string id, createBy, createTime, updateBy, updateTime, sysOrgCode;
    std::string sayHelloUidId, sayHelloUidName, bySayHelloUidId, helloContent;
    RECORD(id, createBy, createTime, updateBy, updateTime, sysOrgCode, sayHelloUidId, sayHelloUidName,
           bySayHelloUidId, helloContent)
};
struct SayHelloListResult {
    std::vector<SayHelloList> list;
    RECORD(list)
};
using SayHelloListData = Answer<SayHelloListResult>;

// A heart that waits to be collected.
struct LoveList {
    std::string id, createBy, createTime, updateBy, updateTime, sysOrgCode, uid, interactionType;
    int loveNum = 0;
    bool whetherCollect = false;
    RECORD(id, createBy, createTime, updateBy, updateTime, sysOrgCode, uid, interactionType, loveNum,
           whetherCollect)
};
struct LoveListResult {
    std::vector<LoveList> list;
    RECORD(list)
};
using LoveListData = Answer<LoveListResult>;

struct SkinList {
    std::string nameValue, img;  // a vector animation
    std::string skinType;
    bool whetherUnlocked = false;
    std::string sceneType, level, skinName, skinPreviewImage, skinId, skinItemId;
    RECORD(nameValue, img, skinType, whetherUnlocked, sceneType, level, skinName, skinPreviewImage, skinId,
           skinItemId)
};
struct SkinListResult {
    std::vector<SkinList> list;
    RECORD(list)
};
using SkinListData = Answer<SkinListResult>;

struct Model3DResult {
    std::string modelName3d, android3d, ios3d, windows3d, webPage3d;
    RECORD(modelName3d, android3d, ios3d, windows3d, webPage3d)
};
using ThreeDConfiguration = Answer<Model3DResult>;
}  // namespace PetParkConfig

}  // namespace pet::pet_park
