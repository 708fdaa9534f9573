#include "shell/courses/cartoon_channel/cartoon.h"

#include "core/state/local_prefs.h"
#include "core/tools/other_tool.h"
#include "engine/ui/image.h"
#include "engine/ui/parts/takes_input.h"
#include "engine/ui/scroll_view.h"
#include "shell/courses/web_screen.h"
#include "shell/panels.h"

namespace courses::cartoon_channel {

namespace {
constexpr const char* channelKey = "CartoonDropdownChannel";
constexpr const char* alphaKey = "CartoonSlideAlpha";
constexpr const char* sizeKey = "CartoonSlideSize";

void clear(Object& list) {
    for (const Ref<Object>& item : list.children()) {
        item->setOn(false);
        destroy(item);
    }
    list.getAbove<ScrollView>()->toTop();
}

void addItem(Object& list, const Ref<Object>& pattern, const std::string& label, const Picture& picture,
             Component& owner, std::function<void()> onClick) {
    Ref<Object> item = copy(pattern, list);
    item->setOn(true);
    item->find("Face/Text")->get<Text>()->text = label;
    if (picture) item->find("Face/Picture")->get<Image>()->picture = picture;
    item->get<Button>()->onClick.add(owner, std::move(onClick));
}
}  // namespace

// ---- The web view

void CartoonWebPage::created() {
    view = get<WebView>();
    view->failed.add(*this, [this](int code, const std::string& text) {
        logError("动画加载网址报错 ：{0}\n{1}", code, text);
        OtherTool::WarningTip("亲爱的小朋友！\n该动画分集无法播放!");
        onEnd();
    });
    view->closeWished.add(*this, [this] { onEnd(); });
    view->finished.add(*this, [this] { waiting->setOn(false); });
    view->message.add(*this, [this](const WebMessage& message) {
        if (asksToClose(message)) onEnd();
    });
}

void CartoonWebPage::OpenWebPage(const std::string& url, float alpha) {
    object().setOn(true);
    waiting->setOn(true);
    get<Image>()->color.a = alpha;
    isOpen = true;
    view->open(wholeAddress(url));
}

void CartoonWebPage::CloseWebView() {
    if (!std::exchange(isOpen, false)) return;
    view->close();
    WebView::clearData();
}

void CartoonWebPage::destroyed() {
    if (isOpen) WebView::clearData();
}

// ---- Its settings

void CartoonControl::readSettings() {
    alphaSlider->setSilently(LocalPrefs::GetFloat(alphaKey, alphaSlider->to));
    sizeSlider->setSilently(LocalPrefs::GetFloat(sizeKey, sizeSlider->to));
}

void CartoonControl::OpenWebPage(const std::string& url) {
    address = url;
    webFrame->setLocalScale(sizeSlider->value);
    page->OpenWebPage(url, alphaSlider->value);
}

void CartoonControl::ButtonPanelSet(bool show) {
    readSettings();  // what was not saved is dropped
    settingsPanel->setOn(show);
    page->object().setOn(!show);
}

void CartoonControl::ButtonSaveSet() {
    LocalPrefs::SetFloat(alphaKey, alphaSlider->value);
    LocalPrefs::SetFloat(sizeKey, sizeSlider->value);
    ButtonPanelSet(false);
    page->CloseWebView();
    OpenWebPage(address);
}

// ---- The lists

void CartoonView::started() {
    std::vector<std::string> names;
    for (const auto& one : config->ChannelList) names.push_back(one.Name);
    channelDropdown->setOptions(std::move(names));
    channelDropdown->setSilently(LocalPrefs::GetInt(channelKey, channelDropdown->chosen));
    openPanel(object(), {*this, [this] { goBack(); }});
}

const CartoonConfig::Channel& CartoonView::channel() const {
    static const CartoonConfig::Channel none;
    size_t chosen = channelDropdown->chosen;
    return chosen < config->ChannelList.size() ? config->ChannelList[chosen] : none;
}

void CartoonView::turnTo(const Ref<Object>& panel) {
    for (const Ref<Object>& one : {mainPanel, selectPanel, diversityPanel, videoPanel})
        one->setOn(one == panel);
    ignoreSecondTap();  // all of them have the same back button
}

void CartoonView::ButtonChannel() {
    if (!selectPanel->on()) return;
    LocalPrefs::SetInt(channelKey, channelDropdown->chosen);
    OpenSelectPanel();
}

void CartoonView::OpenSelectPanel() {
    turnTo(selectPanel);
    clear(*seriesContent);
    const auto& all = channel().CartoonSkins;
    emptyChannel->setOn(all.empty());
    for (int i = 0; i < int(all.size()); i++)
        addItem(*seriesContent, seriesItem, all[i].name, all[i].picture, *this,
                [this, i] { OpenDiversityPanel(i); });
}

void CartoonView::OpenDiversityPanel(int index) {
    const CartoonConfig::Series& series = channel().CartoonSkins.at(index);
    onOfficialPage = false;
    seriesTitle->text = series.name;
    turnTo(diversityPanel);
    clear(*episodeContent);
    for (const auto& episode : CartoonConfig::InitDiversity(series.text))
        addItem(*episodeContent, episodeItem, episode.id, series.picture, *this,
                [this, episode] { OpenVideoPanel(episode); });
}

void CartoonView::OpenVideoPanel(const CartoonConfig::Diversity& episode) {
    videoTitle->text = seriesTitle->text + "-" + episode.id;
    turnTo(videoPanel);
    control->OpenWebPage(channel().Url + episode.vid);
}

void CartoonView::ButtonOpenUrl() {
    onOfficialPage = true;
    videoTitle->text = channel().Name + "频道";
    turnTo(videoPanel);
    control->OpenWebPage(channel().OfficialUrl);
}

void CartoonView::CloseVideoPanel() {
    control->page->CloseWebView();
    videoTitle->text = "";
    turnTo(onOfficialPage ? selectPanel : diversityPanel);
}

void CartoonView::goBack() {
    if (control->settingsPanel->on()) control->ButtonPanelSet(false);
    else if (videoPanel->on()) CloseVideoPanel();
    else if (diversityPanel->on()) turnTo(selectPanel);
    else if (selectPanel->on()) turnTo(mainPanel);
    else leaveWebScreen();
}

}  // namespace courses::cartoon_channel
