/*
 * Shows a text with one or two characters hidden and lets the child choose what belongs there.
 * GameStart prepares cell sizes and the pool of wrong characters for the chosen kind; TextSet
 * draws a question from that pool and fills cells and options. Taps and arrow keys both end in an
 * answer, which TextLineTrue judges. SaveGridText carries the blank cells from TextSet to the
 * right answer, when they are uncovered.
 */
#include "games/literacy/text_select/text_select.h"

#include "core/tools/input_tool.h"
#include "engine/base/text.h"
#include "games/kit/game_shell.h"
#include "games/kit/holds.h"
#include "games/kit/played_with.h"
#include "games/literacy/text_select/question.h"

namespace literacy::text_select {
namespace {
constexpr float cellSizes[]{120, 100, 80};  // by level
constexpr const char* ShuZi = "+-×÷1234567890";
constexpr const char* ZiMu = "qwertyuiopasdfghjklzxcvbnm";
constexpr const char* labels[]{"A:", "B:", "C:", "D:"};
constexpr float arrowTurns[]{90, -90, 180, 0};  // up, down, left, right
constexpr float shakeTime = 0.35f, shakeWidth = 14;

bool byKeys() { return withPad() || inHeadset(); }

// Cells and options each have a colour, which must not tell anything.
void SetSiblingIndex(Object& grid) {
    // Each move shifts other children, so one may be moved twice and another not at all; that is
    // mixed enough for colours.
    for (int i = 0; i < grid.childCount(); i++) grid.child(i).setPlace(randomInt(0, grid.childCount()));
}
}  // namespace

void TextCell::setBlank(bool blank) {
    tile->setOn(!blank);
    gap->setOn(blank);
}

void TS_Item::But_Item() { findOne<TS_GameManager>()->TextLineTrue(*this); }

void TS_GameManager::begin(int level) {
    Dropdown& kinds = *page->Dropdown_Word;
    // Chosen before TextGame::begin, so that the game starts with the kind drawn here.
    if (withPad()) kinds.setSilently(randomInt(0, int(kinds.options.size())));
    TextGame::begin(level);
}

void TS_GameManager::GameStart() {
    cells->cell = Vec2(cellSizes[diff]);
    for (const auto& cell : cells->object().getAllBelow<TextCell>(true))
        cell->tile->setLocalScale(cellSizes[diff] / cell->tile->rectangle()->width());

    std::string pool = skin == texts::arithmetic ? ShuZi : skin == texts::english ? ZiMu : "";
    if (skin == texts::idioms)
        for (const std::string& line : *HanZi) pool += line;
    // Split by characters and not by bytes, since × and ÷ take more than one byte in UTF-8.
    DiSanZhe = characters(pool);
    page->provenance->object().setOn(skin != texts::arithmetic);  // its hint would give the answer away
}

void TS_GameManager::TextSet() {
    // Must come before the filling: cells and options are addressed by their place, and a later
    // shuffle would mix the text itself.
    SetSiblingIndex(cells->object());
    SetSiblingIndex(*options);
    const Question question = questionFor(Item.name, diff, DiSanZhe);

    const std::vector<std::string> signs = characters(Item.name);
    SaveGridText.clear();
    for (int i = 0; i < cells->object().childCount(); i++) {
        Ref<TextCell> cell = cells->object().child(i).get<TextCell>();
        cell->object().setOn(i < int(signs.size()));
        if (!cell->object().on()) continue;
        const bool blank = holds(question.blanks, i);
        // Written into hidden cells as well, so that uncovering one later needs only
        // setBlank(false).
        cell->sign->text = signs[i];
        cell->setBlank(blank);
        if (blank) SaveGridText.push_back(cell);
    }

    for (int i = 0; i < options->childCount(); i++) {
        TS_Item& one = option(i);
        // Set anew for each option, because the same objects serve every question.
        one.IsAsner = i == question.right;
        // There are 2 options at level 0, 3 at level 1 and 4 at level 2, if enough different ones
        // can be drawn; the rest are switched off.
        one.object().setOn(i < int(question.options.size()));
        if (!one.object().on()) continue;
        one.label->text = labels[i];
        one.offer->text = question.options[i];
        one.arrow->setOn(byKeys());
        one.arrow->setLocalAngles({0, 0, arrowTurns[i]});
    }
}

void TS_GameManager::frame() {
    TextGame::frame();
    // The numbers follow the order of arrowTurns, so each key picks the option that shows its
    // arrow.
    if (InputTool::UpArrowDown()) ButAnswer(0);
    if (InputTool::DownArrowDown()) ButAnswer(1);
    if (InputTool::LeftArrowDown()) ButAnswer(2);
    if (InputTool::RightArrowDown()) ButAnswer(3);
}

void TS_GameManager::TextLineTrue(TS_Item& chosen) {
    // Ignores answers while no question is open, such as a second tap during the celebration.
    if (!asking()) return;
    if (!chosen.IsAsner) {
        playOnce(ACs.back());
        shake(chosen.object().child(0), shakeTime, {shakeWidth, 0, 0});
        // The question stays as it is, so the child can choose again.
        return;
    }
    std::vector<Ref<Object>> faces{chosen.object().child(0)};
    // Empties the list while its cells are uncovered, so none is left over for the next text.
    for (const auto& cell : std::exchange(SaveGridText, {})) {
        cell->setBlank(false);
        faces.push_back(cell->tile->child(0));
    }
    TrueTextNext(celebrate(faces));
}

}  // namespace literacy::text_select
