#include "host/training/hu_game_describe.h"

#include "core/media/media_caches.h"
#include "core/session/module_manager.h"
#include "core/web/web_parts.h"
#include "engine/world/background.h"
#include "host/overlays/set_active_request.h"

namespace {
constexpr float sloganHeight = 64;

void open(const Ref<Object>& panel) {
    if (SetActiveRequest::Instance) SetActiveRequest::Instance->OpenObject(panel);
}
}  // namespace

void HUGameDescribe::OpenDescribePanel() {
    open(Describe);
    slogan->object().setOn(false);
    loading.stop();
    const auto& game = GameDescribeManager::GetInstance().GameDescribe;
    if (!game.testimonialSlogans.empty()) loading = loadSlogan(game.testimonialSlogans);
}

Routine HUGameDescribe::loadSlogan(std::string address) {
    HttpAnswer answer = co_await fetch({address}).tied();
    if (!answer.ok()) co_return;
    auto pixels = co_await inBackground(
        [body = std::move(answer.body)] { return decodePicture(Bytes(body.begin(), body.end())); });
    if (!pixels) co_return;
    slogan->picture = Picture::fromPixels(std::move(*pixels), "slogan");
    TextureDataManager::GetInstance().AddTexture(address, slogan->picture);
    Vec2 size = slogan->nativeSize();
    slogan->object().rectangle()->setSize(size * (sloganHeight / std::max(size.y, 1.0f)));
    slogan->object().setOn(true);
}

void HUGameDescribe::ButtonGraphicCourse() {
    open(GraphicCourse);
    picture->LoadImage("图文教程", GameDescribeManager::GetInstance().GameDescribe.img);
}

void HUGameDescribe::ButtonVideoTutorial() {
    open(VideoTutorial);
    video->VideoLoading("视频教程", GameDescribeManager::GetInstance().GameDescribe.videoCaptions);
}

void HUGameDescribe::ButtonCloseObj(Ref<Object> panel) {
    if (SetActiveRequest::Instance) SetActiveRequest::Instance->CloseObject(panel);
}
