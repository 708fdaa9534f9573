#pragma once
// The way into the pinyin lessons and quizzes. All of them are held upright.
#include "engine/device/window.h"
#include "engine/ui/button.h"
#include "engine/world/routine.h"

namespace courses::preschool_class {

class PreschoolClassCtr : public Component {
public:
    void OpenObject(Ref<Object> panel);
    void CloseObject(Ref<Object> panel);
    Routine ButBackHomePage();

    static void turnBack();  // the screen as it was before the class

    void created() override;
    void started() override;
    FIELDS(OpenObject, CloseObject, ButBackHomePage)

private:
    static inline Orientation _orientation = Orientation::landscape;
    static inline bool upright = false;
    bool leaving = false;
};

// The menu. It opens on the tab that was chosen last.
class PInYinClass : public Component {
public:
    std::vector<Ref<Button>> TypeButtonList;  // each has a child "Chosen"
    std::vector<Ref<Object>> TypePanels;      // one for each of them

    void TypeButtonOnClick(Ref<Button> button);
    void NoTest();

    // The lessons.
    void ShengMuBiaoBtnOnClick();
    void YunMuBiaoBtnOnClick();
    void ZhengTiRenDuBtnOnClick();
    void ShengDiaoBiaoBtnOnClick();
    void ZiMuBiaoBtnOnClick();
    void TextbookPhonicsBtnOnClick();
    void CombinedPhonicsBtnOnClick();
    void YiCuoDuiBiBtnOnClick();

    // The quizzes.
    void ChooseLetterBtnOnClick();
    void ChoosePinyinBtnOnClick();
    void ErrorExercisesBtnOnClick();
    void WritePinyinBtnOnClick();
    void PinyinRecognizesWordsBtnOnClick();
    void PinyinLiteracyOnClick();
    void PronunceFillPinYinBtnOnClick();
    void PinyinEliminateBtnOnClick();

    void started() override;
    FIELDS(TypeButtonList, TypePanels, TypeButtonOnClick, NoTest, ShengMuBiaoBtnOnClick, YunMuBiaoBtnOnClick,
           ZhengTiRenDuBtnOnClick, ShengDiaoBiaoBtnOnClick, ZiMuBiaoBtnOnClick, TextbookPhonicsBtnOnClick,
           CombinedPhonicsBtnOnClick, YiCuoDuiBiBtnOnClick, ChooseLetterBtnOnClick, ChoosePinyinBtnOnClick,
           ErrorExercisesBtnOnClick, WritePinyinBtnOnClick, PinyinRecognizesWordsBtnOnClick,
           PinyinLiteracyOnClick, PronunceFillPinYinBtnOnClick, PinyinEliminateBtnOnClick)
};

}  // namespace courses::preschool_class
