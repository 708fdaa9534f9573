#pragma once
// What was fetched for the screens of this run, by its address.
#include <map>
#include <string>

#include "core/state/singletons.h"
#include "engine/base/log.h"
#include "engine/draw/picture.h"
#include "engine/media/sound.h"

template <class Media>
class MediaCache {
public:
    bool ContainsKey(const std::string& url) const { return kept.contains(url); }
    const Media& GetTexture(const std::string& url) const { return kept.at(url); }  // sounds too

protected:
    void add(const std::string& url, const Media& media) {  // the first one stays
        if (!kept.try_emplace(url, media).second) logInfo("已检查出相同图片地址:\n{}", url);
    }
    std::map<std::string, Media> kept;
};

// Clearing lets go of them; what is still shown stays until it no longer is.
class TextureDataManager : public Singleton<TextureDataManager>, public MediaCache<Picture> {
public:
    void AddTexture(const std::string& url, const Picture& picture) { add(url, picture); }
    void ClearTexture(const std::string& url) { kept.erase(url); }
    void ClearTexture() { kept.clear(); }
};

class AudioDataManager : public Singleton<AudioDataManager>, public MediaCache<Sound> {
public:
    void AddAudio(const std::string& url, const Sound& clip) { add(url, clip); }
    void ClearAudio() { kept.clear(); }
};
