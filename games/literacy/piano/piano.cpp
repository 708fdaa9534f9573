/*
 * Lets the notes of a tune fall towards their keys and scores the presses. Init lines up the whole
 * tune at the start, in order of time, and that list is shared by the key presses, which take the
 * earliest note of their key, and by the frame, which removes notes that were missed. Either way
 * the note bursts and shows its points. The game around it watches the score and the clock and
 * ends when one of them reaches zero.
 */
#include "games/literacy/piano/piano.h"

#include "core/state/local_prefs.h"
#include "engine/base/format.h"
#include "engine/draw/particles.h"
#include "games/kit/glasses.h"
#include "games/kit/score.h"
#include "games/kit/stored_choice.h"

namespace literacy::piano {

namespace {
constexpr int passes = 2;
constexpr float startHeight = 500;  // of the first note above its key
constexpr int missCost = 5;
constexpr float missVolume = 0.4f;  // the tune is still to be heard
constexpr float dipSeconds = 0.17f;
constexpr int plainOctave = 4;  // its numbers have no dot
constexpr float noteDotHeight = 20, numberMakesWay = 4;
constexpr float burstSeconds = 1.5f, pointsRise = 110, pointsSeconds = 0.8f;
}  // namespace

// ---- Keys

void Piano_Item::created() {
    posInit = object().rectangle()->anchoredPosition();
    audioS = get<SoundSource>();
    // The object's name is also the pitch by which Init finds the key, so renaming a key breaks
    // both its sound and its notes.
    audioS->clip = findSound("piano/" + object().name);
    if (dot) dot->setOn(octave() != plainOctave);
}

void Piano_Item::playTone() {
    audioS->restart();
    // A quick second press replaces the running dip; otherwise two would set the place of the same
    // key.
    dipping.stop();
    dipping = dip();
    Melody->judge(*this);
}

Routine Piano_Item::dip() {
    Rectangle& place = *object().rectangle();
    // Half a sine wave: the key is lowest, by distKey, after half the time. The rest position is
    // set again afterwards because the last frame seldom falls exactly on the end.
    for (float time = 0; time < dipSeconds; time += frameTime()) {
        place.setAnchoredPosition(posInit - Vec2(0, distKey * std::sin(pi * time / dipSeconds)));
        co_await nextFrame();
    }
    place.setAnchoredPosition(posInit);
}

// ---- Notes

void Piano_Note::dress(Piano_Item& itsKey, const Picture& skin) {
    key = itsKey;
    Note->picture = skin;
    Note->color = behindGlasses() ? randomEyeColor() : key->sign->color;
    number->text = key->number->text;
    dot->setOn(key->octave() != plainOctave);
    // An octave above the plain one puts the dot 20 above and moves the number 4 down; an octave
    // below does the reverse.
    const Vec3 toDot(0, key->octave() - plainOctave, 0);
    dot->setLocalPosition(toDot * noteDotHeight);
    number->object().setLocalPosition(-toDot * numberMakesWay);
}

void Piano_Note::burst(int points) {
    // Hangs beside the note, not below it, because the note is destroyed at the end while the
    // effect runs on.
    Ref<Object> effect = copy(destroyParticles, object().parent());
    effect->setPosition(object().position());
    if (behindGlasses()) giveToEye(*effect, Note->color);
    else effect->getBelow<Particles>(true)->color = Note->color;
    effect->find("Sparks")->setOn(points >= 0);

    Ref<Text> label = effect->getBelow<Text>(true);
    // Gains get a plus sign; 0 and losses print as they are, so a miss reads -5.
    label->text = formatText(points > 0 ? "+{0}" : "{0}", points);
    moveBy(label->object(), {0, pointsRise, 0}, pointsSeconds).ease(Ease::OutQuad);
    change(*label, label->color.a, 0, pointsSeconds).ease(Ease::InQuad);
    // The label has faded after 0.8 seconds, but the particles have until 1.5 before the whole
    // effect is removed.
    pauseFor(*label, burstSeconds).then(*label, [effect] { destroy(effect); });
    destroy(object());
}

// ---- The score

void Piano_Melody::created() {
    // Chosen before Init dresses the notes with it. With an empty skinKey the choice is not
    // stored.
    noteSkinIndex = randomInt(0, int(skins.size()));
    if (!skinKey.empty()) LocalPrefs::SetInt(skinKey, noteSkinIndex);
}

float Piano_Melody::Init(const Melody& melody) {
    // Sums the durations before a note and runs on through both passes, so the second follows
    // without a gap. After tones of 0.5 and 1 the third has an onset of 1.5 and hangs 1.5 times
    // partitureSpeed higher than the first would.
    float onset = 0;
    for (int pass = 0; pass < passes; pass++)
        for (const auto& [pitch, duration] : melody.tones()) {
            Object& key = *keyboard->find(pitch);
            Ref<Piano_Note> one = copy(note, canv)->get<Piano_Note>();
            const float height = (startHeight + partitureSpeed * onset) * unit;
            one->object().setLocalPosition(canv->toLocal(key.position()) + Vec3(0, height, 0));
            one->object().setFirst();  // the one to play next lies on top
            one->dress(*key.get<Piano_Item>(), skins[noteSkinIndex]);
            falling.push_back(one);
            onset += duration;
        }
    return playingTime(onset);
}

// Divided by unit to be in the score's own units, as pointsFor expects; negative once the note is
// below the line.
float Piano_Melody::above(const Piano_Note& one, const Object& line) const {
    return (one.object().localPosition().y - canv->toLocal(line.position()).y) / unit;
}

void Piano_Melody::judge(const Piano_Item& key) {
    // The list is in order of time, so this is the key's earliest note still falling. Keys are
    // compared by identity.
    const auto first = std::ranges::find_if(falling, [&](auto& one) { return &*one->key == &key; });
    if (first == falling.end()) return;
    // A press far too early also uses up the note: it earns 0 and bursts. A press with no note
    // left for the key costs nothing.
    const int points = pointsFor(aboveLine(**first));
    Score += points;
    (*first)->burst(points);
    falling.erase(first);
}

void Piano_Melody::frame() {
    for (auto& one : falling) {
        Object& body = one->object();
        body.setLocalPosition(body.localPosition() - Vec3(0, one->speed * unit * frameTime(), 0));
    }
    // A loop, since a slow frame can carry several notes past the line. It looks at the front,
    // where the earliest note is.
    while (!falling.empty() && above(*falling.front(), *missLine) <= 0) {
        Score -= missCost;
        // Notes go on falling after the end of the game, but without the sound.
        if (!over) playOnce(missSound, missVolume);
        falling.front()->burst(-missCost);
        falling.erase(falling.begin());
    }
}

// ---- The game

void Piano_UI::created() { D_Skin->setOptions(namesOf(*melodies)); }

void Piano_UI::begin(int) {
    const int stored = LocalPrefs::GetInt(sceneKey(D_Skin->get<StoredChoice>()->key));
    // The stored choice may not fit the list of tunes; with five tunes a stored 7 falls back to
    // the first.
    const bool known = stored >= 0 && stored < int(melodies->size());
    secondsLeft = Melody->Init((*melodies)[known ? stored : 0]);
    showScore(Melody->Score);
}

void Piano_UI::frame() {
    if (!running()) return;
    // Held at zero, so that the exact comparison below works.
    secondsLeft = std::max(secondsLeft - frameTime(), 0.0f);
    // A miss can push the score below zero: 3 becomes -2, which is shown as 0 and ends the game.
    // The score therefore has to start above zero.
    const int score = std::max(Melody->Score, 0);
    showScore(score);
    if (score == 0 || secondsLeft == 0) GameOver(score);
}

void Piano_UI::GameOver(int score) {
    // Set before the end, so that notes missed from now on stay silent.
    Melody->over = true;
    end(score);
}

}  // namespace literacy::piano
