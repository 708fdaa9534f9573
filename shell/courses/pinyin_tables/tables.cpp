/*
 * Fills the overview tables from the lesson data and leads from their cells to the analysis page.
 * The letter tables and the textbook hand that page a list of entries and the index to begin at,
 * so the list also sets how far its pages turn. The tone table has no such page and swaps its
 * cells by module instead.
 */
#include "shell/courses/pinyin_tables/tables.h"

#include "engine/ui/fill_list.h"

namespace courses::pinyin_tables {

namespace {
// Where each lesson begins among the textbook's pages, and where the last one ends.
constexpr int lessonStarts[] = {0, 3, 6, 10, 14, 17, 20, 23, 27, 29, 32, 35, 38, 43, 47};
// Fifteen borders make fourteen lessons.
constexpr int lessonCount = std::size(lessonStarts) - 1;

Picture pictureOf(const Entry& entry) { return findPicture(entry.Phrase.word->picture); }
}  // namespace

void PinYinCtr::InitView() {
    const std::vector<Entry> entries = DataConfig->table(table);
    fill(int(entries.size()), [&](PinYinItem& cell, int index) {
        const Entry& entry = entries[index];
        cell.InitItem(*this, entry.shown(), entry.card, entry.sound());
        cell.object().find("BtnAnalysis/Picture")->get<Image>()->picture = pictureOf(entry);
    });
}

void PinYinCtr::AnalysisBtnOnClick(Ref<Object> cell) {
    StopLoopPlay();
    // The cells were filled from this same list in this order, so a cell's place is its entry's
    // index.
    AnalysisView->OpenAnalysisPanel(DataConfig->table(table), cell->place());
}

void ShengDiaoCtr::BtnChangeModule(int index) {
    StopLoopPlay();
    // The loop ends even if the module stays. As `module` starts at -1, the first call always
    // fills the table.
    if (std::exchange(module, index) == index) return;
    SetSelectedItem({});
    for (auto& button : Modules->children()) button->find("Chosen")->setOn(button->place() == index);

    const auto& shown = Data->ShengDiaoModuleList.at(index);
    const std::vector<Syllable> syllables = shown.ShengDiaoArray();
    fill(int(syllables.size()), [&](PinYinItem& cell, int place) {
        cell.InitItem(*this, syllables[place].marked(), shown.ItemSprite,
                      findSound(syllables[place].sound()));
    });
    // The new cells need their layout before the view can be sent to their top.
    layOutNow(Scroll->object());
    Scroll->stop();
    Scroll->toTop();
}

std::vector<Entry> TextbookPhonicsCtr::pagesOf(int lesson) const {
    const std::vector<Entry> book = Data->table(PinYinDataAssets::Table::textbook);
    // Lesson 2, counted from 0, takes pages 6 to 9: b, p, m and f.
    return {book.begin() + lessonStarts[lesson], book.begin() + lessonStarts[lesson + 1]};
}

void TextbookPhonicsCtr::InitView() {
    fillList(*PinYinContent, PinYinItem, lessonCount, [&](Object& cell, int lesson) {
        const std::vector<Entry> pages = pagesOf(lesson);
        std::string letters;
        for (const Entry& page : pages) letters += (letters.empty() ? "" : "  ") + page.letters;
        // AnalysisBtnOnClick reads the lesson back from this name.
        cell.name = std::to_string(lesson);
        cell.get<Image>()->picture = pages[0].card;
        cell.find("Picture")->get<Image>()->picture = pictureOf(pages[0]);
        cell.find("Number")->get<Text>()->text = formatText("第{0}课", lesson + 1);
        cell.find("Text")->get<Text>()->text = letters;
    });
}

void TextbookPhonicsCtr::AnalysisBtnOnClick(Ref<Object> cell) {
    AnalysisView->OpenAnalysisPanel(pagesOf(std::stoi(cell->name)), 0);
}

}  // namespace courses::pinyin_tables
