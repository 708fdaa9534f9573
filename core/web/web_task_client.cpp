#include "core/web/web_task_client.h"

#include "core/media/asset_bundle.h"
#include "core/media/file_on_trial.h"
#include "core/state/game_const.h"
#include "core/state/host_services.h"
#include "core/tools/other_tool.h"
#include "core/web/web_parts.h"
#include "engine/base/files.h"
#include "engine/base/hash.h"
#include "engine/draw/picture_files.h"
#include "engine/media/lottie_check.h"
#include "engine/world/background.h"

namespace {
const char* outcome(const HttpAnswer& answer) {
    switch (answer.state) {
        case HttpState::done:
            return GameConst::WebProtocolError;
        case HttpState::unreadable:
        case HttpState::notStored:
            return GameConst::WebDataProcessingError;
        case HttpState::cancelled:
            return GameConst::WebNull;
        default:
            return GameConst::WebConnectionError;
    }
}

std::string describe(const HttpAnswer& answer, const HttpFromConfig& request) {
    std::string how = answer.ok() ? GameConst::WebSuccess + withoutSecrets(request.Url) : outcome(answer);
    return formatText("Code:{0},Info:{1}{2}", answer.status, request.Name, how);
}

// Hands the answer on. What throws here is not what the caller expected, and counts as a failure.
void take(const HttpAnswer& answer, HttpFromConfig& request) {
    BackendDataCode envelope = readEnvelope(answer.body);
    if (envelope.code == 401) {
        if (Services::panels) Services::panels->OpenLoginExpired();
    } else if (envelope.code == 200) {
        request.TextContent = answer.body;
        request.Success(request);
    } else {
        request.Fail(request);
        OtherTool::WarningTip(envelope.message);
    }
}

void fail(const HttpAnswer& answer, const std::string& reason, HttpFromConfig& request) {
    logError("{0}请求失败:{1}", request.Name, withoutSecrets(reason));
    request.Log = describe(answer, request);
    request.TextContent.clear();
    request.Fail(request);
    if (answer.status == 401) {
        if (Services::panels) Services::panels->OpenLoginExpired();
    } else if (request.IsPopup) {
        if (Services::panels) Services::panels->OpenDataHttpFail();
        OtherTool::WarningTip(request.Log);
    }
}

// How the typed downloads differ: where their files lie, and what becomes of the bytes.
struct Kind {
    DownloadFileType folder;
    const char* failure;
    Task<bool> (*load)(Bytes bytes, HttpFromConfig& request);
};

Task<HttpFromConfig> get(HttpFromConfig request, Kind kind) {
    std::string address = request.Url, file;
    std::string reason;
    // A file on the device that can't be read is fetched anew, once.
    for (bool again = true; again;) {
        again = OtherTool::IsFileExists(address, kind.folder, file);
        request.Url = co_await WebTaskClient::GetLocalFile(address, kind.folder);
        HttpAnswer answer = co_await fetch({request.Url});
        reason = answer.error;
        FileOnTrial trial(request.Url != address ? file : "");
        if (answer.ok()) {
            request.Log = describe(answer, request);
            if (co_await kind.load(Bytes(answer.body.begin(), answer.body.end()), request)) {
                request.Success(request);
                co_return request;
            }
            reason = "unreadable";
        }
        trial.keepIf(false);
        again = again && !fileExists(file);  // a locked folder keeps it for ever
    }
    logError(kind.failure, withoutSecrets(request.Url), withoutSecrets(reason));
    request.Fail(request);
    co_return request;
}
}  // namespace

Task<HttpFromConfig> WebTaskClient::PostJson(HttpFromConfig request) {
    UserWaits waiting(request);
    HttpRequest post = appPost(request);
    post.totalLimit = patience.with(post.url).waiting;
    HttpAnswer answer = co_await fetch(std::move(post));
    std::string reason = answer.error;
    if (answer.ok()) {
        logWarning("{}{}", request.Name, withoutSecrets(answer.body));
        request.Log = describe(answer, request);
        try {
            take(answer, request);
            co_return request;
        } catch (const std::exception& error) {
            reason = error.what();
        }
    }
    fail(answer, reason, request);
    co_return request;
}

Task<HttpFromConfig> WebTaskClient::Get(HttpFromConfig request) {
    HttpAnswer answer = co_await fetch({request.Url});
    request.Log = describe(answer, request);
    if (answer.ok()) {
        request.TextContent = std::move(answer.body);
        request.Success(request);
    } else {
        logError("{0}请求失败:{1}", request.Name, withoutSecrets(answer.error));
        request.Fail(request);
    }
    co_return request;
}

Task<HttpFromConfig> WebTaskClient::GetWithParams(HttpFromConfig request,
                                                  std::map<std::string, std::string> parameters) {
    request.Url += '?';
    for (const auto& [name, value] : parameters) {
        if (request.Url.back() != '?') request.Url += '&';
        request.Url += name + "=" + urlEncoded(value);
    }
    return Get(std::move(request));
}

