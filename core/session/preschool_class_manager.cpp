#include "core/session/preschool_class_manager.h"

#include "core/state/game_static.h"
#include "core/web/http_from_config.h"
#include "engine/base/log.h"

void PreschoolClassManager::InitPreschoolClassroom(const std::string& json) {
    PreschoolClassroomResult = fromJson<Answer<PreschoolClassConfig::PreschoolClassroomResult>>(json).result;
    GameStatic::RasterCNName = PreschoolClassroomResult.gratingResourceName;
    logWarning("光栅中文名:{}", GameStatic::RasterCNName);
}
