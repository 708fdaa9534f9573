/*
 * Leads from the choice of a package and a level to the play and back. The choice travels between
 * the scenes in the static worldSelected and levelSelected, which must be set before the game
 * scene loads, since begin() picks the figure by them. Both count from 1, while the lists behind
 * them count from 0. Progress decides what is open and records each win, and the labels are filled
 * from it.
 */
#include "games/puzzle/one_stroke/one_stroke.h"

#include "engine/ui/fill_list.h"
#include "engine/world/content.h"
#include "games/kit/game_shell.h"

namespace puzzle::one_stroke {

namespace {
using Chosen = OneLine_LevelData;

std::string outOf(int crossed, int all) { return formatText("{0}/{1}", crossed, all); }
}  // namespace

// ---- The choice

void OneLine_UIController::EnableWorldScreen() {
    total->text = outOf(progress.GetTotalLevelCrossed(), Chosen::totalLevel);
    fillList(*packagesContent, packageTemplate, Chosen::worlds,
             [this](Object& card, int i) { showPackage(card, i + 1); });
    levelScreen->object().setOn(false);
    worldScene->setOn(true);
}

void OneLine_UIController::showPackage(Object& card, int world) {
    const bool open = progress.looksOpen(world);
    card.find("Button/Emblem")->get<Image>()->picture = emblems[world - 1];
    card.find("Button/PackageName")->get<Text>()->text = Chosen::worldNames[world - 1];
    card.find("Button/ProgressText")->get<Text>()->text =
        outOf(progress.LevelCrossedForOneWorld(world), Chosen::totalLevelsPerWorld);
    card.find("Button/ProgressText")->setOn(open);
    card.find("Button/Star")->setOn(open);
    card.find("Button/Locked")->setOn(!open);

    Ref<Button> button = card.get<Button>();
    button->usable = open;
    // The list may be filled again with the same cards; without this, one tap would then run
    // several handlers.
    button->onClick.removeAllOf(*this);
    button->onClick.add(*this, [this, world] { EnableStageScreen(world); });
}

void OneLine_UIController::EnableStageScreen(int world) {
    // The button went by looksOpen(), but entry goes by opens(), so a card can be tapped and still
    // refuse.
    if (!progress.opens(world)) {
        // One more level is missing in the package before.
        playOnce(refusedClip);
        // Cards count from 0, so world - 2 is the package before: for world 3 it is child 1, the
        // card of world 2. World 1 has none before it and must never be refused.
        shake(packagesContent->child(world - 2).child(0), 0.3f, {12, 0, 0});
        return;
    }
    Chosen::worldSelected = world;
    title->text = Chosen::worldNames[world - 1];
    score->text = outOf(progress.LevelCrossedForOneWorld(world), Chosen::totalLevelsPerWorld);
    levelScreen->show(Chosen::totalLevelsPerWorld, [this, world](int level) {
        const bool crossed = progress.IsLevelCrossed(world, level);
        return LevelState{.open = progress.isOpen(world, level),
                          .stars = crossed ? 1 : -1,
                          .marked = !crossed && Chosen::isLevelIsHintLevel(level)};
    });
    levelScreen->object().setOn(true);
    worldScene->setOn(false);
}

void OneLine_UIController::LoadLevel(int levelSelected) {
    // Set before the scene loads, because begin() there reads it.
    Chosen::levelSelected = levelSelected;
    loadScene("OneLineGame");
}

// ---- Play

void OneLine_UIControllerForGame::begin(int) {
    const Data<LevelConfig> package = loadData<LevelConfig>(Levels.at(Chosen::worldSelected - 1));
    board->createWay(ReadJson(package->TextList.at(Chosen::levelSelected - 1)));
    // Drawing the last pass is what leads to the win; nothing here asks the board for it.
    board->onComplete.add(*this, [this] { ShowWinUi(); });
    showScore(progress.GetTotalLevelCrossed());
    UpdateHint();
}

void OneLine_UIControllerForGame::frame() {
    if (running()) board->followPointer();
    else board->letGo();
}

void OneLine_UIControllerForGame::UpdateHint() {
    hintText->text = formatText("×{0}", progress.NumberOfHints());
    stageText->text = formatText("第 {0} 关", Chosen::levelSelected);
    packageName->text = Chosen::worldNames[Chosen::worldSelected - 1];
}

void OneLine_UIControllerForGame::revertConnection() {
    if (running()) board->revertConnection();
}

void OneLine_UIControllerForGame::resetGame() {
    if (running()) shell().leave(false);
}

void OneLine_UIControllerForGame::showHints() {
    // showNext() is asked last because asking already shows the steps and moves the count on. It
    // says no when the solution has run out, and then no hint is spent: with three steps a time, a
    // solution of 7 passes takes three hints and the fourth request is free.
    if (!running() || progress.NumberOfHints() < 1 || !hints->showNext(board->stroke().figure())) return;
    progress.useHint();
    UpdateHint();
}

// A level that is won again counts for this score once more.
void OneLine_UIControllerForGame::ShowWinUi() {
    // Read before SetLevelCrossed(), which may raise the total itself; read later, a first win
    // would count twice.
    const int level = progress.GetTotalLevelCrossed() + 1;
    board->ShowAnimationOnAllNodes();
    playOnce(completeClip);
    progress.SetLevelCrossed(Chosen::worldSelected, Chosen::levelSelected);
    UpdateHint();
    showScore(level);
    end(level, true);
}

void OneLine_UIControllerForGame::LoadNextLevel() {
    const bool last = Chosen::levelSelected == Chosen::totalLevelsPerWorld;
    // Moves on only within the package, and before leave(), so that the new number is in place for
    // the next begin().
    if (!last) Chosen::levelSelected++;
    shell().leave(last);
}

}  // namespace puzzle::one_stroke
