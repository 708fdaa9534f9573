#include "host/requests/module_port_controller.h"

#include "core/session/module_manager.h"
#include "host/requests/hot_port_controller.h"
#include "host/requests/training_post.h"

using namespace ModuleConfig;

void ModulePortController::PostCourse(const ClassPlugin& plugin, Callback<> then) {
    HotPortController::catchUp({*this, [=, this] {
                                    post(*this, "获取课程\n", HttpsConfig::Course, plugin, then,
                                         &ModuleManager::InitCourse);
                                }});
}

void ModulePortController::PostGameDescription(const GameDescriptionPlugin& plugin, Callback<> then) {
    post(*this, "获取游戏说明\n", HttpsConfig::GameDescription, plugin, then,
         &GameDescribeManager::InitGameDescri);
}

void ModulePortController::PostAwaitChangeCourseList(const AwaitChangeCourseListPlugin& plugin,
                                                     Callback<> then) {
    post(*this, "获取待更换课程列表\n", HttpsConfig::AwaitChangeCourseList, plugin, then,
         &ModuleManager::InitAwaitChangeCourseList);
}

void ModulePortController::PostChangeCourse(const ChangeCoursePlugin& plugin, Callback<> then) {
    post(*this, "获取更换课程\n", HttpsConfig::ChangeCourse, plugin, then);
}

void ModulePortController::PostCheckCurrentGameResource(const CheckCurrentGameResourcePlugin& plugin,
                                                        Callback<> then) {
    HotPortController::catchUp({*this, [=, this] {
                                    post(*this, "检测当前使用课程\n", HttpsConfig::CheckCurrentGameResource,
                                         plugin, then, &ModuleManager::InitCheckCurrentGameResource);
                                }});
}
