#pragma once
#include "shell/courses/pinyin_tables/analysis_view.h"
#include "shell/courses/pinyin_tables/sound_table.h"

namespace courses::pinyin_tables {

// The table of initials, of finals, of whole syllables or of the alphabet. Each cell leads to its page.
class PinYinCtr : public SoundTable {
public:
    ::Data<PinYinDataAssets> DataConfig;
    PinYinDataAssets::Table table = PinYinDataAssets::Table::initials;
    Ref<PinYinAnalysisView> AnalysisView;

    void InitView();
    void AnalysisBtnOnClick(Ref<Object> cell);

    void started() override { InitView(); }
    FIELDS_OF(SoundTable, DataConfig, table, AnalysisView, AnalysisBtnOnClick)
};

// Finals and whole syllables in their four tones, one module at a time.
class ShengDiaoCtr : public SoundTable {
public:
    ::Data<ShengDiaoBiaoData> Data;
    Ref<Object> Modules;  // their buttons, each with a child "Chosen"

    void BtnChangeModule(int index);

    void started() override { BtnChangeModule(0); }
    FIELDS_OF(SoundTable, Data, Modules, BtnChangeModule)

private:
    int module = -1;
};

// The fourteen lessons of the first school year.
class TextbookPhonicsCtr : public PinyinScreen {
public:
    ::Data<PinYinDataAssets> Data;
    Ref<Object> PinYinItem, PinYinContent;
    Ref<PinYinAnalysisView> AnalysisView;

    void InitView();
    void AnalysisBtnOnClick(Ref<Object> cell);  // it is named by its lesson

    void started() override { InitView(); }
    FIELDS_OF(PinyinScreen, Data, PinYinItem, PinYinContent, AnalysisView, AnalysisBtnOnClick)

private:
    std::vector<Entry> pagesOf(int lesson) const;
};

}  // namespace courses::pinyin_tables