Task<> WebTaskClient::PostForm(HttpFromConfig request,
                               std::vector<std::pair<std::string, std::string>> fields) {
    HttpAnswer answer = co_await fetch(postForm(request.Url, fields));
    if (!answer.ok()) throw std::runtime_error("POST请求失败: " + answer.error + "\nURL: " + request.Url);
}

Task<bool> WebTaskClient::DownloadFile(std::string url, std::string savePath) {
    HttpRequest request{url};
    request.file = savePath;
    HttpAnswer answer = co_await download(std::move(request));
    if (!answer.ok())
        logError("地址{0}\n下载文件失败:{1}", withoutSecrets(url), withoutSecrets(answer.error));
    co_return answer.ok();
}

Task<std::string> WebTaskClient::GetLocalFile(std::string url, DownloadFileType fileType) {
    std::string file;
    if (OtherTool::IsFileExists(url, fileType, file)) co_return OtherTool::GetPlatSavePath(file);
    if (!file.empty() && co_await DownloadFile(url, file)) co_return OtherTool::GetPlatSavePath(file);
    co_return url;
}

Task<HttpFromConfig> WebTaskClient::GetText(HttpFromConfig request) {
    return get(std::move(request), {DownloadFileType::TEXTFILE, "地址{0}\n下载文本文件失败:{1}",
                                    [](Bytes bytes, HttpFromConfig& request) -> Task<bool> {
                                        std::string text(bytes.begin(), bytes.end());
                                        if (isWebPage(text)) co_return false;
                                        request.TextContent = std::move(text);
                                        co_return true;
                                    }});
}

Task<HttpFromConfig> WebTaskClient::GetAnimationText(HttpFromConfig request) {
    return get(std::move(request), {DownloadFileType::TEXTFILE, "地址{0}\n下载文本文件失败:{1}",
                                    [](Bytes bytes, HttpFromConfig& request) -> Task<bool> {
                                        std::string json(bytes.begin(), bytes.end());
                                        if (!co_await inBackground([json] { return isSoundLottie(json); }))
                                            co_return false;
                                        request.TextContent = std::move(json);
                                        co_return true;
                                    }});
}

Task<HttpFromConfig> WebTaskClient::GetTexture(HttpFromConfig request) {
    return get(std::move(request), {DownloadFileType::TEXTUREFILE, "地址{0}\n下载贴图文件失败:{1}",
                                    [](Bytes bytes, HttpFromConfig& request) -> Task<bool> {
                                        request.Texture2D = co_await inBackground(
                                            [bytes = std::move(bytes), name = request.Name] {
                                                return pictureFromFile(bytes, name);
                                            });
                                        co_return bool(request.Texture2D);
                                    }});
}

Task<HttpFromConfig> WebTaskClient::GetTextureGif(HttpFromConfig request) {
    return get(std::move(request), {DownloadFileType::TEXTUREFILE, "地址{0}\n下载贴图文件失败:{1}",
                                    [](Bytes bytes, HttpFromConfig& request) -> Task<bool> {
                                        request.Byte = std::move(bytes);
                                        co_return true;
                                    }});
}

Task<HttpFromConfig> WebTaskClient::GetAudioClip(HttpFromConfig request) {
    return get(std::move(request), {DownloadFileType::AUDIOFILE, "地址{0}\n下载音频文件失败:{1}",
                                    [](Bytes, HttpFromConfig& request) -> Task<bool> {
                                        logWarning("下载音频文件:{}", withoutSecrets(request.Url));
                                        if (!request.Url.starts_with("file://")) co_return false;
                                        request.AudioClip = co_await openSound(request.Url.substr(7));
                                        co_return bool(request.AudioClip);
                                    }});
}

Task<HttpFromConfig> WebTaskClient::GetAssetBundle(HttpFromConfig request) {
    return get(std::move(request), {DownloadFileType::ASSETBUNDLE, "地址{0}\n下载AssetBundle包失败:{1}",
                                    [](Bytes bytes, HttpFromConfig& request) -> Task<bool> {
                                        request.AssetBundle = co_await inBackground(
                                            [bytes = std::move(bytes)] { return AssetBundle::read(bytes); });
                                        if (request.AssetBundle && request.Url.starts_with("file://"))
                                            request.AssetBundle->keptAs = request.Url.substr(7);
                                        co_return request.AssetBundle != nullptr;
                                    }});
}

Task<> WebTaskClient::GetAssetBundleList(std::string downloadUrl, std::vector<std::string> abNames) {
    for (const std::string& name : abNames)
        co_await GetLocalFile(downloadUrl + name, DownloadFileType::ASSETBUNDLE);
}
