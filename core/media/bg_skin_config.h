/*
 * Plain records for skins and their attributes, where a BgSkinResult holds two lists of
 * AttributeList. RECORD names the fields a second time, so a new or renamed field has to change in
 * both places.
 */
#pragma once
// The pet park's surroundings, as the server describes them.
#include "core/state/game_static.h"
#include "engine/base/json.h"

namespace BgSkinConfig {
struct BgSkinPlugin {
    std::string sceneType, skinType;
    RECORD(sceneType, skinType)
};

struct AttributeList {
    std::string id, createBy, createTime, updateBy, updateTime, sysOrgCode, skinId, name, nameValue,
        animation, img, level, timeType;
    RECORD(id, createBy, createTime, updateBy, updateTime, sysOrgCode, skinId, name, nameValue, animation,
           img, level, timeType)
};
struct BgSkinResult {
    std::string skinType;
    std::vector<AttributeList> attributeList, petAttributeList;
    std::string timeType;
    // A number here but text in AttributeList, so the two can't be compared directly.
    int64_t skinId = 0;
    RECORD(skinType, attributeList, petAttributeList, timeType, skinId)
};
}  // namespace BgSkinConfig
