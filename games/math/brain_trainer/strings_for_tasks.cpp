/*
 * Supplies the wording of the tasks: line templates, three texts for each kind of task, and the
 * verdict on a result. The constructor starts from the texts for red and blue, then picks the
 * templates and overwrites the few texts that differ for the given Glasses value. Numbered
 * placeholders and {DCorrAnswers} come back unfilled, so filling them is left to the caller.
 */
#include "games/math/brain_trainer/strings_for_tasks.h"

#include <algorithm>

#include "engine/base/text.h"

namespace math::brain_trainer {
namespace {
// A placeholder's number is its place among that line's own arguments, not a fixed role: {1} is
// the operator in calculation but the result in equation. firstBlank stays 0 because equation
// opens with a blank.
TaskLines plainLines() {
    return {.calculation = "{0} {1} {2} = ?",
            .equation = "[ ] {0} [ ] = {1}",
            .firstHidden = "?{0}{1}={2}",
            .secondHidden = "{0}{1}?={2}",
            .symbolHidden = "{0} ? {1}={2}",
            .twoSymbolsHidden = "{0} [ ] {1} [ ] {2} = {3}",
            .threeNumbers = "{0} {1} {2} {3} {4} = ?"};
}

// The templates are written in red and blue, and second replaces the blue. Their placeholders are
// numbered as in plainLines(), so both sets can be filled alike. firstBlank is the length of the
// opening red tag, 15 characters, because the first blank of equation follows it directly.
TaskLines linesInRedAnd(std::string_view second) {
    auto tinted = [&](std::string_view redAndBlue) { return replaced(redAndBlue, "#0000FF", second); };
    return {
        .calculation = tinted("<color=#FF0000>{0} {1}</color> <color=#0000FF>{2} = ?</color>"),
        .equation = tinted("<color=#FF0000>[ ] {0} [ ]</color> <color=#0000FF>= {1}</color>"),
        .firstHidden = tinted("<color=#FF0000> ? {0}</color> <color=#0000FF>{1} = {2}</color>"),
        .secondHidden = tinted("<color=#FF0000>{0} {1}</color><color=#0000FF> ? = {2}</color>"),
        .symbolHidden = tinted("<color=#FF0000>{0} ? </color><color=#0000FF>{1} = {2}</color>"),
        .twoSymbolsHidden = tinted("<color=#FF0000>{0} [ ] {1}</color> <color=#0000FF>[ ] {2} = {3}</color>"),
        .threeNumbers = tinted("<color=#FF0000>{0} {1} {2}</color> <color=#0000FF>{3} {4} = ?</color>"),
        .firstBlank = std::string_view("<color=#FF0000>").size()};
}

// of() looks keys up with at(), which throws for an absent one, so the spelling must match
// TaskType::key. The keys are views and need text that outlives the map, as literals do. Colorful
// numbers has no Assignment here because ColorfulNumbers_Assignment() words it by colour.
std::map<std::string_view, TaskTexts> redAndBlueTexts() {
    return {
        {"Calculation",
         {"解决问题", "解决一个数学问题",
          "目标是找到一个正确的答案。从四种可能的答案中选择正确答案。例如，6+2的正确答案是8"}},
        {"Choose a symbol",
         {"选择一个符号来完成问题", "选择一个符号来解决问题",
          "目标是选择一个符号来完成问题并解决它。例如解决一个问题2？3=5您需要选择一个“+”符号"}},
        {"Choose a number",
         {"选择一个数字来完成这个问题", "选择一个数字来得到答案",
          "填一个缺的数字，这样问题就解决了。在问题3+？=5中？是缺失的数字2"}},
        {"Counting pictures",
         {"解决问题", "对图片进行计算",
          "你必须解决一个用不同的图片代替数字的问题。图片的数量代表了它的价值。例如3只小螃蟹+"
          "4只小螃蟹，正确答案是7"}},
        {"Moving numbers",
         {"解决问题", "解决运动中的问题.",
          "目标是解决这个问题以得到正确的答案。如果有减号或除号，则总是先使用较大的数字。所以如果你看到数字5"
          "和30和除法符号，正确答案是6"}},
        {"Flashing numbers",
         {"将所有显示的数字相加", "加上你看到的所有数字",
          "首先你会看到一组闪烁的数字，你必须把它们加在一起。然后从四种可能性中选择正确答案。"}},
        {"Colorful numbers",
         {"", "相同颜色的数字相加", "你必须加上所有相同颜色的数字。颜色在上方提示中指定。小心点，它变了。"}},
        {"Shining numbers",
         {"相加所有红色的数字", "在突出显示的红色数字中计数数字", "仅计算高亮显示的红色数字"}},
        {"Min and Max",
         {"使用最高和最低的数字", "用最小数字和最大数字计数",
          "首先确定所示的四个数中的最高数，然后确定最低数，然后解决问题。如果有减号或除号，总是先使用最大的数"
          "字"}},
        {"Group counting",
         {"将显示的所有数字相加", "将显示的所有数字相加",
          "将所有显示的数字相加，然后从四种可能性中选择正确的数字"}},
        {"Three numbers", {"解决问题.", "三个数的问题.", "用三个数字解一道题."}},
        {"Equation",
         {"填写数字以完成方程式.", "填写数字以得到答案.",
          "填写第一个数字，然后填写第二个数字，得到正确的方程式。例如，如果问题是？- ? =8，你必须从数字1 5 9 "
          "0中选择，首先选择数字9，然后选择数字1"}},
        {"Choose 2 symbols",
         {"选择2个符号以获得正确答案", "为公式选择符号。",
          "选择正确的符号来完成等式。例如4？4个？1=1正确的符号是“-”和“+”"}},
    };
}

// By the stars that were won. Each row goes from as many mistakes as stars were lost down to none, when the
// time alone took them.
const std::vector<const char*> guideTexts[] = {
    {"您只正确回答测试问题中的{DCorrAnswers}个。很可惜，你不会因为这个结果而被授予一颗星星。",
     "您已正确回答测试问题中的{DCorrAnswers}个。你的回答很快，但你犯了太多的错误，不能被授予一颗星星。",
     "您已正确回答测试问题中的{DCorrAnswers}个。虽然你的回答并不慢，但你犯了太多的错误，不能被授予一颗星星。",
     "您已正确回答测试问题中的{DCorrAnswers}"
     "个。但是，你的回答很慢，而且还犯了两次错误。你不会因此得到一颗星星。",
     "您已正确回答测试问题中的{DCorrAnswers}个。然而，你的回答太慢了，你不能因此而获得星星奖。",
     "您已正确回答测试问题中的{DCorrAnswers}个。然而，你的回答太慢了，你不能因此得到一颗星星。"},
    {"您已正确回答测试问题中的{DCorrAnswers}个。你回答得很快，但你犯了很多错误，所以你的5颗星中只有1颗星。",
     "您已正确回答测试问题中的{DCorrAnswers}"
     "个。你的答案来得很快，但是你已经错误地回答了三次，因此只得到了5颗星中的1颗星.",
     "您已正确回答测试问题中的{DCorrAnswers}个。你的回答不是很快，你犯了两个错误。5颗星中只有1颗星。",
     "您已正确回答测试问题中的{DCorrAnswers}个。但是，你回答得很慢，所以你只配得上5颗星中的1颗星.",
     "您已正确回答测试问题中的{DCorrAnswers}个。但是，你回答得太慢了，所以5颗星中只有1颗星。"},
    {"您已正确回答测试问题中的{DCorrAnswers}"
     "个。你的答案来得很快，但你犯了三个错误，因此只得到了5颗星中的2颗星。",
     "您已正确回答测试问题中的{DCorrAnswers}"
     "个。虽然你的答案并不太慢，但你的两个答案是错误的。因此，你从5中获得2颗星。",
     "您已正确回答测试问题中的{DCorrAnswers}"
     "个。但是，你回答得很慢，并且犯了一个错误，所以你得到了5颗星中的2颗星。",
     "您已正确回答测试问题中的{DCorrAnswers}个。然而，你回答得很慢，所以你应该得到5个中的2星。"},
    {"您已正确回答测试问题中的{DCorrAnswers}个。你的回答很快，但你犯了两个错误，所以5颗星中只有3颗星。",
     "您已正确回答测试问题中的{DCorrAnswers}个。你的回答很快，但你犯了一个错误，所以5颗星中只有3颗星。",
     "您已正确回答测试问题中的{DCorrAnswers}个。你的回答不是很快，但你得到了3颗星。"},
    {"您已正确回答测试问题中的{DCorrAnswers}个。你的回答来得很快，但你犯了个错误。你应该得到5颗星中的4颗星。",
     "您已正确回答测试问题中的{DCorrAnswers}个。你的回答很快，你得到了5颗星中的4颗星。"},
    {"您已正确回答测试问题中的{DCorrAnswers}个。你的回答很快，所以你应该得到所有的5颗星！"},
};
}  // namespace

MAStringsForTasks::MAStringsForTasks(Glasses glasses) : texts(redAndBlueTexts()) {
    // A reference into the map stays valid through the assignments below, since std::map does not
    // move its elements.
    std::string& picturesHelp = texts["Counting pictures"].Help;
    switch (glasses) {
        case Glasses::redBlue:
            lines = linesInRedAnd("#0000FF");
            break;
        case Glasses::redGreen:
            lines = linesInRedAnd("#00FF00");
            picturesHelp =
                "你必须解决一个用不同的图片代替数字的问题。图片的数量代表了它的价值。例如3只小鸡+"
                "4只小鸡，正确答案是7";
            break;
        case Glasses::none:
            lines = plainLines();
            picturesHelp =
                "你必须解决一个用不同的图片代替数字的问题。图片的数量代表了它的价值。例如3个苹果+"
                "4个苹果，正确答案是7";
            texts["Shining numbers"] = {"在突出显示的框中相加所有数字", "在突出显示的框中计数数字",
                                        "仅计算网格中高亮显示的数字"};
    }
}

// Knows the names in MAColorfulNumbersTaskCreator::colorNames; a colour added there needs a line
// here too.
std::string MAStringsForTasks::ColorfulNumbers_Assignment(std::string_view colorName) {
    if (colorName == "red") return "加上所有红色的数字";
    if (colorName == "yellow") return "加上所有黄色的数字";
    if (colorName == "green") return "加上所有绿色的数字";
    if (colorName == "blue") return "加上所有蓝色的数字";
    return "Error: incorrect value";
}

std::string MAStringsForTasks::GuideText(int stars, int mistakes) {
    if (stars < 0 || stars >= int(std::size(guideTexts))) return "error";
    // A row holds 6 - stars texts, so its length gives the stars lost. For 3 stars lost is 2: one
    // mistake picks index 1, none picks index 2, and seven are clamped to 2 and pick index 0.
    const int lost = int(guideTexts[stars].size()) - 1;
    return guideTexts[stars][lost - std::clamp(mistakes, 0, lost)];
}

}  // namespace math::brain_trainer
