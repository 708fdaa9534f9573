/*
 * Lets the cells of a table speak, by a tap or in a loop. Both ways go through ItemOnClick, which
 * has the table release the cell chosen before, so that one cell at a time is highlighted.
 */
#include "shell/courses/pinyin_tables/sound_table.h"

#include "engine/ui/fill_list.h"

namespace courses::pinyin_tables {

void PinYinItem::InitItem(SoundTable& own, std::string text, Picture card, Sound clip) {
    table = own;
    stop(false);
    PinyinText->text = std::move(text);
    PinyinImage->picture = std::move(card);
    Source->clip = std::move(clip);
}

void PinYinItem::ItemOnClick(bool isAutoPlay) {
    // Comes before the selection, because ending the loop clears it.
    if (!isAutoPlay) table->StopLoopPlay();
    table->SetSelectedItem(*this);
    // Otherwise the timer of an earlier tap would put out the new highlight too soon.
    stopRoutines();
    Source->restart();
    shine();
}

Routine PinYinItem::shine() {
    SelectedObj->setOn(true);
    co_await seconds(length());
    SelectedObj->setOn(false);
}

void PinYinItem::stop(bool ringsOn) {
    stopRoutines();
    if (SelectedObj) SelectedObj->setOn(false);
    if (Source && !ringsOn) Source->stop();
}

void SoundTable::fill(int count, const std::function<void(PinYinItem&, int)>& init) {
    cells.clear();
    fillList(*PinYinContent, PinYinObj, count,
             [&](Object& cell, int index) { init(*cells.emplace_back(cell.get<PinYinItem>()), index); });
}

void SoundTable::SetSelectedItem(Ref<PinYinItem> cell) {
    // With `ringsOn` the old cell loses its light but finishes its sound.
    if (selected && selected != cell) selected->stop(ringsOn);
    selected = cell;
}

void SoundTable::OnLoopToggleChanged() {
    loop.stop();
    AudioSource->stop();
    SetSelectedItem({});
    // With neither cells nor an intro, playAll() would circle without ever waiting.
    if (LoopToggle->checked && !cells.empty()) loop = playAll();
}

Routine SoundTable::playAll() {
    for (;;) {
        if (LoopAudioClip) {
            AudioSource->play(LoopAudioClip);
            co_await seconds(spokenLength(LoopAudioClip));
        }
        for (const Ref<PinYinItem>& cell : cells) {
            if (!Scroll->dragging()) Scroll->reveal(cell->object());
            cell->ItemOnClick(true);
            co_await seconds(cell->length());
        }
    }
}

}  // namespace courses::pinyin_tables
