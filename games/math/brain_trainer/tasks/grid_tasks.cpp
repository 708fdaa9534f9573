// The tasks whose numbers or pictures stand in cells.
#include "engine/ui/fill_list.h"
#include "games/kit/holds.h"
#include "games/math/brain_trainer/brain_trainer.h"

namespace math::brain_trainer {
namespace {
constexpr int colorfulCells = 24, groupCells = 36, pictureCells = 12, shiningCells = 9;
constexpr float dimmed = 0.5f, resting = 80 / 255.f;  // opacity of a cell that doesn't shine
constexpr float shiningHop = 0.12f, shiningHopTime = 0.3f;

// A number and the colour to write it in, so that scatter needs to know nothing of where either
// comes from.
struct Tinted {
    int number;
    Color color;
};

// Each into a cell of its own, though never the first.
void scatter(const std::vector<Tinted>& numbers, Object& grid, const Ref<Object>& cell, int cells) {
    // Every cell is wiped first, or numbers of the last task would stay in the cells that this one
    // leaves free.
    fillList(grid, cell, cells, [](Object& one, int) { one.get<Text>()->text.clear(); });
    // Starting from 1 leaves one cell fewer than the grid has: 24 cells take at most 23 numbers,
    // 36 take 35.
    const Numbers places = Secondary::CreateRandomNumbersRange(int(numbers.size()), 1, cells - 1, true);
    for (size_t i = 0; i < numbers.size(); i++) {
        Text& text = *grid.child(places[i]).get<Text>();
        text.text = toText(numbers[i].number);
        text.color = numbers[i].color;
    }
}
}  // namespace

// The numbers of several colours stand mixed, and the question is about those of one colour. Its
// name is in the assignment, and the sample shows it.
class MAColorfulNumbersInterfacePlaceholder : public InterfacePlaceholder {
public:
    Ref<Object> cell;
    Ref<Image> sample;  // of the colour that is asked for, beside its name

    MAColorfulNumbersInterfacePlaceholder() : InterfacePlaceholder("Colorful numbers") {}

    void StartWork(const Level& level) override {
        const MAColorfulNumbersTaskCreator task(level);
        std::vector<Tinted> numbers;
        // The lists run in step: numbers[color] holds the numbers written in colorNames[color].
        // Flattened, they can be scattered together.
        for (size_t color = 0; color < task.numbers.size(); color++)
            for (int number : task.numbers[color])
                numbers.push_back({number, Secondary::GetColorForGame(task.colorNames[color])});
        scatter(numbers, screen(), cell, colorfulCells);

        const std::string_view asked = task.colorNames[task.selectedColorForCountingIndex];
        gameManager().txt_Assignment->text = MAStringsForTasks::ColorfulNumbers_Assignment(asked);
        sample->color = Secondary::GetColorForGame(asked);
        sample->object().setOn(true);
        offer(task);
    }

    // The first task may ask for another colour than the example did.
    void StopWork() override { sample->object().setOn(false); }
    void clearScreen() override {
        InterfacePlaceholder::clearScreen();
        // StartWork put the asked colour into this text, so the general description has to come
        // back by hand; the base class clears just the texts on the screen.
        gameManager().txt_Assignment->text = gameManager().txtResourceForGame.of(type.key).Description;
    }
    FIELDS(cell, sample)
};

class MAGroupCountingInterfacePlaceholder : public InterfacePlaceholder {
public:
    Ref<Object> cell;

    MAGroupCountingInterfacePlaceholder() : InterfacePlaceholder("Group counting") {}

    void StartWork(const Level& level) override {
        const MAGroupCountingTaskCreator task(level);
        std::vector<Tinted> numbers;
        // The colour is drawn here and the task never learns of it, so it gives no hint of the
        // answer.
        for (int number : task.operands) numbers.push_back({number, randomEyeColor()});
        scatter(numbers, screen(), cell, groupCells);
        offer(task);
    }
    FIELDS(cell)
};

class MACountingPicturesInterfacePlaceholder : public InterfacePlaceholder {
public:
    Ref<Object> cell;
    std::vector<Picture> fruitsSprites;  // the first is never shown

    MACountingPicturesInterfacePlaceholder() : InterfacePlaceholder("Counting pictures") {}

