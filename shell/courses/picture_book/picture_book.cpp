#include "shell/courses/picture_book/picture_book.h"

#include "core/media/media_caches.h"
#include "core/tools/other_tool.h"
#include "core/tools/utility_tool.h"
#include "core/web/https_config.h"
#include "core/web/web_task_client.h"
#include "host/training/hu_coutse_train.h"

namespace courses::picture_book {

namespace {
constexpr float gratingOverFilm = 0.48f;  // its opacity
constexpr float cardAfterCard = 0.12f;    // seconds
}  // namespace

void PageScenery::created() {
    if (!card) return show();
    get<Image>()->setOn(false);
    after(cardAfterCard * float(card->place() + 1), [this] { show(); });
}

void PageScenery::show() {
    get<Image>()->picture = findPicture(picture);
    get<Image>()->setOn(true);
}

void PictureBookCtr::started() {
    raster->RasterLocation(false, gratingOverFilm);
    // The loader makes a film wait for its play button. This one was just asked for.
    LoadVideoUrl->VideoPlayer->ready.add(*this,
                                         [this] { after(0, [this] { LoadVideoUrl->ButtonVideoPlay(); }); });
    LoadVideoUrl->VideoPlayer->ended.add(*this, [this] {
        VideoPlayer->setOn(false);
        LoadScene();
    });
    if (!GameStatic::IsGameMain) showShelf();
}

// ---- Choosing

void PictureBookCtr::showShelf() {
    MainPanel->setOn(false);
    ChoosePanel->setOn(true);
}

// A course that is named after a story opens it at once.
void PictureBookCtr::begin() {
    showShelf();
    if (!GameStatic::Course) return;
    for (const Ref<Object>& card : cards->children())
        if (card->name == GameStatic::Course->name) LoadChooseAudioCilp(card);
}

std::string PictureBookCtr::narrationUrl() const {
    return HttpsConfig::ResourceUrl + "/AudioPlayer/PictureBook/" + story + ".mp3";
}

void PictureBookCtr::LoadChooseAudioCilp(Ref<Object> card) {
    if (card->name == story && loading.running()) return;
    loading.stop();  // the last choice counts
    story = card->name;
    auto& known = AudioDataManager::GetInstance();
    if (known.ContainsKey(narrationUrl())) AudioSuccess(known.GetTexture(narrationUrl()));
    else loading = download();
    for (const Ref<Object>& one : cards->children())
        one->find("Waiting")->setOn(one == card && loading.running());
}

Routine PictureBookCtr::download() {
    HttpFromConfig answer =
        co_await WebTaskClient::GetAudioClip({.Name = "绘本故事音频\n", .Url = narrationUrl()});
    cards->find(story + "/Waiting")->setOn(false);
    if (answer.AudioClip) AudioSuccess(answer.AudioClip);
    else OtherTool::WarningTip("非常抱歉，绘本故事音频走丢了\n请点击按钮重试！");
}

// ---- The pages

void PictureBookCtr::AudioSuccess(const Sound& clip) {
    auto& known = AudioDataManager::GetInstance();
    if (!known.ContainsKey(narrationUrl())) known.AddAudio(narrationUrl(), clip);
    pages = AudioChoose->find(story)->get<PictureBookConfig>();
    ChoosePanel->setOn(false);
    AudioPlayer->setOn(true);
    pages->object().setOn(true);
    BookSource->clip = clip;
    narration.start(BookSource, pages->TimeClipConfigs);
}

void PictureBookCtr::frame() {
    if (!AudioPlayer->on()) return;
    if (auto point = narration.takePassed()) ProcessingEvent(pages->TimeClipConfigs[*point]);
    progress->amount = narration.progress();
    pauseButton->setOn(!narration.paused());
    goOnButton->setOn(narration.paused());
    if (!narration.over()) return;
    AudioPlayer->setOn(false);
    LoadScene();
}

void PictureBookCtr::ProcessingEvent(const PictureBookConfig::TimeClip& clip) {
    for (auto& object : clip.OpenObject) object->setOn(true);
    for (auto& object : clip.CloseObject) object->setOn(false);
    if (clip.IsPause) narration.pause();
}

// ---- The film

void PictureBookCtr::ButtonVideo() {
    VideoPlayer->setOn(true);
    AudioPlayer->setOn(false);
    narration.pause();
    raster->RasterLocation(true, gratingOverFilm);
    LoadVideoUrl->VideoLoading(story,
                               HttpsConfig::ResourceUrl + "/VideoPlayer/PictureBook/" + story + ".mp4");
}

void PictureBookCtr::ButtonAudio() {
    VideoPlayer->setOn(false);
    AudioPlayer->setOn(true);
    narration.resume();
    raster->RasterLocation(false, gratingOverFilm);
}

// ---- The end

void PictureBookCtr::LoadScene() {
    GameStatic::IsGameMain = false;
    UtilityTool::ScenesUtility::LoadLocalScene();
}

void PictureBookCtr::leave() {
    loading.stop();
    if (HUCoutseTrain::Instance) HUCoutseTrain::Instance->CloseEnlightenment();
}

}  // namespace courses::picture_book
