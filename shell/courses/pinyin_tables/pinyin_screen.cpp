/*
 * Gives a lesson page its way in and out and its one voice. Opening hides the overview and closing
 * brings it back. Lines are spoken by a single routine, and `lit` remembers the highlight it
 * switched on, so that hush() can put it out when the routine is stopped halfway.
 */
#include "shell/courses/pinyin_tables/pinyin_screen.h"

#include "core/packages/package_request.h"
#include "engine/base/text.h"
#include "engine/ui/fill_list.h"
#include "shell/panels.h"

namespace courses::pinyin_tables {

namespace {
constexpr float characterWidth = 270;  // "chuāng" fits above it
}

void PinyinScreen::BackBtnOnClick() { PackageRequest::openScene("PreschoolClass"); }

void SpeakingPage::open() {
    Screen->OpenOrCloseMainPanel(false);
    object().setOn(true);
    openPanel(object(), {*this, [this] { BackOnClick(); }});
}

void SpeakingPage::BackOnClick() {
    closePanel(object());
    object().setOn(false);
    Screen->OpenOrCloseMainPanel(true);
}

void SpeakingPage::say(std::vector<Line> lines, float pause) {
    // The old routine must end first, or two of them would share one sound source and one light.
    hush();
    speaking = speak(std::move(lines), pause);
}

Routine SpeakingPage::speak(std::vector<Line> lines, float pause) {
    for (const Line& line : lines) {
        light(line.button->find("Selected"));
        Source->play(line.clip);
        co_await seconds(spokenLength(line.clip));
        light({});
        if (pause > 0) co_await seconds(pause);
    }
    // Reached only after the last line; a hushed page never gets here.
    saidAll();
}

void SpeakingPage::hush() {
    speaking.stop();
    if (Source) Source->stop();
    light({});
}

void SpeakingPage::light(Ref<Object> highlight) {
    if (lit) lit->setOn(false);
    lit = highlight;
    if (lit) lit->setOn(true);
}

void WordCard::show(const Example& example) {
    const std::vector<Syllable> syllables = example.word->syllables();
    picture->picture = findPicture(example.word->picture);
    fillList(*characters, character, syllables, [&](Object& column, const Syllable& syllable, int place) {
        column.find("Pinyin")->get<Text>()->text =
            place == example.place ? example.colored() : syllable.marked();
        column.find("Character")->get<Text>()->text = subText(example.word->text, place, 1);
    });
    Rectangle& row = *characters->rectangle();
    // Two syllables take 540; three would take 810 and are held to `widest`, 560 by default.
    row.setSize({std::min(widest, characterWidth * float(syllables.size())), row.size().y});
}

}  // namespace courses::pinyin_tables
