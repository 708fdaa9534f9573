/*
 * Runs one stage after another: Play sets the time, the card, the empty base and the loose parts,
 * and each part dropped on the zone then arrives in entered. A decoy costs time there, while a
 * true part moves from the table to the assembly and lowers _true. At 0 the finished figure is
 * sent off and Play begins the next stage. The part components are reused from stage to stage.
 */
#include "games/vision/figure_assembly/figure_assembly.h"

#include "games/kit/game_shell.h"
#include "games/kit/glasses.h"
#include "games/kit/pops.h"

namespace vision::figure_assembly {

namespace {
constexpr int decoys = 2;
constexpr float decoyCost = 3;  // seconds
constexpr float settleSeconds = 0.25f, answerSeconds = 0.35f;
constexpr float bowSeconds = 0.6f, flightSeconds = 0.4f;  // of a finished figure

void settle(Object& object, float from) { growIn(object, from, settleSeconds); }
}  // namespace

void ScientificBaseManager::created() {
    Part = table->getAllBelow<ScientificBaseMove>(true);
    for (auto& part : Part) {
        Draggable& piece = *part->get<Draggable>();
        piece.targets = {zone};
        piece.onEnter.add(*this, [this, part](Ref<Object>) { entered(*part); });
    }
}

void ScientificBaseManager::GameStart() { Play(randomFigure()); }

void ScientificBaseManager::frame() {
    SimultaneousVisionUI::frame();
    // A decoy can take the remaining time below zero, which the bar must not show.
    SliderTime->value = std::max(RemainingTime(), 0.0f) / startTime;
}

void ScientificBaseManager::Play(int chosen) {
    _levels = chosen;
    _true = figure().Number();
    setRemainingTime(startTime);
    Reference->showWhole(figure());
    assembly->showBase(figure());
    layOutParts();
}

const Player& ScientificBaseManager::RandomOther() const {
    const int count = int(Players->size());
    // The upper bound is left out, so the offset runs from 1 to count - 1 and never leads back to
    // the stage's own figure. With 5 figures, figure 3 and offset 4 give 7 % 5 = 2. There must be
    // at least two figures.
    return Players->at((_levels + randomInt(1, count)) % count);
}

void ScientificBaseManager::layOutParts() {
    struct Loose {
        std::string picture;
        std::optional<int> number;
    };
    std::vector<Loose> loose;
    for (int i = 0; i < figure().Number(); i++) loose.push_back({figure().Sprites[i].picture, i});
    for (int i = 0; i < decoys; i++) {
        const Player& other = RandomOther();  // its last part is never lent
        loose.push_back({other.Sprites[randomInt(0, other.Number() - 1)].picture, std::nullopt});
    }
    loose = shuffled(loose);

    // This also brings back the parts that were switched off when they were placed in the stage
    // before.
    for (size_t i = 0; i < Part.size(); i++) Part[i]->object().setOn(i < loose.size());
    for (size_t i = 0; i < loose.size(); i++) {
        // The table needs two parts more than the largest figure has: a figure of 5 takes 7, and
        // at() throws when they run out.
        ScientificBaseMove& part = *Part.at(i);
        part.number = loose[i].number;
        part.image->picture = findPicture(loose[i].picture);
        part.image->color = randomEyeColor();
        settle(part.image->object(), 0.3f);
    }
}

// A decoy stays in play after its way home and costs the same again at the next try.
void ScientificBaseManager::entered(ScientificBaseMove& part) {
    if (!part.number) {
        part.get<Draggable>()->goHome();
        setRemainingTime(RemainingTime() - decoyCost);
        playOnce(ClipFalse);
        punchTurn(*PlayerAnim, {0, 0, 14}, answerSeconds);
        punch(SliderTime->object(), {24, 0, 0}, answerSeconds);
        return;
    }
    // It goes home before it is switched off, so that the next stage finds it in its place on the
    // table.
    part.get<Draggable>()->goHomeNow();
    part.object().setOn(false);
    settle(assembly->put(figure().Sprites[*part.number], randomEyeColor()), 1.5f);
    playOnce(ClipTrue);
    punch(*PlayerAnim, {0, 40, 0}, answerSeconds, 4);
    setScore(Score() + 1);
    if (--_true > 0) return;
    // The copy of the assembly has to be taken before Play, which empties the assembly for the
    // next figure.
    celebrate();
    Play(randomFigure());
}

// The next one waits unseen until the finished figure has flown off to the score.
void ScientificBaseManager::celebrate() {
    playOnce(ClipDone);
    Object& whole = finished->object();
    // The bow before this one may still be running on the same object.
    endTweens(whole);
    finished->copyLook(*assembly);
    whole.setOn(true);
    whole.setPosition(zone->position());
    scaleTo(whole, 1.0f, bowSeconds).from(zone->localScale()).ease(Ease::OutElastic);
    flyInto(whole, shell().score->object(), bowSeconds, flightSeconds);
    // The delay is the length of the bow, so the new figure starts to grow when the finished one
    // takes off.
    scaleTo(assembly->object(), 1.0f, settleSeconds).from(0.0f).delay(bowSeconds).ease(Ease::OutBack).alone();
}

}  // namespace vision::figure_assembly
