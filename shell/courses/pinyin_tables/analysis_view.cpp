#include "shell/courses/pinyin_tables/analysis_view.h"

#include "engine/base/text.h"

namespace courses::pinyin_tables {

namespace {
constexpr size_t firstTone = 3;  // among the clips
}

void PinYinAnalysisView::OpenAnalysisPanel(std::vector<Entry> entries, int index) {
    pages = std::move(entries);
    open();
    SetNowIndex(index);
}

void PinYinAnalysisView::BtnChangePage(bool isNext) { SetNowIndex(CurIndex + (isNext ? 1 : -1)); }

void PinYinAnalysisView::SetNowIndex(int index) {
    hush();
    AutoPlayToggle->setSilently(false);
    CurIndex = wrapped(index, int(pages.size()));

    const Entry& entry = GetCurrentData();
    Number->text = formatText("{0}/{1}", CurIndex + 1, int(pages.size()));
    PanelViewImage->picture = entry.card;
    Letters->text = entry.shown();
    Phrase->show(entry.example());
    Tip->text = replaced(entry.tip, "，", "，\n");
    const std::vector<Syllable> tones = entry.inFourTones();
    for (size_t tone = 0; firstTone + tone < Objs.size(); tone++) {
        Object& button = *Objs[firstTone + tone];
        button.setOn(tone < tones.size());
        if (!button.on()) continue;
        button.get<Image>()->picture = entry.card;
        button.find("Text")->get<Text>()->text = tones[tone].marked();
    }
}

void PinYinAnalysisView::BtnPlayAudio(Ref<Object> button) {
    AutoPlayToggle->setSilently(false);
    say({{GetCurrentData().Clips().at(std::stoi(button->name)), button}});
}

void PinYinAnalysisView::OnAutoPlayToggleChanged() {
    if (!AutoPlayToggle->checked) return hush();
    std::vector<Line> lines;
    for (const Sound& clip : GetCurrentData().Clips()) lines.push_back({clip, Objs.at(lines.size())});
    say(std::move(lines), autoPause);
}

}  // namespace courses::pinyin_tables
