/*
 * Turns a text into letters that can be traced and keeps track of how far they are written.
 * write() lays out the text and build() puts the pieces of a letter's strokes into one flat list
 * of paths, in the order of writing. The completed flags are the shared state: the first path
 * still open decides which number shows and where the hint hand starts. A path's fillAmount is its
 * ink, set by the finger from outside or moved by flowTo() when the path fills up or drains.
 */
#include "games/literacy/tracing_book/shape.h"

#include "engine/ui/canvas.h"

namespace literacy::tracing_book {
using namespace stroke_font;

namespace {
constexpr float fillSpeed = 1.2f;    // of a path, a second
constexpr int secondsPerLetter = 6;  // for three stars, in a word

// Gives -1 for an empty list as well, so the result must be checked before it is used as an index.
template <class Part>
int firstOpen(const std::vector<Ref<Part>>& parts) {
    const auto open = std::ranges::find_if(parts, [](const auto& part) { return !part->completed; });
    return open == parts.end() ? -1 : int(open - parts.begin());
}
}  // namespace

// ---- ETB_Path

void ETB_Path::AutoFill() {
    // A routine that is still draining would pull fillAmount down while the new one pulls it up.
    stopRoutines();
    flowTo(1);
}

void ETB_Path::Reset() {
    SetNumbersVisibility(true);
    completed = false;
    // With a fixed order, ShowPathNumbers() has to open the right start afterwards.
    if (!shape->enablePriorityOrder) SetNumbersStatus(true);
    stopRoutines();
    flowTo(0);
}

Routine ETB_Path::flowTo(float goal) {
    // Amounts above whole look the same as a full line, so a drain from there would seem to hang
    // at first.
    fillAmount = std::min(fillAmount, fill.whole);
    while (fillAmount != goal) {
        fillAmount = stepTowards(fillAmount, goal, fillSpeed * frameTime());
        co_await nextFrame();
    }
}

void ETB_Path::SetNumbersStatus(bool on) {
    // Without a fixed order, switching off closes a completed path but leaves an unfinished one
    // open to a press.
    if (on || shape->enablePriorityOrder || completed) startOpen = on;
    number->select(on || !shape->enablePriorityOrder);
}

void ETB_Path::draw(Painter& painter, Bounds2D) {
    if (fillAmount <= 0) return;
    std::vector<Painter::LinePoint> line;
    for (Vec2 point : piece.points(std::min(fillAmount / fill.whole, 1.0f)))
        line.push_back({deep(point), inkWidth + 1, color});  // no white seam is left beside it
    painter.line(line);
}

// ---- ETB_Shape

std::vector<Ref<ETB_Shape>> ETB_Shape::write(const std::string& text, Object& parent) {
    const SetWord word(text);
    std::vector<Ref<ETB_Shape>> shapes;
    for (size_t i = 0; i < word.letters.size(); i++) {
        ETB_Shape& shape = addPart(word.letters[i].sign, parent, {word.lefts[i], 0})->add<ETB_Shape>();
        shape.build(word.letters[i]);
        // One clock runs over the whole word.
        shape.threeStarsTimePeriod =
            std::max(shape.threeStarsTimePeriod, secondsPerLetter * int(text.size()));
        // For "cat", 6 * 3 = 18 seconds earn three stars and 36 earn two. A single letter keeps
        // the default of 10, which gives 20.
        shape.twoStarsTimePeriod = 2 * shape.threeStarsTimePeriod;
        shapes.push_back(shape);
    }
    return shapes;
}

void ETB_Shape::build(const Letter& letter) {
    width = letter.width();
    Drawing& picture = object().add<Drawing>();
    picture.addTracks(letter);
    picture.addGuides(letter);

    Ref<Object> inks = addPart("Paths", object()), numbers = addPart("Numbers", object());
    for (int stroke = 0; stroke < int(letter.strokes.size()); stroke++)
        for (int piece = 0; piece < int(letter.strokes[stroke].size()); piece++) {
            ETB_Path& path = addPart("Path", *inks)->add<ETB_Path>();
            path.piece = letter.strokes[stroke][piece];
            path.fill = PathFill(path.piece);
            path.goesOn = piece > 0;
            path.shape = *this;
            path.number = StrokeNumber::make(*numbers, letter, stroke, piece);
            paths.push_back(path);
        }
}

int ETB_Shape::GetCurrentPathIndex() const { return firstOpen(paths); }

bool ETB_Shape::IsCurrentPath(const Ref<ETB_Path>& path) const {
    if (!enablePriorityOrder) return true;
    const auto place = std::ranges::find(paths, path);
    return path && (place == paths.end() ||
                    std::all_of(paths.begin(), place, [](const auto& before) { return before->completed; }));
}

// An index of -1 matches no path, so it switches the whole letter off.
void ETB_Shape::ShowPathNumbers(int index) {
    for (int i = 0; i < int(paths.size()); i++) paths[i]->SetNumbersStatus(i == index);
}

// It shows the rest of the stroke, as far as the pen stays down.
void ETB_Shape::EnableTracingHand() {
    const int current = GetCurrentPathIndex();
    if (current < 0) return;
    Stroke rest{paths[current]->piece};
    // A path that doesn't go on from the one before it begins a new stroke, and the hint ends
    // there.
    for (size_t i = current + 1; i < paths.size() && paths[i]->goesOn; i++) rest.push_back(paths[i]->piece);
    std::vector<HintHand::Spot> way;
    for (Vec2 point : wayOf(rest)) way.emplace_back(screenPoint(object(), point));
    tracingHand->trace(std::move(way));
}

int ETB_CompoundShape::GetCurrentShapeIndex() const { return firstOpen(shapes); }

}  // namespace literacy::tracing_book
