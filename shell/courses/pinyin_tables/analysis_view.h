#pragma once
#include "engine/ui/toggle.h"
#include "shell/courses/pinyin_tables/pinyin_screen.h"

namespace courses::pinyin_tables {

// The page of one sound: how it is written, a word with it, how to make it, and its four tones.
class PinYinAnalysisView : public SpeakingPage {
public:
    Ref<Image> PanelViewImage;
    Ref<Text> Letters, Tip, Number;
    Ref<WordCard> Phrase;
    Ref<Toggle> AutoPlayToggle;
    std::vector<Ref<Object>> Objs;  // a button for each of the entry's clips, named by its number
    float autoPause = 0;            // seconds between them in automatic play

    // Its arrows lead round and round through these.
    void OpenAnalysisPanel(std::vector<Entry> pages, int index);
    void BtnChangePage(bool isNext);
    void BtnPlayAudio(Ref<Object> button);
    void OnAutoPlayToggleChanged();
    const Entry& GetCurrentData() const { return pages.at(CurIndex); }

    FIELDS_OF(SpeakingPage, PanelViewImage, Letters, Tip, Number, Phrase, AutoPlayToggle, Objs, autoPause,
              BtnChangePage, BtnPlayAudio, OnAutoPlayToggleChanged)

private:
    void SetNowIndex(int index);
    void saidAll() override { AutoPlayToggle->setSilently(false); }

    std::vector<Entry> pages;
    int CurIndex = 0;
};

}  // namespace courses::pinyin_tables
