#include "shell/home/settings/mine_account.h"

#include "core/state/path_static.h"
#include "core/tools/other_tool.h"
#include "core/tools/utility_tool.h"
#include "core/web/web_parts.h"
#include "shell/courses/hyperopia_drill/qh_tool.h"
#include "shell/panels.h"

namespace home::settings {

namespace {
using Folders = PathStatic::PersistentDataPath;
namespace FileUtility = UtilityTool::FileUtility;

constexpr const char* writeOffSmsTemplateId = "FLK_726999135";
constexpr float quitTime = 1;

Task<> clearPackagesAndQuit() {
    UserWaits waiting;  // no scene may begin to download meanwhile
    OtherTool::WarningTip("系统将在稍后自动退出\n请重新启动程序");
    co_await realSeconds(quitTime);
    FileUtility::DeleteDirectory(Folders::PACKAGECACHE());
    UtilityTool::SystemUtility::QuitSoftware();
}
}  // namespace

// ---- The account

void MineCancelAccount::ButtonLogout() {
    if (ToggleAgreement->checked) OpenSMSVerifyPanel();
    else OtherTool::WarningTip("请阅读并同意《星瞳乐园注销协议》");
}

void MineCancelAccount::OpenSMSVerifyPanel() {
    openPanel(VerifyObj);
    TextPhone->text = GameStatic::User_phone;
}

void MineCancelAccount::ButtonTextSendCode() {
    MineSetCtr::Instance->PostSendCode(
        {.type = MineSetConfig::smsWriteOff, .smsTemplateId = writeOffSmsTemplateId}, SendCodeTra);
}

void MineCancelAccount::ButtonConfirm() {
    if (InputFieldCode->text.empty()) return OtherTool::WarningTip("检测验证码为空！");
    // The back key acknowledges too: behind the notice there is no account to go back to.
    auto review = [this] {
        courses::hyperopia_drill::QH_Tool::forgetHistory();
        openPanel(ReviewObj, {*this, [this] { ButtonKnown(); }});
    };
    MineSetCtr::Instance->PostUserWriteOff({.code = InputFieldCode->text, .type = MineSetConfig::smsWriteOff},
                                           {*this, review});
}

// ---- The downloads

void MineClearCache::OpenPanel() {
    openPanel(object());
    InitPanel();
}

void MineClearCache::ClosePanel() { closePanel(object()); }

void MineClearCache::InitPanel() {
    const std::pair<Ref<Text>, std::string> rows[] = {
        {TextPackage, Folders::PACKAGECACHE()}, {TextAssetBundle, Folders::ASSETBUNDLE()},
        {TextVideo, Folders::VIDEOFILE()},      {TextAudio, Folders::AUDIOFILE()},
        {TextImage, Folders::TEXTUREFILE()},    {TextText, Folders::TEXTFILE()}};
    uint64_t total = 0;
    for (auto& [text, folder] : rows) {
        uint64_t size = fileExists(folder) ? FileUtility::GetFolderSize(folder) : 0;
        text->text = FileUtility::FormatFileSize(size);
        text->object().parent()->getBelow<Button>(true)->usable = size > 0;
        total += size;
    }
    TextTotalSize->text = FileUtility::FormatFileSize(total);
}

void MineClearCache::ButPackageClass() {
    ClosePanel();
    clearPackagesAndQuit();
}

void MineClearCache::ButAssetBundle() { clear(Folders::ASSETBUNDLE()); }
void MineClearCache::ButVideo() { clear(Folders::VIDEOFILE()); }
void MineClearCache::ButAudio() { clear(Folders::AUDIOFILE()); }
void MineClearCache::ButImage() { clear(Folders::TEXTUREFILE()); }
void MineClearCache::ButnText() { clear(Folders::TEXTFILE()); }

void MineClearCache::clear(const std::string& folder) {
    FileUtility::DeleteAllFilesInFolder(folder);
    InitPanel();
}

}  // namespace home::settings
