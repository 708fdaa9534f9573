#pragma once
// Letters that look or sound alike, side by side in pairs of words.
#include "engine/ui/toggle.h"
#include "shell/courses/pinyin_tables/pinyin_screen.h"

namespace courses::pinyin_tables {

class YiCuoDuiBiDetail : public SpeakingPage {
public:
    std::vector<Ref<WordCard>> Cards;  // the left one and the right one
    Ref<Object> WordItem, Content;

    void OpenPanel(const YiCuoDuiBiData::PinYin& pinyin);
    void SetCurIndex(int index);
    void RefreshView();
    void ItemOnClick(Ref<Toggle> cell);
    void BtnSoundsOnClick(int index) { say({lineOf(index == 1 ? 0 : 1)}); }
    void NextBtnOnClick() { SetCurIndex(CurIndex + 1); }
    void PreviousBtnOnClick() { SetCurIndex(CurIndex - 1); }
    FIELDS_OF(SpeakingPage, Cards, WordItem, Content, RefreshView, ItemOnClick, BtnSoundsOnClick,
              NextBtnOnClick, PreviousBtnOnClick)

private:
    Line lineOf(int side) const;

    YiCuoDuiBiData::PinYin pinyin;
    int CurIndex = 0;
};

class YiCuoDuiBiCtr : public PinyinScreen {
public:
    ::Data<YiCuoDuiBiData> Data;
    Ref<Object> WordsGroup, OutsideItem, Content;  // templates of a group and of a button in it
    Ref<YiCuoDuiBiDetail> DetailPanel;

    void InitView();

    void started() override { InitView(); }
    FIELDS_OF(PinyinScreen, Data, WordsGroup, OutsideItem, Content, DetailPanel)
};

}  // namespace courses::pinyin_tables
