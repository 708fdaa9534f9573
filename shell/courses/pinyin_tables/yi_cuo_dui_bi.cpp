/*
 * Lists the groups of confusable letters and opens a page that compares two of them in pairs of
 * words. A tapped toggle and the next and previous buttons end up in SetCurIndex, which brings the
 * index into range and has RefreshView show both cards and say both words.
 */
#include "shell/courses/pinyin_tables/yi_cuo_dui_bi.h"

#include "engine/ui/fill_list.h"

namespace courses::pinyin_tables {

void YiCuoDuiBiCtr::InitView() {
    fillList(*Content, WordsGroup, Data->YiCuoList, [this](Object& block, const auto& group) {
        block.find("Tip/Picture")->get<Image>()->picture = group.GroupHeadTip;
        block.find("Tip")->get<Text>()->text = group.GroupName;
        fillList(*block.find("ButtonGroup"), OutsideItem, group.PinYins,
                 [&](Object& button, const YiCuoDuiBiData::PinYin& pinyin) {
                     button.get<Image>()->picture = group.card;
                     button.find("Text")->get<Text>()->text = pinyin.first + " · " + pinyin.second;
                     // The lambda holds its own copy of the pair, as the reference ends with this
                     // call.
                     button.get<Button>()->onClick.add(*this,
                                                       [this, pinyin] { DetailPanel->OpenPanel(pinyin); });
                 });
    });
}

void YiCuoDuiBiDetail::OpenPanel(const YiCuoDuiBiData::PinYin& chosen) {
    // Set before the rest, since the cells, the cards and the voices are read from this member.
    pinyin = chosen;
    open();
    fillList(*Content, WordItem, int(pinyin.Words.size()), [this](Object& cell, int pair) {
        cell.find("WordText1")->get<Text>()->text = pinyin.example(pair, 0).syllable().marked();
        cell.find("WordText2")->get<Text>()->text = pinyin.example(pair, 1).syllable().marked();
    });
    SetCurIndex(0);
}

void YiCuoDuiBiDetail::SetCurIndex(int index) {
    // With three pairs, -1 becomes 2 and 3 becomes 0. An empty list would divide by zero.
    CurIndex = wrapped(index, int(pinyin.Words.size()));
    RefreshView();
}

void YiCuoDuiBiDetail::ItemOnClick(Ref<Toggle> cell) {
    if (cell->checked) SetCurIndex(cell->object().place());
}

void YiCuoDuiBiDetail::RefreshView() {
    // Silently, or the toggle would report the change to ItemOnClick, which leads back here.
    Content->child(CurIndex).get<Toggle>()->setSilently(true);
    for (int side : {0, 1}) {
        const Example example = pinyin.example(CurIndex, side);
        Cards[side]->show(example);
        Cards[side]->object().find("Letters")->get<Text>()->text = example.letters;
    }
    say({lineOf(0), lineOf(1)});
}

SpeakingPage::Line YiCuoDuiBiDetail::lineOf(int side) const {
    return {findSound(pinyin.example(CurIndex, side).word->voice), Cards[side]->object()};
}

}  // namespace courses::pinyin_tables
