#include "core/media/vector_anim.h"

#include "core/media/file_on_trial.h"
#include "core/tools/other_tool.h"
#include "core/web/pooled_http_web.h"
#include "engine/base/files.h"

Task<bool> VectorAnimPlayer::InitVectorAnim(std::string name, std::string json) {
    Ref<VectorAnimPlayer> self(*this);
    playing = loop = rewind = true;
    bool good = co_await open(std::move(json), std::move(name));
    if (self && good) {
        object().setOn(true);  // without its first picture it would be a white square
        OnAnimationInit();
    }
    co_return good;
}

void VectorAnimPlayer::PlayAnimation(std::optional<bool> reset) {
    playing = true;
    rewind = reset.value_or(rewind);
}

void VectorAnimPlayer::SetColorA(float alpha) {
    if (Ref<Image> image = get<Image>()) image->color.a = alpha;
}

Task<> LoadVectorAnim::VectorAnimLoad(std::string newName, std::string newUrl) {
    auto turn = begin("文本", newName, newUrl);
    if (!turn) co_return;
    show(State::loading);
    std::string file, json;
    if (OtherTool::IsFileExists(newUrl, DownloadFileType::TEXTFILE, file)) json = readText(file);
    else
        json = (co_await PooledHttpWeb::GetTxtDate({.Name = newName, .Url = newUrl, .SavePath = file}))
                   .TextContent;
    if (!*turn) co_return;
    FileOnTrial trial(file);
    bool good = !json.empty() && co_await PlayVectorAnimV2(std::move(json));
    if (!trial.keepIf(good) && *turn) show(State::failed);
}

Task<bool> LoadVectorAnim::PlayVectorAnimV2(std::string json) {
    Ref<LoadVectorAnim> self(*this);
    bool good = co_await PlayerV2->InitVectorAnim(name, std::move(json));
    if (self && good) show(State::shown);
    co_return good;
}

void LoadVectorAnim::show(State state) {
    if (LoadObj) LoadObj->setOn(state == State::loading);
    if (FailObj) FailObj->setOn(state == State::failed);
    if (SuccessObj) SuccessObj->setOn(state == State::shown);
}
