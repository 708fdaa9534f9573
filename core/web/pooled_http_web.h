#pragma once
// Requests that report by their callbacks; co_await gives the request back, see WebTaskClient.
#include "core/web/http_from_config.h"
#include "engine/world/routine.h"

struct PooledHttpWeb {
    static bool IsNetworkReachability(bool tellsTheUser = true);

    static Task<HttpFromConfig> PostJson(HttpFromConfig request);  // with the user's token
    static Task<HttpFromConfig> GetDate(HttpFromConfig request);   // any address, into TextContent

    // Downloads into SavePath, which is complete when they succeed and not there when they fail.
    static Task<HttpFromConfig> GetTxtDate(HttpFromConfig request);      // TextContent too
    static Task<HttpFromConfig> GetTextureDate(HttpFromConfig request);  // Texture2D; SavePath may be empty
    static Task<HttpFromConfig> DownFileDate(HttpFromConfig request);
};
