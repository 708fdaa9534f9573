#pragma once
// What the screens that show a course as a web page share.
#include "core/web/https_config.h"
#include "engine/media/web_view.h"
#include "host/hot_update_controller.h"
#include "host/training/hu_coutse_train.h"

namespace courses {

// An address that begins with a slash lies on the app server.
inline std::string wholeAddress(const std::string& url) {
    return url.starts_with('/') ? HttpsConfig::FormalUrl + url : url;
}

inline bool asksToClose(const WebMessage& message) {
    return message.path == "action" && message.argument("key").find("000") != std::string::npos;
}

// Ends the training state and returns to whoever opened the screen.
inline void leaveWebScreen() {
    if (!HotUpdateController::Instance) return;
    if (HUCoutseTrain::Instance->inCourse()) HUCoutseTrain::Instance->CloseEnlightenment();
    else HotUpdateController::Instance->leaveTo(GameStatic::PackageName);
}

}  // namespace courses
