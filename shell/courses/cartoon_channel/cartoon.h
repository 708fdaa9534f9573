#pragma once
// The cartoon channel: the child picks a channel, a series and an episode, which plays in a web view.
#include "engine/media/web_view.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/slider.h"
#include "engine/world/content.h"
#include "shell/courses/cartoon_channel/cartoon_config.h"

namespace courses::cartoon_channel {

// Its object fills the frame, and has the WebView and the Image that the page shows in.
class CartoonWebPage : public Component {
public:
    Signal<> onEnd;       // the page failed, or wants to be closed
    Ref<Object> waiting;  // behind the page, until it is there

    void OpenWebPage(const std::string& url, float alpha);
    void CloseWebView();

    void created() override;
    void destroyed() override;
    FIELDS(onEnd, waiting)

private:
    Ref<WebView> view;
    bool isOpen = false;
};

// How large and how opaque the cartoon is.
class CartoonControl : public Component {
public:
    Ref<Object> settingsPanel, webFrame;
    Ref<Slider> alphaSlider, sizeSlider;
    Ref<CartoonWebPage> page;

    void OpenWebPage(const std::string& url);
    void ButtonPanelSet(bool show);
    void ButtonSaveSet();

    void started() override { readSettings(); }
    FIELDS(settingsPanel, webFrame, alphaSlider, sizeSlider, page, ButtonPanelSet, ButtonSaveSet)

private:
    void readSettings();

    std::string address;
};

class CartoonView : public Component {
public:
    Data<CartoonConfig> config;
    Ref<CartoonControl> control;
    Ref<Object> mainPanel, selectPanel, diversityPanel, videoPanel;
    Ref<Object> seriesContent, seriesItem, episodeContent, episodeItem, emptyChannel;
    Ref<Text> seriesTitle, videoTitle;
    Ref<Dropdown> channelDropdown;

    void ButtonChannel();
    void OpenSelectPanel();
    void OpenDiversityPanel(int index);
    void OpenVideoPanel(const CartoonConfig::Diversity& episode);
    void ButtonOpenUrl();
    void CloseVideoPanel();
    void goBack();  // one panel, and from the first one out of the channel

    void started() override;
    FIELDS(config, control, mainPanel, selectPanel, diversityPanel, videoPanel, seriesContent, seriesItem,
           episodeContent, episodeItem, emptyChannel, seriesTitle, videoTitle, channelDropdown, ButtonChannel,
           OpenSelectPanel, ButtonOpenUrl, CloseVideoPanel, goBack)

private:
    const CartoonConfig::Channel& channel() const;
    void turnTo(const Ref<Object>& panel);

    bool onOfficialPage = false;
};

}  // namespace courses::cartoon_channel
