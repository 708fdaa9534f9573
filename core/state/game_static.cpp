#include "core/state/game_static.h"

#include "engine/base/folders.h"

std::string GameStatic::User_token, GameStatic::User_phone;
std::string GameStatic::AddWeCom = "https://127.0.0.1:" + std::to_string(localServerPort()) + "/teacher";
std::string GameStatic::AddWeComImg;
std::string GameStatic::GameTrainScore = "0";
std::string GameStatic::RasterCNName;
std::shared_ptr<const EducationCourseConfig::Course> GameStatic::Course;
std::string GameStatic::PackageName;
std::string GameStatic::WebPageUrl;
std::string GameStatic::SkinType;
std::string GameStatic::TimeType = "default";
std::string GameStatic::TaskAudio;
