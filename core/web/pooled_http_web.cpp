#include "core/web/pooled_http_web.h"

#include "core/media/file_on_trial.h"
#include "core/state/host_services.h"
#include "core/tools/other_tool.h"
#include "core/web/https_config.h"
#include "core/web/web_parts.h"
#include "engine/base/files.h"
#include "engine/draw/picture_files.h"
#include "engine/world/background.h"

namespace {
void limit(HttpRequest& request) {
    request.connectLimit = request.totalLimit = patience.with(request.url).pooled;
    request.retries = 2;
}

std::string describe(const HttpAnswer& answer, const HttpFromConfig& request) {
    auto outcome = [&] {
        switch (answer.state) {
            case HttpState::done:
                return "请求顺利完成";
            case HttpState::cancelled:
                return "客户端已取消该请求";
            case HttpState::connectTimeout:
                return "与服务器的连接超时";
            case HttpState::timeout:
                return "请求未在指定时间内完成";
            default:
                return "请求执行过程中出现意外错误";
        }
    };
    return "Info:" + request.Name + "\nMeg:" + outcome();
}

HttpFromConfig fail(const std::string& reason, HttpFromConfig& request) {
    logError("{0}\n{1}", request.Log, withoutSecrets(reason));
    request.TextContent.clear();
    request.Fail(request);
    return std::move(request);
}

void take(const HttpAnswer& answer, HttpFromConfig& request) {
    if (answer.state != HttpState::done) {
        logError("{0}\n{1}", request.Log, withoutSecrets(answer.error));
        OtherTool::WarningTip(request.Log);
        request.Fail(request);
        if (request.IsPopup && Services::panels) Services::panels->OpenDataHttpFail();
        return;
    }
    BackendDataCode envelope{401};
    if (answer.status != 401) {
        logWarning("{}\n{}", request.Name, withoutSecrets(answer.body));
        try {
            envelope = readEnvelope(answer.body);
            if (envelope.code == 0 || envelope.code == 200) {
                request.TextContent = answer.body;
                return request.Success(request);
            }
        } catch (const std::exception& error) {  // an error page, or not what the caller expected
            fail(error.what(), request);
            // Or the child would wait in front of an empty page, or tap again and again.
            if (request.IsPopup && !request.inBackground) OtherTool::WarningTip("服务器开小差了\n请稍后再试");
            return;
        }
    }
    if (envelope.code == 401) {
        if (Services::panels) Services::panels->OpenLoginExpired();
        return;
    }
    request.Fail(request);
    OtherTool::WarningTip(envelope.message);
}

// A download into SavePath, if there is one.
Task<HttpAnswer> fetchFile(HttpRequest get, const HttpFromConfig& request) {
    get.url = request.Url;
    get.file = request.SavePath;
    if (get.file.empty()) co_return co_await fetch(std::move(get));
    co_return co_await download(std::move(get));
}

// What is small enough is shown from memory when the disk is full. Then SavePath is emptied.
Task<HttpAnswer> fetchSmallFile(HttpRequest get, HttpFromConfig& request) {
    HttpAnswer answer = co_await fetchFile(get, request);
    if (answer.state != HttpState::notStored) co_return answer;
    logError("{}: {}", request.SavePath, answer.error);
    request.SavePath.clear();
    co_return co_await fetchFile(get, request);
}
}  // namespace

bool PooledHttpWeb::IsNetworkReachability(bool tellsTheUser) {
    if (http().reachable(HttpsConfig::FormalUrl)) return true;
    logError("检测设备没有网络连接！");
    if (tellsTheUser && Services::panels) Services::panels->OpenNotReachable();
    return false;
}

Task<HttpFromConfig> PooledHttpWeb::PostJson(HttpFromConfig request) {
    if (!IsNetworkReachability(request.IsPopup)) co_return request;
    UserWaits waiting(request);
    HttpRequest post = appPost(request);
    limit(post);
    HttpAnswer answer = co_await fetch(std::move(post));
    request.Log = describe(answer, request);
    take(answer, request);
    co_return request;
}

Task<HttpFromConfig> PooledHttpWeb::GetDate(HttpFromConfig request) {
    if (!IsNetworkReachability(request.IsPopup)) co_return request;
    HttpRequest get{request.Url};
    limit(get);
    HttpAnswer answer = co_await fetch(std::move(get));
    request.Log = describe(answer, request);
    if (answer.state != HttpState::done) co_return fail(answer.error, request);
    logWarning("{}\n{}", request.Name, withoutSecrets(answer.body));
    request.TextContent = std::move(answer.body);
    request.Success(request);
    co_return request;
}

Task<HttpFromConfig> PooledHttpWeb::GetTxtDate(HttpFromConfig request) {
    HttpRequest get;
    limit(get);
    HttpAnswer answer = co_await fetchSmallFile(get, request);
    request.Log = describe(answer, request);
    if (!answer.ok()) co_return fail(answer.error, request);
    FileOnTrial trial(request.SavePath);
    request.TextContent = request.SavePath.empty() ? std::move(answer.body) : readText(request.SavePath);
    if (!trial.keepIf(!isWebPage(request.TextContent))) co_return fail("a web page", request);
    logWarning("{}\n{}", request.Name, withoutSecrets(request.TextContent));
    request.Success(request);
    co_return request;
}

Task<HttpFromConfig> PooledHttpWeb::GetTextureDate(HttpFromConfig request) {
    HttpRequest get;
    limit(get);
    get.largestBody = 5 << 20;
    HttpAnswer answer = co_await fetchSmallFile(get, request);
    request.Log = describe(answer, request);
    if (!answer.ok()) co_return fail(answer.error, request);
    FileOnTrial trial(request.SavePath);
    Picture picture =
        co_await inBackground([path = request.SavePath, name = request.Name, body = std::move(answer.body)] {
            return pictureFromFile(path.empty() ? Bytes(body.begin(), body.end()) : readBytes(path), name);
        });
    if (!trial.keepIf(bool(picture))) co_return fail("not a picture", request);
    request.Texture2D = picture;
    request.Success(request);
    co_return request;
}

Task<HttpFromConfig> PooledHttpWeb::DownFileDate(HttpFromConfig request) {
    HttpRequest get;
    get.retries = 1;
    HttpAnswer answer = co_await fetchFile(get, request);
    request.Log = describe(answer, request);
    if (!answer.ok()) co_return fail(answer.error, request);
    request.Success(request);
    logWarning("下载请求结束处理:{}", request.Name);
    co_return request;
}
