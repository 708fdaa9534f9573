#include "core/media/url_loaders.h"

#include "core/media/file_on_trial.h"
#include "core/media/media_caches.h"
#include "core/tools/other_tool.h"
#include "core/web/https_config.h"
#include "core/web/pooled_http_web.h"
#include "core/web/web_task_client.h"
#include "engine/base/files.h"
#include "engine/draw/picture_files.h"
#include "engine/media/animated_picture.h"
#include "engine/ui/parts/takes_input.h"
#include "engine/world/background.h"

namespace {
// For the tools the content server is a folder. No other address may lead the player to a file.
std::string streamed(const std::string& url) {
    constexpr std::string_view folder = "file://";
    bool inFolder = HttpsConfig::ResourceUrl.starts_with(folder) && url.starts_with(HttpsConfig::ResourceUrl);
    return inFolder ? url.substr(folder.size()) : url;
}

void setShown(const Ref<Object>& object, bool on) {
    if (object) object->setOn(on);
}
}  // namespace

std::optional<UrlLoader::Turn> UrlLoader::begin(const char* kind, const std::string& newName,
                                                const std::string& newUrl) {
    name = newName;
    url = newUrl;
    giveUp();
    if (!url.empty()) return Turn{*this, latest};
    OtherTool::WarningTip(formatText("{}检测\n{}下载地址为空！", kind, name));
    return {};
}

// ---- Pictures

void LoadTextureUrl::LoadImage(const std::string& name, const std::string& url, bool isNative, bool isSave) {
    if (auto turn = begin("图片", name, url)) load(*turn, isNative, isSave);
}

void LoadTextureUrl::replaceImage(const std::string& name, const std::string& url, bool isNative,
                                  bool isSave) {
    clear();
    LoadImage(name, url, isNative, isSave);
}

void LoadTextureUrl::clear() {
    giveUp();
    setShown(LoadObj, false);
    setShown(FailObj, false);
    setShown(SuccessObj->object(), false);
}

Task<> LoadTextureUrl::load(Turn turn, bool isNative, bool isSave) {
    show(State::loading);
    auto& known = TextureDataManager::GetInstance();
    std::string address = url, label = name, file;
    Picture picture = known.ContainsKey(address) ? known.GetTexture(address) : Picture();
    if (!picture && isSave && OtherTool::IsFileExists(address, DownloadFileType::TEXTUREFILE, file)) {
        FileOnTrial trial(file);
        picture = co_await inBackground([file, label] { return pictureFromFile(readBytes(file), label); });
        trial.keepIf(bool(picture));
    }
    if (!picture) {
        HttpFromConfig answer =
            co_await PooledHttpWeb::GetTextureDate({.Name = label, .Url = address, .SavePath = file});
        picture = answer.Texture2D;
    }
    if (picture && !known.ContainsKey(address)) known.AddTexture(address, picture);
    if (!turn) co_return;
    show(picture ? State::shown : State::failed);
    if (!picture) co_return;
    SuccessObj->picture = picture;
    if (isNative) SetNativeSize();
}

void LoadTextureUrl::show(State state) {
    setShown(LoadObj, state == State::loading);
    setShown(FailObj, state == State::failed);
    setShown(SuccessObj->object(), state == State::shown);
}

void LoadTextureUrl::SetNativeSize() {
    Vec2 room = object().rectangle()->size(), size = SuccessObj->nativeSize();
    if (size.x <= 0 || size.y <= 0) return;
    float toHeight = room.y / size.y;  // upright pictures may be wider than the room
    float scale = size.x <= size.y ? toHeight : std::min(room.x / size.x, toHeight);
    SuccessObj->object().rectangle()->setSize(size * scale);
}

// ---- Animated pictures

Task<> LoadGifUrl::LoadGif(std::string newName, std::string newUrl, float speed) {
    auto turn = begin("Gif", newName, newUrl);
    if (!turn) co_return;
    show(State::loading);
    HttpFromConfig answer = co_await WebTaskClient::GetTextureGif({.Name = newName, .Url = newUrl});
    if (!*turn) co_return;
    Ref<AnimatedPicture> player = SuccessObj->object().get<AnimatedPicture>();
    if (!player) player = SuccessObj->object().add<AnimatedPicture>();
    player->speed = speed;
    SuccessObj->keepAspect = true;
    FileOnTrial trial(answer.Url.starts_with("file://") ? answer.Url.substr(7) : "");
    bool good = !answer.Byte.empty() && co_await player->open(std::move(answer.Byte));
    if (player) trial.keepIf(good);  // one that is gone has no opinion
    if (*turn) show(good ? State::shown : State::failed);
}

