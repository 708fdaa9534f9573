/*
 * Shows the numbers of a task one by one, then asks for the result. StartWork puts up the first
 * number; from there frame measures both the number and the blank after it with one timer and
 * swaps between the two. The optional task doubles as the switch: while it is empty, frame does
 * nothing.
 */
#include "games/kit/interval.h"
#include "games/math/brain_trainer/brain_trainer.h"

namespace math::brain_trainer {
namespace {
constexpr float timeLimitInterval = 0.7f;  // the blank between two numbers
}

// Numbers come one after the other. Only after the last are there answers, and does the time bar go on.
class MAFlashingNumbersInterfacePlaceholder : public InterfacePlaceholder {
public:
    MAFlashingNumbersInterfacePlaceholder() : InterfacePlaceholder("Flashing numbers") {}

    void StartWork(const Level& level) override {
        task.emplace(level);
        timeLimit = float(level.displayTimeSec);
        timer = 0;
        i_curentValue = 0;
        notShowNumber = false;
        label().text = toText(task->operands[0]);
        gameManager().buttons->SetButtonsText({});
    }

    void StopWork() override { task.reset(); }

    void frame() override {
        if (!task || gameManager().held()) return;
        if (!intervalOver(timer, notShowNumber ? timeLimitInterval : timeLimit)) return;
        if (notShowNumber) ShowNextValue();
        else ValueOnDisplayUpdate();
    }
    FIELDS()

private:
    void ShowNextValue() {
        notShowNumber = false;
        label().text = toText(task->operands[i_curentValue]);
        label().color = randomEyeColor();
    }

    void ValueOnDisplayUpdate() {
        notShowNumber = true;
        label().text.clear();
        // The index moves on when a number goes, so after the last of four it is 4 and the answers
        // come without another blank.
        if (++i_curentValue < task->operands.size()) return;
        offer(*task);
        // Only now, since offer still reads the task that this destroys.
        StopWork();
    }

    std::optional<MAFlashingNumbersTaskCreator> task;  // while it flashes
    size_t i_curentValue = 0;
    float timer = 0, timeLimit = 0;
    bool notShowNumber = false;
};

}  // namespace math::brain_trainer
