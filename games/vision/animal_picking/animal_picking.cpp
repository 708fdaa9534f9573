/*
 * Deals boards of white animals and counts the right ones that are left. created makes the white
 * pictures from the coloured ones, and GameStart lays out the grid for the chosen entry and deals.
 * deal tells each AnCityAnswer its picture and whether it is right; a tap on a right one lowers
 * RightCount, and playFrame deals again when that reaches zero.
 */
#include "games/vision/animal_picking/animal_picking.h"

#include "games/kit/glasses.h"
#include "games/kit/pops.h"
#include "games/vision/simultaneous/white_picture.h"

namespace vision::animal_picking {

namespace {
constexpr float hintSeconds = 1;
constexpr float settleSeconds = 0.2f, settleFrom = 0.6f;  // a deal's pictures grow into place
constexpr float farewellSeconds = 0.3f, farewellSize = 1.6f;
}  // namespace

void AnCityManager::created() {
    std::vector<std::string> names;
    for (const DropdownMessage& message : Message) names.push_back(message.Name);
    // The options keep the order of Message, because GameStart looks the entry up by the chosen
    // index.
    Dropdown->setOptions(names);
    for (const Picture& animal : Animal.ColorAnimal)
        Animal.WhiteAnimal.push_back(Picture::fromPixels(whitened(animal)));
}

void AnCityManager::GameStart() {
    _nowMessage = Message.at(Dropdown->chosen);
    GridLayoutGroup->columns = _nowMessage.GridCount;
    GridLayoutGroup->cell = Vec2(float(_nowMessage.GridSize));
    // Places are made only when too few exist, and spare ones are switched off: after a board of
    // 16, one of 9 keeps all sixteen and shows nine.
    while (std::ssize(Answers) < _nowMessage.GenerateCount)
        Answers.push_back(copy(Answer, Ref<Object>(GridLayoutGroup->object())));
    for (int i = 0; i < std::ssize(Answers); i++) Answers[i]->object().setOn(i < _nowMessage.GenerateCount);
    deal();
}

void AnCityManager::playFrame() {
    if (RightCount == 0) deal();
}

// A board without the target is drawn again before anyone sees it.
void AnCityManager::deal() {
    const int kinds = int(Animal.WhiteAnimal.size());
    // The entry must ask for at least one place, since an empty board never holds the target and
    // the loop below would not end.
    std::vector<int> drawn(_nowMessage.GenerateCount);
    int target = 0;
    do {
        // Both lists of animals have the same order, so one number stands for the silhouettes on
        // the board and for the coloured picture.
        target = randomInt(0, kinds);
        for (int& kind : drawn) kind = randomInt(0, kinds);
        RightCount = int(std::ranges::count(drawn, target));
    } while (RightCount == 0);

    for (size_t i = 0; i < drawn.size(); i++)
        Answers[i]->show(Animal.WhiteAnimal[drawn[i]], drawn[i] == target);
    announce(Animal.ColorAnimal.at(target));
}

void AnCityManager::announce(const Picture& target) {
    ImageRight->picture = ImageHint->picture = target;
    hintWindow->setOn(false);  // it pops in anew
    hintWindow->setOn(true);
    // Otherwise the timer of the last deal could close the new hint: if that one was 0.8 s old,
    // this one would stay for only 0.2 s.
    hintShown.cancel();
    hintShown = round.add(after(hintSeconds, [this] { hintWindow->setOn(false); }));
}

void AnCityManager::ended(bool) { hintWindow->setOn(false); }

void AnCityAnswer::show(const Picture& animal, bool isRight) {
    IsRight = isRight;
    picture->picture = animal;
    picture->color = randomEyeColor();
    picture->object().setOn(true);
    growIn(picture->object(), settleFrom, settleSeconds);
}

void AnCityAnswer::Chick() {
    if (Manager->IsPause()) return;
    if (!IsRight) {
        playOnce(ClipError);
        punchTurn(picture->object(), {0, 0, 14}, 0.3f);
        Manager->setScore(Manager->Score() - 1);
        return;
    }
    // Each right picture may lower RightCount only once. Below zero, playFrame would not deal
    // again, as it waits for exactly zero.
    IsRight = false;
    Manager->RightCount--;
    Manager->setScore(Manager->Score() + 1);
    playOnce(ClipChick);
    picture->object().setOn(false);

    // The found picture is hidden at once, so a second image takes over its look and flies off. It
    // starts from size 1 because an earlier farewell may have left it at 1.6.
    farewell->picture = picture->picture;
    farewell->color = picture->color;
    scaleTo(farewell->object(), farewellSize, farewellSeconds).from(1.0f).alone();
    change(*farewell, farewell->color.a, 0, farewellSeconds).alone();
}

}  // namespace vision::animal_picking
