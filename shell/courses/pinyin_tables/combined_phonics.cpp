#include "shell/courses/pinyin_tables/combined_phonics.h"

#include "engine/ui/fill_list.h"

namespace courses::pinyin_tables {

namespace {
void write(Object& tile, const std::string& text) { tile.find("Text")->get<Text>()->text = text; }
}  // namespace

void CombinedPhonicsCtr::InitView() {
    fillList(*Content, BtnPinyin, Data->CombinedList, [](Object& button, const auto& module) {
        button.get<Image>()->picture = module.Sprite;
        write(button, module.Name);
    });
}

void CombinedPhonicsDetail::OpenPanel(const CombinedPhonicsData::CombinedModule& chosen) {
    module = chosen;
    open();
    TitleText->text = module.Name;
    Whole->get<Image>()->picture = module.Sprite;
    ToggleChoice->setSilently(false);
    InitWordItems(false);
}

void CombinedPhonicsDetail::InitWordItems(bool isTriple) {
    hush();
    words = module.examples(isTriple);
    NullObj->setOn(words.empty());
    CenterObj->setOn(!words.empty());
    fillList(*Content, WordItem, words,
             [](Object& cell, const Example& word) { write(cell, word.syllable().marked()); });
    if (!words.empty()) select(0);
}

void CombinedPhonicsDetail::OnToggleValueChanged(Ref<Toggle> cell) {
    if (cell->checked) select(cell->object().place());
}

void CombinedPhonicsDetail::BtnNext(bool isNext) {
    if (!words.empty()) select(wrapped(CurIndex + (isNext ? 1 : -1), int(words.size())));
}

void CombinedPhonicsDetail::select(int index) {
    CurIndex = index;
    Content->child(index).get<Toggle>()->setSilently(true);
    const Syllable syllable = words[index].syllable();
    fillList(*Parts, Part, spelledOut(syllable), [&](Object& tile, const Syllable& part, int place) {
        tile.get<Image>()->picture = module.Sprite;
        tile.find("Plus")->setOn(place > 0);
        write(tile, part.marked());
    });
    write(*Whole, syllable.marked());
    Card->show(words[index]);
    BtnPlayAudio();
}

// As in class: the parts, the syllable, the word.
void CombinedPhonicsDetail::BtnPlayAudio() {
    if (words.empty()) return;
    const Example& example = words[CurIndex];
    std::vector<Line> lines;
    for (const Syllable& part : spelledOut(example.syllable()))
        lines.push_back({findSound(part.sound()), Parts->child(int(lines.size()))});
    lines.push_back({findSound(example.syllable().sound()), Whole});
    lines.push_back({findSound(example.word->voice), Card->object()});
    say(std::move(lines));
}

}  // namespace courses::pinyin_tables
