#pragma once
// A table of cells that speak when they are tapped, or one after the other for as long as its loop is on.
#include "engine/ui/scroll_view.h"
#include "engine/ui/toggle.h"
#include "shell/courses/pinyin_tables/pinyin_screen.h"

namespace courses::pinyin_tables {

class SoundTable;

class PinYinItem : public Component {
public:
    Ref<SoundSource> Source;
    Ref<Image> PinyinImage;
    Ref<Text> PinyinText;
    Ref<Object> SelectedObj;

    void InitItem(SoundTable& table, std::string text, Picture card, Sound clip);
    void ItemOnClick(bool isAutoPlay);
    void stop(bool ringsOn);
    float length() const { return spokenLength(Source->clip); }

    void disabled() override { stop(false); }
    FIELDS(Source, PinyinImage, PinyinText, SelectedObj, ItemOnClick)

private:
    Routine shine();
    Ref<SoundTable> table;
};

class SoundTable : public PinyinScreen {
public:
    Ref<Object> PinYinObj, PinYinContent;  // the template of a cell, and where they go
    Ref<ScrollView> Scroll;
    Ref<Toggle> LoopToggle;
    Ref<SoundSource> AudioSource;
    Sound LoopAudioClip;   // before each pass
    bool ringsOn = false;  // a cell finishes its sound when another one is chosen

    void SetSelectedItem(Ref<PinYinItem> cell);
    void OnLoopToggleChanged();
    void StopLoopPlay() { LoopToggle->set(false); }
    FIELDS_OF(PinyinScreen, PinYinObj, PinYinContent, Scroll, LoopToggle, AudioSource, LoopAudioClip, ringsOn,
              OnLoopToggleChanged)

protected:
    void fill(int count, const std::function<void(PinYinItem& cell, int index)>& init);

private:
    Routine playAll();

    std::vector<Ref<PinYinItem>> cells;
    Ref<PinYinItem> selected;
    Routine loop;
};

}  // namespace courses::pinyin_tables
