#pragma once
// One request to a server, and what came back. Fill in what it needs and hand it to a client:
//
//     PooledHttpWeb::PostJson({.Name = "勋章列表",
//                              .Url = HttpsConfig::FormalUrl + HttpsConfig::PetMarketMedal,
//                              .Success = {*this, [this](HttpFromConfig& answer) { show(answer.TextContent);
//                              }}});
//
// Two clients share one transport and differ in their rules. WebTaskClient: for whoever waits with co_await;
// `code` 200 alone is success, no limit in time. PooledHttpWeb: `code` 0 and 200 are, it first looks whether
// there is a network, gives up after 10 s and tries again.
#include "core/web/callback.h"
#include "engine/base/json.h"
#include "engine/draw/picture.h"
#include "engine/media/sound.h"

class AssetBundle;

struct HttpFromConfig {
    std::string Name;  // in logs and messages
    std::string AbName;
    std::string Url;          // downloads leave the address here that they were read from
    std::string ToJson = {};  // body of a post
    std::string SavePath = {};
    bool IsPopup = true;  // covers the screen meanwhile, and shows a panel when the server can't be reached
    bool inBackground = false;  // nobody has asked for it: it never covers the screen

    Callback<HttpFromConfig&> Success = {};
    Callback<HttpFromConfig&> Fail = {};
    Callback<> EventCallback = {};  // for the caller's own use, once the answer was read

    // Written by the clients.
    std::string Log = {};  // how it went
    std::string TextContent = {};
    Picture Texture2D = {};
    Sound AudioClip = {};
    std::shared_ptr<::AssetBundle> AssetBundle = {};
    Bytes Byte = {};
};

// What every answer of the app server begins with.
struct BackendDataCode {
    int code = 0;
    std::string message;
    RECORD(code, message)
};

// An answer with its payload, read as fromJson<Answer<Product>>(text).result.
template <class Result>
struct Answer {
    Result result{};
    RECORD(result)
};
