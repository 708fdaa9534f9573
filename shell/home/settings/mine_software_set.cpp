#include "shell/home/settings/mine_software_set.h"

#include "core/session/login_regist_mgr.h"
#include "core/state/local_prefs.h"
#include "core/state/path_static.h"
#include "core/tools/other_tool.h"
#include "engine/base/files.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "engine/ui/fill_list.h"
#include "host/hu_mode_bgm.h"
#include "shell/panels.h"

namespace home::settings {

namespace {
using Entry = MineSetConfig::UpdateUserInfoNew;

const MineSetConfig::UpdateUserInfoNewResult& told() {
    return MineSetManager::GetInstance().UpdateUserInfoNewResult;
}

std::vector<std::string> readNicknames() {
    std::vector<std::string> names;
    for (auto& name :
         split(readText(contentFolder() + "/" + PathStatic::LocalPath::ChangeNickname + ".txt"), ","))
        if (std::string bare(trimmed(name)); !bare.empty()) names.push_back(bare);
    return names;
}
}  // namespace

void MineSoftwareSet::OpenPanel() {
    MineSetCtr::Instance->PostUpdateUserInfoNew({}, {*this, [this] { OnUpdateUserInfoNew(); }});
}

void MineSoftwareSet::OnUpdateUserInfoNew() {
    openPanel(Panel, [] { LoginRegistMgr::openHome(); });  // without it the page would be half empty
    auto track = std::ranges::find_if(told().softMusic, &Entry::issecet);
    TextMusicName->text = track == told().softMusic.end() ? "" : track->name;
    ToggleSoftwareMusic->set(told().whetherOpenSoftwareMusic == "1");
    MarkFlat->setOn(!GameStatic::IsLiTi3D);
    Mark3D->setOn(GameStatic::IsLiTi3D);
}

void MineSoftwareSet::ButSoftwareMusic() {
    ToggleSoftwareMusic->flip();
    auto apply = [this] {
        if (HUModeBgm::Instance) HUModeBgm::Instance->SetMute(ToggleSoftwareMusic->checked);
    };
    MineSetCtr::Instance->PostUpdateUserInfoNew(
        {.whetherOpenSoftwareMusic = ToggleSoftwareMusic->checked ? "1" : "0"}, {*this, apply});
}

void MineSoftwareSet::ButUpgradeScene(int index) {
    LocalPrefs::SetInt("SoftwareLiTiSet", index);
    GameStatic::IsLiTi3D = index == 1;
    LoginRegistMgr::openHome();
}

// ---- The nickname

void MineSoftwareSet::OpenChangeNickname() {
    openPanel(NicknameObj);
    if (nicknames.empty()) nicknames = readNicknames();
}

void MineSoftwareSet::ButRandomNickname() {
    if (!nicknames.empty()) InputFieldName->set(nicknames[randomInt(0, int(nicknames.size()))]);
}

void MineSoftwareSet::ButSaveNickname() {
    if (InputFieldName->text.empty()) return OtherTool::WarningTip("检测昵称为空！");
    auto saved = [this] {
        closePanel(NicknameObj);
        OtherTool::WarningTip("昵称修改成功\n快去个人中心查看吧");
    };
    MineSetCtr::Instance->PostUpdateUserInfoNew({.name = InputFieldName->text}, {*this, saved});
}

// ---- The avatar

void MinneHeadProfile::OpenChangeProfile() {
    openPanel(object());
    mark = {};  // what was marked last time and never sent doesn't count
    selected.clear();
    fillList(*Content, HeadItem, told().avatarList,
             [](Object& row, const Entry& entry) { row.get<MineHeadtem>()->InitItem(entry); });
}

void MinneHeadProfile::SelectHeadItem(MineHeadtem& item, const Entry& entry) {
    if (mark) mark->setOn(false);
    mark = item.SceletObj;
    mark->setOn(true);
    selected = entry.img;
}

void MinneHeadProfile::ButChangeHead() {
    if (selected.empty()) return OtherTool::WarningTip("检测你未选择头像！");
    auto saved = [this] {
        closePanel(object());
        OtherTool::WarningTip("头像修改成功\n快去个人中心查看吧");
    };
    MineSetCtr::Instance->PostUpdateUserInfoNew({.avatar = selected}, {*this, saved});
}

void MineHeadtem::InitItem(const Entry& entry) {
    avatar = entry;
    LoadTextureUrl->replaceImage(entry.name, entry.img);
    SceletObj->setOn(false);
    if (entry.issecet) HeadProfile->SelectHeadItem(*this, entry);
}

void MineHeadtem::ButOnClick() {
    if (!SceletObj->on()) HeadProfile->SelectHeadItem(*this, avatar);
}

// ---- The music

void MineSelectMusic::OpenSelectMusic() {
    openPanel(object());
    fillList(*Content, MusicItem, told().softMusic,
             [](Object& row, const Entry& entry) { row.get<MineMusicItem>()->InitItem(entry); });
}

void MineSelectMusic::SelectMusicItem(MineMusicItem& item, const Entry& entry) {
    item.ToggleMusic->set(true);
    if (entry.img.empty()) return OtherTool::WarningTip("检测你未选择音乐！");
    auto play = [this, entry] {
        closePanel(object());
        TextMusicName->text = entry.name;
        OtherTool::WarningTip(entry.name + "\n您的背景音乐已更换");
        if (HUModeBgm::Instance) HUModeBgm::Instance->PlayModelBgm(entry.img);
    };
    MineSetCtr::Instance->PostUpdateUserInfoNew({.softwareMusic = entry.img}, {*this, play});
}

void MineMusicItem::InitItem(const Entry& entry) {
    track = entry;
    TextName->text = entry.name;
    ToggleMusic->set(entry.issecet);
}

void MineMusicItem::ButOnClick() {
    if (!ToggleMusic->checked) SelectMusic->SelectMusicItem(*this, track);
}

}  // namespace home::settings
