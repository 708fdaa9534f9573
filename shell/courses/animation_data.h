#pragma once
// The series of the animation theatre, and where they and the short videos lie.
#include "core/web/https_config.h"
#include "engine/base/json.h"
#include "engine/world/content.h"

namespace courses {

struct AnimationSeason {
    std::string ChineseName, SeasonName;  // on the screen; its folder
    int EpisodeNumber = 0;                // its files are 1.mp4, 2.mp4 and so on
    RECORD(ChineseName, SeasonName, EpisodeNumber)
};

struct AnimationConfig {
    std::string ChineseName, AnimationName;  // on the screen; its folder
    std::vector<AnimationSeason> animationSeason;
    RECORD(ChineseName, AnimationName, animationSeason)
};

struct AnimationFilm {
    std::string ChineseName;
    std::string SceneName;  // of the course that shows it
    std::string FileUrl;    // its folder, ending in "/"
    int EpisodeNumber = 0;
    RECORD(ChineseName, SceneName, FileUrl, EpisodeNumber)
};

struct AnimationData {
    std::vector<AnimationConfig> animationConfigs;
    std::vector<AnimationFilm> AnimationFilms;
    std::string AnimationUrl, ShortVideoUrl;  // empty: on the content server
    RECORD(animationConfigs, AnimationFilms, AnimationUrl, ShortVideoUrl)

    std::string animations() const {
        return AnimationUrl.empty() ? HttpsConfig::ResourceUrl + "/donghua/" : AnimationUrl;
    }
    std::string shortVideos() const {
        return ShortVideoUrl.empty() ? HttpsConfig::ResourceUrl + "/VideoPlayer/ShortVideo/" : ShortVideoUrl;
    }
};

}  // namespace courses
