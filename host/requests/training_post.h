#pragma once
#include "core/web/https_config.h"
#include "core/web/web_task_client.h"

inline Task<HttpFromConfig> postPlugin(const char* name, const char* path, std::string json, bool isPopup,
                                       Callback<HttpFromConfig&> success) {
    return WebTaskClient::PostJson({.Name = name,
                                    .Url = HttpsConfig::FormalUrl + path,
                                    .ToJson = std::move(json),
                                    .IsPopup = isPopup,
                                    .Success = std::move(success)});
}

// A request of the training API, with the plugin as its body. A good answer is stored, then `then` runs;
// after a failure neither happens.
//
//     post(*this, "获取课程\n", HttpsConfig::Course, plugin, then, &ModuleManager::InitCourse);
template <class Plugin, class Manager>
Task<HttpFromConfig> post(Component& owner, const char* name, const char* path, const Plugin& plugin,
                          Callback<> then, void (Manager::*store)(const std::string& answer),
                          bool isPopup = true) {
    return postPlugin(name, path, toJson(plugin), isPopup,
                      {owner, [=](HttpFromConfig& answer) {
                           (Manager::GetInstance().*store)(answer.TextContent);
                           then();
                       }});
}

template <class Plugin>
void post(Component& owner, const char* name, const char* path, const Plugin& plugin, Callback<> then,
          bool isPopup = true) {
    postPlugin(name, path, toJson(plugin), isPopup, {owner, [=](HttpFromConfig&) { then(); }});
}