void LoadGifUrl::show(State state) {
    setShown(LoadObj, state == State::loading);
    setShown(FailObj, state == State::failed);
    if (state == State::shown) SuccessObj->object().setOn(true);
}

void LoadGifUrl::disabled() {
    if (IsClear && SuccessObj) destroy(SuccessObj->object().get<AnimatedPicture>());
}

// ---- Sounds

Task<> LoadAudioUrl::LoadAudio(std::string newName, std::string newUrl, bool isPlay) {
    plays = isPlay;
    auto turn = begin("音频", newName, newUrl);
    if (!turn) co_return;
    auto& known = AudioDataManager::GetInstance();
    Sound clip;
    if (known.ContainsKey(newUrl)) clip = known.GetTexture(newUrl);
    else clip = (co_await WebTaskClient::GetAudioClip({.Name = newName, .Url = newUrl})).AudioClip;
    if (*turn && clip) PlayClip(clip);
}

void LoadAudioUrl::PlayClip(const Sound& clip) {
    if (plays) AudioSource->play(clip);
    else AudioSource->clip = clip;
}

void LoadAudioUrl::stop() {
    giveUp();
    if (AudioSource) AudioSource->stop();
}

// ---- Texts

Task<std::string> LoadTxtUrl::TxtLoading(std::string newName, std::string newUrl) {
    auto turn = begin("文本", newName, newUrl);
    if (!turn) co_return "";
    std::string file, found;
    if (OtherTool::IsFileExists(newUrl, DownloadFileType::TEXTFILE, file)) found = readText(file);
    else
        found = (co_await PooledHttpWeb::GetTxtDate({.Name = newName, .Url = newUrl, .SavePath = file}))
                    .TextContent;
    if (!turn->loader) co_return found;
    if (!found.empty()) text = found;
    co_return text;
}

// ---- Videos

void LoadVideoUrl::created() {
    VideoPlayer->ready.add(*this, [this] { ready(); });
    VideoPlayer->failed.add(*this, [this](const std::string& reason) { fail(reason); });
    VideoPlayer->ended.add(*this, [this] { ButtonVideoPause(); });
}

void LoadVideoUrl::VideoLoading(const std::string& name, const std::string& url) {
    if (!begin("视频", name, url)) return;
    setShown(VideoFail, false);
    setShown(VideoLoad, true);
    setShown(VideoPlay, false);
    setShown(VideoPause, false);
    showSurface(false);
    std::string path;
    bool onDevice = OtherTool::IsFileExists(url, DownloadFileType::VIDEOFILE, path);
    if (!onDevice && !path.empty()) PooledHttpWeb::DownFileDate({.Name = name, .Url = url, .SavePath = path});
    file = onDevice ? path : "";
    VideoPlayer->open(onDevice ? path : streamed(url));
}

void LoadVideoUrl::ready() {
    setShown(VideoLoad, false);
    showSurface(true);
    bool byItself =
        sceneName().find("VR") != std::string::npos || sceneName().find("3D") != std::string::npos;
    if (byItself) ButtonVideoPlay();
    else ButtonVideoPause();
}

void LoadVideoUrl::fail(const std::string& reason) {
    setShown(VideoLoad, false);
    setShown(VideoFail, true);
    if (!file.empty()) deleteFile(file);  // the next try fetches it anew
    OtherTool::WarningTip(object().name + "视频加载失败！\n" + reason);
}

void LoadVideoUrl::showSurface(bool on) {
    if (Ref<Graphic> surface = object().get<Graphic>()) surface->setOn(on);
}

void LoadVideoUrl::ButtonVideoPlay() {
    ignoreSecondTap();  // on the film, where it would hold it again
    VideoPlayer->play();
    setShown(VideoPlay, false);
}

void LoadVideoUrl::ButtonVideoPause() {
    ignoreSecondTap();
    VideoPlayer->pause();
    setShown(VideoPlay, true);
}
