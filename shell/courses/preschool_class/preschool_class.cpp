/*
 * Holds the preschool class upright while the child is in it and gives the screen back on the way
 * out, and runs the tabs of its pinyin page. Creating the class screen notes the earlier
 * orientation and pauses the background music. turnBack() undoes the turning, whether it is called
 * by the home button or by the hook that runs when a scene has loaded. The music returns only by
 * way of the home button.
 */
#include "shell/courses/preschool_class/preschool_class.h"

#include "core/media/media_caches.h"
#include "core/packages/package_request.h"
#include "core/session/login_regist_mgr.h"
#include "core/session/preschool_class_manager.h"
#include "core/state/local_prefs.h"
#include "core/tools/other_tool.h"
#include "host/hot_update_controller.h"
#include "host/hu_mode_bgm.h"
#include "shell/ask_server.h"
#include "shell/panels.h"

namespace courses::preschool_class {

namespace {
constexpr float turningTime = 0.1f;  // seconds that the screen gets to lie down again
constexpr const char* lastTabKey = "PInYinClassBut";

bool belongsToTheClass(const std::string& scene) {
    return NativeSceneManager::GetInstance().isOfType(scene, NativeSceneConfig::Type::PreschoolClass);
}

// The back button is not the only way out: an expired login leads home too.
void turnBackElsewhere() {
    // Scenes of the class itself, such as its lessons, keep the window upright.
    if (!belongsToTheClass(sceneName())) PreschoolClassCtr::turnBack();
}
PhaseHook turning(Phase::sceneLoaded, 0, turnBackElsewhere);
}  // namespace

void PreschoolClassCtr::created() {
    // Coming back from a lesson the window is upright already. Saving that would lose the
    // orientation to return to, so portrait is never noted.
    if (orientation() != Orientation::portrait) _orientation = orientation();
    upright = true;
    if (HotUpdateController::Instance) HotUpdateController::Instance->HotUpdateCanvasPortrait(true);
    if (HUModeBgm::Instance) HUModeBgm::Instance->PauseBgm();

    LoginRegistMgr::GetInstance();
    askServer(*this, "幼儿课堂", HttpsConfig::PreschoolClassroom, [](const std::string& answer) {
        PreschoolClassManager::GetInstance().InitPreschoolClassroom(answer);
    });
}

// Earlier the window would turn around a picture that was drawn for it lying down.
void PreschoolClassCtr::started() {
    after(0, [] { setOrientation(Orientation::portrait); });
}

void PreschoolClassCtr::turnBack() {
    // Both ways out may call this for the same visit. The first call clears the flag and the
    // second does nothing, so a later scene keeps its own orientation.
    if (!std::exchange(upright, false)) return;
    setOrientation(_orientation);
    if (HotUpdateController::Instance) HotUpdateController::Instance->HotUpdateCanvasPortrait(false);
}

Routine PreschoolClassCtr::ButBackHomePage() {
    // A second tap during the wait below would start another trip home, so it is dropped.
    if (std::exchange(leaving, true)) co_return;
    turnBack();
    // The window has to be turned before the home page is opened, hence the wait between the two.
    co_await realSeconds(turningTime);
    if (HUModeBgm::Instance) HUModeBgm::Instance->PlayBgm();
    TextureDataManager::GetInstance().ClearTexture();
    LoginRegistMgr::openHome();
    leaving = false;  // the home page may fail to load
}

void PreschoolClassCtr::OpenObject(Ref<Object> panel) { openPanel(panel); }
void PreschoolClassCtr::CloseObject(Ref<Object> panel) { closePanel(panel); }

void PInYinClass::started() {
    const std::string last = LocalPrefs::GetString(lastTabKey);
    // Presses the button as a finger would, so that its usual handler does the switching. If no
    // button bears the stored name, the tabs stay as the scene has them.
    for (auto& button : TypeButtonList)
        if (button->object().name == last) return button->press();
}

void PInYinClass::TypeButtonOnClick(Ref<Button> button) {
    // Kept under the name of the button and not its index, so the choice survives a new order of
    // the tabs.
    LocalPrefs::SetString(lastTabKey, button->object().name);
    // Buttons and panels are matched by index: both lists need the same order, and there must be a
    // panel for each button.
    for (size_t tab = 0; tab < TypeButtonList.size(); tab++) {
        const bool chosen = TypeButtonList[tab] == button;
        TypeButtonList[tab]->object().find("Chosen")->setOn(chosen);
        TypePanels[tab]->setOn(chosen);
    }
}

// The lesson and exercise buttons from here on do no more than ask for their scene by name; the
// turning is left to the hook above.
void PInYinClass::ShengMuBiaoBtnOnClick() { PackageRequest::openScene("ShengMuBiao"); }
void PInYinClass::YunMuBiaoBtnOnClick() { PackageRequest::openScene("YunMuBiao"); }
void PInYinClass::ZhengTiRenDuBtnOnClick() { PackageRequest::openScene("ZhengTiRenDu"); }
void PInYinClass::ShengDiaoBiaoBtnOnClick() { PackageRequest::openScene("ShengDiaoBiao"); }
void PInYinClass::ZiMuBiaoBtnOnClick() { PackageRequest::openScene("ZiMuBiao"); }
void PInYinClass::TextbookPhonicsBtnOnClick() { PackageRequest::openScene("TextbookPhonics"); }
void PInYinClass::CombinedPhonicsBtnOnClick() { PackageRequest::openScene("CombinedPhonics"); }
void PInYinClass::YiCuoDuiBiBtnOnClick() { PackageRequest::openScene("YiCuoDuiBi"); }
void PInYinClass::ChooseLetterBtnOnClick() { PackageRequest::openScene("ChooseLetter"); }
void PInYinClass::ChoosePinyinBtnOnClick() { PackageRequest::openScene("ChoosePinyin"); }
void PInYinClass::ErrorExercisesBtnOnClick() { PackageRequest::openScene("ErrorExercises"); }
void PInYinClass::WritePinyinBtnOnClick() { PackageRequest::openScene("WritePinyin"); }
void PInYinClass::PinyinRecognizesWordsBtnOnClick() { PackageRequest::openScene("PinyinRecognizesWords"); }
void PInYinClass::PinyinLiteracyOnClick() { PackageRequest::openScene("PinyinLiteracy"); }
void PInYinClass::PronunceFillPinYinBtnOnClick() { PackageRequest::openScene("PronunceFillPinYin"); }
void PInYinClass::PinyinEliminateBtnOnClick() { PackageRequest::openScene("PinyinEliminate"); }

void PInYinClass::NoTest() { OtherTool::WarningTip("此功能暂未开发！敬请期待！"); }

}  // namespace courses::preschool_class
