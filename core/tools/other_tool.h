#pragma once
// What screens and games ask of the app around them.
#include <string>

#include "core/state/game_static.h"
#include "engine/world/ref.h"

class Object;

struct OtherTool {
    static void WarningTip(const std::string& tip);  // a toast; it is logged too

    // At game over: keeps the best score of this scene and gives it as text, for "历史最佳：{0}".
    static std::string HistoryScore(int newScore);
    static void SendScoresMessage(std::string score) { GameStatic::GameTrainScore = std::move(score); }

    // Whether a user is logged in. If not, it says so and opens the login.
    static bool IsBackLoginRegist();
    static bool IsHandheld();  // a phone that fits into a headset

    // A copy of one of the app's own templates: PathStatic::LocalPath::System + "Startup". Empty when there
    // is none.
    static Ref<Object> Instantiate(const std::string& path, Ref<Object> parent);
    static void RemoveTweens();                   // ends all but the host's own
    static void VideoPlayerVolume(bool isPause);  // pauses or resumes every video

    // Downloaded files lie in the folder of their kind, under the last part of their address. Where that
    // can't be a file's name, savePath is empty and nothing is kept.
    static bool IsFileExists(const std::string& url, DownloadFileType fileType, std::string& savePath);
    static std::string GetPlatSavePath(const std::string& savePath) { return "file://" + savePath; }

    // The content server's address: the main one for the first try, the other one after a failure.
    static const std::string& ReturnMainOfPairUrl(bool isFirstTry);
};
