#pragma once
// Requests to wait for. They end after their callbacks and give the request back; what it asked for is empty
// when it failed:
//     Picture cover = (co_await WebTaskClient::GetTexture({.Name = "封面", .Url = address})).Texture2D;
#include <map>

#include "core/state/game_static.h"
#include "core/web/http_from_config.h"
#include "engine/world/routine.h"

struct WebTaskClient {
    static Task<HttpFromConfig> PostJson(HttpFromConfig request);  // with the user's token

    static Task<HttpFromConfig> Get(HttpFromConfig request);
    static Task<HttpFromConfig> GetWithParams(HttpFromConfig request,
                                              std::map<std::string, std::string> parameters);
    static Task<> PostForm(HttpFromConfig request, std::vector<std::pair<std::string, std::string>> fields);

    // From the content server, or from the device if it was fetched before.
    static Task<HttpFromConfig> GetText(HttpFromConfig request);           // TextContent
    static Task<HttpFromConfig> GetAnimationText(HttpFromConfig request);  // TextContent, if it can be played
    static Task<HttpFromConfig> GetTexture(HttpFromConfig request);        // Texture2D
    static Task<HttpFromConfig> GetTextureGif(HttpFromConfig request);     // Byte
    static Task<HttpFromConfig> GetAudioClip(HttpFromConfig request);      // AudioClip
    static Task<HttpFromConfig> GetAssetBundle(HttpFromConfig request);    // AssetBundle

    // Fetches bundles ahead of their use, one after another.
    static Task<> GetAssetBundleList(std::string downloadUrl, std::vector<std::string> abNames);
    // Where to read it: "file://…", or the same address when it can't be kept.
    static Task<std::string> GetLocalFile(std::string url, DownloadFileType fileType);
    static Task<bool> DownloadFile(std::string url, std::string savePath);
};
