#include "games/physics_drawing/help_shower/help_shower.h"

#include "engine/base/format.h"
#include "games/kit/game_shell.h"
#include "games/kit/host_level.h"
#include "games/kit/toss.h"
#include "games/physics_drawing/help_shower/progress.h"

namespace physics_drawing::help_shower {
namespace {
constexpr float spentInStep = 0.004f, nothing = 0.001f;  // of the gauge
constexpr float threeStarsFrom = 0.383f, twoStarsFrom = 0.214f;
constexpr float lostAfter = 1.5f;  // without water: the duck may still be on its way
constexpr float pageAfterWin = 1.8f, pageAfterLoss = 0.6f;

std::string scoreOf(int chapter) {
    return formatText("{}/{}", Progress::chapterStars(chapter), 3 * levelsInChapter);
}
}  // namespace

void HelpShowerUiCanvas::created() {
    Instance = *this;
    if (!levelAsked) return;
    levelNumber = *std::exchange(levelAsked, {}) + 1;
    shell().startsAtOnce = GameShell::Start::always;
}

void HelpShowerUiCanvas::started() {
    Progress::prepare(std::min(levelNumber, levelCount));
    TextScore->text = formatText("{}/{}", Progress::totalStars(), 3 * levelCount);
    for (int chapter = 1; Ref<Object> & row : chapters->children())
        for (Ref<Object>& card : row->children()) {
            const bool open = Progress::unlocked() > levelsInChapter * (chapter - 1);
            card->get<Button>()->usable = open;
            card->find("Face/Lock")->setOn(!open);
            card->find("Face/Text")->get<Text>()->text = scoreOf(chapter);
            chapter++;
        }
}

// ---- The way into a level

void HelpShowerUiCanvas::LevelLoad(int chapter) {
    const int before = levelsInChapter * (chapter - 1);
    LevelPanel->show(levelsInChapter, [before](int place) {
        const int level = before + place, won = Progress::levelStars(level);
        return LevelState{
            .open = Progress::unlocked() >= level, .stars = won > 0 ? won : -1, .name = toText(level)};
    });
    LevelPanel->onChoose.clear();
    LevelPanel->onChoose.add(*this, [this, before](int place) { LoadLevelTemplate(before + place); });
    chapterScore->text = scoreOf(chapter);
    LevelPanel->object().setOn(true);
}

void HelpShowerUiCanvas::LoadLevelTemplate(int level) {
    chosen = level;
    LevelPanel->object().setOn(false);
    ChapterPanel->setOn(false);
    shell().choose(0);
}

void HelpShowerUiCanvas::begin(int) {
    if (!shell().beganAtOnce()) levelNumber = chosen > 0 ? chosen : Progress::levelToGoOn();
    levelNumber = std::clamp(levelNumber, 1, levelCount);
    levelPlayed = levelNumber - 1;
    for (const Ref<Text>& title : TextLevel) title->text = formatText("第{}关", levelNumber);
    stage->lay(level(), levelNumber);
}

// ---- The water that is left

void HelpShowerUiCanvas::SliderController() {
    if (!running()) return;
    if (WaterImage->amount < threeStarsFrom) loseStar(Star3);
    if (WaterImage->amount < twoStarsFrom) loseStar(Star2);
    if (WaterImage->amount <= nothing) return;
    WaterImage->amount -= spentInStep;
    if (WaterImage->amount <= nothing) round.add(after(lostAfter, [this] { GameOver2(); }));
}

void HelpShowerUiCanvas::loseStar(Ref<Image>& star) {
    if (!star) return;
    stars--;
    HelpShowerCommon::PlaySoundEffect("SFX:star");
    toss(*star, {.velocity = {160, 420}, .spin = -300, .gravity = 1600, .seconds = 1.5f}).thenHide();
    star = {};
}

// ---- The end

void HelpShowerUiCanvas::GameOver() {
    if (!running()) return;
    stage->duck->bathe(*stage->tub);
    HelpShowerCommon::PlaySoundEffect("SFX:win");
    finish(true);
}

void HelpShowerUiCanvas::GameOver2() {
    if (!shell().inPlay) return;  // also if the settings open in the very frame in which this is due
    stars = 0;
    finish(false);
}

void HelpShowerUiCanvas::finish(bool won) {
    Progress::record(levelNumber, stars);
    overStars->set(stars);
    for (const Ref<Object>& one : winOnly) one->setOn(won);
    for (const Ref<Object>& one : lossOnly) one->setOn(!won);
    shell().overAfter = won ? pageAfterWin : pageAfterLoss;
    end(stars, won);
}

void HelpShowerUiCanvas::ButtonNext() {
    const bool last = levelNumber++ == levelCount;
    LoadScene(last);
}

void HelpShowerUiCanvas::Toggle_Music(bool toggle) { HelpShowerTavenoSound2D::SetMute(!toggle); }

}  // namespace physics_drawing::help_shower
