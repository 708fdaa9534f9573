#pragma once
// Spelling out: an initial and a final, with or without a medial between them, become a syllable of a word.
#include "engine/ui/toggle.h"
#include "shell/courses/pinyin_tables/pinyin_screen.h"

namespace courses::pinyin_tables {

class CombinedPhonicsDetail : public SpeakingPage {
public:
    Ref<Text> TitleText;
    Ref<Toggle> ToggleChoice;  // on: syllables of three parts
    Ref<Object> WordItem, Content;
    Ref<Object> CenterObj, NullObj;
    Ref<Object> Part, Parts, Whole;  // the template of a part, their row, and the syllable that they make
    Ref<WordCard> Card;

    void OpenPanel(const CombinedPhonicsData::CombinedModule& module);
    void InitWordItems(bool isTriple);
    void OnToggleValueChanged(Ref<Toggle> cell);
    void BtnPlayAudio();
    void BtnNext(bool isNext);
    FIELDS_OF(SpeakingPage, TitleText, ToggleChoice, WordItem, Content, CenterObj, NullObj, Part, Parts,
              Whole, Card, InitWordItems, OnToggleValueChanged, BtnPlayAudio, BtnNext)

private:
    void select(int index);

    CombinedPhonicsData::CombinedModule module;
    std::vector<Example> words;
    int CurIndex = 0;
};

class CombinedPhonicsCtr : public PinyinScreen {
public:
    ::Data<CombinedPhonicsData> Data;
    Ref<Object> BtnPinyin, Content;
    Ref<CombinedPhonicsDetail> DetailPanel;

    void InitView();
    void BtnOpenDetail(Ref<Object> button) { DetailPanel->OpenPanel(Data->CombinedList.at(button->place())); }

    void started() override { InitView(); }
    FIELDS_OF(PinyinScreen, Data, BtnPinyin, Content, DetailPanel, BtnOpenDetail)
};

}  // namespace courses::pinyin_tables
