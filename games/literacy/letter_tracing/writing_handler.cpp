/*
 * Runs the writing board: pointer movement becomes a line of ink and a list of passed point
 * numbers, and on release the letter decides whether that list is a stroke. A right line is
 * smoothed and stays, a wrong one is removed. After the last stroke the character moves to the
 * shelf and the next one is loaded into the same board, until the letters run out and the game
 * changes the scene. The current line and its numbers belong together and are emptied together.
 */
#include "games/literacy/letter_tracing/writing_handler.h"

#include "engine/device/input.h"
#include "engine/ui/canvas.h"
#include "games/kit/words.h"
#include "games/literacy/letter_tracing/letter_tracing.h"

namespace literacy::letter_tracing {
using namespace stroke_font;

namespace {
constexpr int plainLevel = 1;  // no numbers and no arrows
constexpr float inkStep = 4;   // the font's units between two points of a line
constexpr float smoothness = 10;
constexpr float nameAfter = 0.9f;  // seconds, when the cheering has died down
constexpr float shelfScale = 0.85f, shelfTime = 0.6f;

// Capitals and small letters share a recording: A and a both give letter/a. The number list has to
// start with zero, since the digit itself is the index.
Sound nameOf(char sign) {
    if (std::isdigit(sign)) return findSound(wordList("numbers").at(sign - '0').voice);
    return findSound(formatText("letter/{}", char(std::tolower(sign))));
}
}  // namespace

void Alphabet_LineRendererAttributes::SetRandomColor() {
    if (!colors.empty()) color = pick(colors);
}

// Index and level are copied once, so the manager must have set them before the board starts.
void Alphabet_WritingHandler::started() {
    game = findOne<Alphabet_GameManager>();
    currentLetterIndex = game->currentLetterIndex;
    currentLetterDidex = game->currentLetterDidex;
    LoadLetter();
}

// The index must be below the length of letters. The old character is not removed here; putOnShelf
// has to have moved it away before.
void Alphabet_WritingHandler::LoadLetter() {
    const std::string sign = letters.substr(currentLetterIndex, 1);
    const Letter written = letterOf(sign[0]);
    letter = TracedLetter(written);
    letterDone = false;
    setRandomColor = true;

    sheet->open(sign);
    model->text = sign;
    // Shifted left by half its width to stand centred: a character 130 wide starts at -65.
    character = addPart(sign, sheet->object(), {-written.width() / 2, 0});
    Drawing& picture = character->add<Drawing>();
    picture.addTracks(written);
    // The ink hangs below the character, so it travels along to the shelf.
    ink = addPart("Ink", *character);
    numbers.clear();
    if (currentLetterDidex != plainLevel) {
        picture.addGuides(written);
        for (int stroke = 0; stroke < int(written.strokes.size()); stroke++)
            numbers.push_back(StrokeNumber::make(*character, written, stroke));
    }
    showNextStroke();
    // A character finished within 0.9 seconds still has its name waiting; without this it would be
    // spoken over the next one.
    cancelTimers();
    after(nameAfter, [sign] { playOnce(nameOf(sign[0])); });
}

// Numbers and parts are both built in the order of the strokes, so one index serves both. On the
// plain level the list is empty and nothing happens.
void Alphabet_WritingHandler::showNextStroke() {
    const int next = letter.nextPart();
    for (int i = 0; i < int(numbers.size()); i++) {
        numbers[i]->object().setOn(!letter.parts[i].succeded);
        numbers[i]->select(i == next);
    }
}

void Alphabet_WritingHandler::frame() {
    if (timeScale() == 0 || letterDone || !game->running()) return;
    const Vec2 position = localPoint(*character, input.pointer.position);
    const Press press = pen.read();
    // A new press, or a pen gone without a release, drops the unfinished line. A release must not,
    // because the line is judged further down.
    if (press.down || !(press.held || press.up)) forgetStroke();
    // At a press currentPosition is still where the pointer was before, perhaps measured in an
    // earlier character, so nothing is filled in from there.
    if (press.down) TouchLetterHandle(true, position);
    else  // a quick finger must not jump over a point between two frames
        for (Vec2 place : evenly({currentPosition, position}, inkStep)) TouchLetterHandle(false, place);
    currentPosition = position;
    // Comes after the touches, so that a point reached in the frame of the release still counts.
    if (press.up) EndTouchLetterHandle();
    Hand->setOn(bool(currentLineRender));
    Hand->setPosition(worldPoint(object(), input.pointer.position));
}

void Alphabet_WritingHandler::record(const Alphabet_TracingPoint& point) {
    if (currentTracingPoints.empty() || currentTracingPoints.back() != point.index)
        currentTracingPoints.push_back(point.index);
}

// Follows the rules of numbersAlong, or a well drawn stroke would not match: the first number
// comes from a press, later ones from passing, and dots count when pressed. Places off the strokes
// add neither ink nor numbers.
void Alphabet_WritingHandler::TouchLetterHandle(bool began, Vec2 position) {
    if (began) {
        const auto* point = letter.pressedAt(position);
        // A press away from the points starts no line, so its release is not judged and makes no
        // sound.
        if (!point || currentLineRender) return;
        record(*point);
        // All lines of a character share the colour.
        if (std::exchange(setRandomColor, false)) lineRendererTemplate->SetRandomColor();
        currentLineRender = copy(lineRendererTemplate, ink);
        currentLineRender->points = {position, position};  // seen as a dot
        Hand->get<Image>()->color = currentLineRender->color;
        return;
    }
    if (!currentLineRender || !letter.onStrokes(position)) return;
    if (const auto* point = letter.passedAt(position)) {
        if (point->single_touch) return;
        record(*point);
    }
    auto& points = currentLineRender->points;
    if (glm::distance(points.back(), position) > inkStep) points.push_back(position);
}

void Alphabet_WritingHandler::EndTouchLetterHandle() {
    // Both are emptied before judging, since an accepted stroke may load the next character.
    const auto line = std::exchange(currentLineRender, {});
    const auto passed = std::exchange(currentTracingPoints, {});
    if (!line) return;
    if (letter.accept(passed)) {
        // A dot has one number and keeps its points as they are.
        if (passed.size() > 1) line->points = MakeSmoothCurve(line->points, smoothness);
        playOnce(positiveSound);
    } else {
        playOnce(wrongSound);
        destroy(line->object());
        shake(*sheet->paper, 0.3f, {12, 0, 0});
    }
    CheckLetterDone();
}

// The pen was taken away: a half stroke is no mistake.
void Alphabet_WritingHandler::forgetStroke() {
    currentTracingPoints.clear();
    if (currentLineRender) destroy(std::exchange(currentLineRender, {})->object());
}

void Alphabet_WritingHandler::CheckLetterDone() {
    if (letter.nextPart() >= 0) return showNextStroke();
    letterDone = true;
    // Must come before the next character is loaded, which overwrites character and numbers.
    putOnShelf();
    LoadNextLetter();
}

// The next character comes at once; there the child can still admire this one.
void Alphabet_WritingHandler::putOnShelf() {
    // The number of the last stroke is still on, because showNextStroke is skipped once nothing is
    // open.
    for (auto& number : numbers) number->object().setOn(false);
    for (auto& earlier : shelf->children()) destroy(earlier);
    // Read before the change of parent. The sheet's offset is divided by its scale to be in the
    // character's units: with the character at -65 and the sheet at 100 with scale 2, the place is
    // -65 + 50 = -15, and the slide goes to -12.75.
    const Vec2 place = flat(character->localPosition()) +
                       flat(sheet->object().localPosition()) / sheet->object().localScale().x;
    character->setParent(shelf);
    slideTo(*character, place * shelfScale, shelfTime).ease(Ease::InOutCubic);
    scaleTo(*character, shelfScale, shelfTime).ease(Ease::InOutCubic);
    // Switched off first, because the stars are still on from the character before and would not
    // start anew.
    stars->setOn(false);
    stars->setOn(true);
}

void Alphabet_WritingHandler::LoadNextLetter() {
    playOnce(cheeringSound);
    if (currentLetterIndex + 1 == int(letters.size())) return game->LoadScene(false);
    currentLetterIndex++;
    LoadLetter();
}

}  // namespace literacy::letter_tracing