    void StartWork(const Level& level) override {
        const MACountingPicturesTaskCreator task(level);
        // Drawn once for both groups, so the two sides together show no more kinds than the level
        // allows. The task is made before and does not depend on the kinds.
        const Numbers kinds = Secondary::CreateRandomNumbers(level.maxDifferentTypesOnScreen,
                                                             int(fruitsSprites.size()) - 1, true);
        show("LeftGroup", task.numberOfObjectsOnLeft, kinds, eyeColor(0));
        show("RightGroup", task.numberOfObjectsOnRight, kinds, eyeColor(1));
        screen().find("Operator")->get<Text>()->text = task.currentOperator;
        offer(task);
    }

    void clearScreen() override {
        InterfacePlaceholder::clearScreen();
        // A count of 0 takes no place, so all twelve pictures of each group go, and show never
        // picks from the empty list of kinds.
        for (const char* group : {"LeftGroup", "RightGroup"}) show(group, 0, {}, Color::white);
    }
    FIELDS(cell, fruitsSprites)

private:
    void show(std::string_view group, int count, const Numbers& kinds, Color tint) const {
        // Cell 0 may be taken here, unlike in scatter: the higher levels allow 12 objects on a
        // side, which is every cell there is.
        const Numbers places = Secondary::CreateRandomNumbersRange(count, 0, pictureCells - 1, true);
        fillList(*screen().find(group), cell, pictureCells, [&](Object& one, int place) {
            const bool taken = holds(places, place);
            Image& image = *one.get<Image>();
            // Picked anew for each taken cell, so the kinds mix within a group and one of them may
            // not turn up at all.
            image.picture = taken ? fruitsSprites[pick(kinds)] : Picture();
            image.color = tint.withAlpha(taken ? 1 : 0);
        });
    }
};

class MAMinAndMaxInterfacePlaceholder : public InterfacePlaceholder {
public:
    MAMinAndMaxInterfacePlaceholder() : InterfacePlaceholder("Min and Max") {}

    void StartWork(const Level& level) override {
        const MAMinAndMaxTaskCreator task(level);
        auto number = task.numbers.begin();
        // The task's numbers go to the arms in this order, so it has to bring at least four.
        for (const char* arm : {"UP_TXT", "LEFT_TXT", "RIGHT_TXT", "DOWN_TXT"}) write(arm, toText(*number++));
        write("CENTRE_TXT", task.currentOperator);
        offer(task);
    }
    FIELDS()

private:
    void write(std::string_view name, std::string value) const {
        Text& text = *screen().find(name)->get<Text>();
        text.text = std::move(value);
        text.color = randomEyeColor();
    }
};

class MAShiningNumbersInterfacePlaceholder : public InterfacePlaceholder {
public:
    Ref<Object> cell;

    MAShiningNumbersInterfacePlaceholder() : InterfacePlaceholder("Shining numbers") {}

    void StartWork(const Level& level) override {
        const MAShiningNumbersTaskCreator task(level);
        SetScreenMatrix3x3Values(task.operands, dimmed);
        offer(task);
    }
    // No digit is in an empty list, so all nine rest at about 0.31 opacity. The base version isn't
    // called, as it would replace the digits by blanks.
    void clearScreen() override { SetScreenMatrix3x3Values({}, resting); }
    FIELDS(cell)

private:
    // Behind glasses the digits that shine are the red eye's, and the rest the other's.
    void SetScreenMatrix3x3Values(const Numbers& values, float otherwise) const {
        fillList(screen(), cell, shiningCells, [&](Object& one, int place) {
            // Cells count from 0 and digits from 1, so the last cell, 8, shows 9. Just operands
            // from 1 to 9 can make a cell shine.
            const int digit = place + 1;
            const bool shines = holds(values, digit);
            const float opacity = shines ? 1 : otherwise;
            one.get<Image>()->color = Color::white.withAlpha(opacity);
            Text& text = *one.getBelow<Text>(true);
            text.text = toText(digit);
            text.color = behindGlasses() ? eyeColor(shines ? 0 : 1) : Color::black.withAlpha(opacity);
            if (shines) punchScale(one, Vec3(shiningHop), shiningHopTime);
        });
    }
};

}  // namespace math::brain_trainer
