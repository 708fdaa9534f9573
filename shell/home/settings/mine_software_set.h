#pragma once
// What a child makes its own: nickname, avatar, music and the kind of home page.
#include "engine/ui/toggle.h"
#include "shell/home/settings/mine_set.h"

namespace home::settings {

class MineSoftwareSet : public Component {
public:
    Ref<Object> Panel, NicknameObj;
    Ref<Text> TextMusicName;
    Ref<InputField> InputFieldName;
    Ref<Toggle> ToggleSoftwareMusic;
    Ref<Object> MarkFlat, Mark3D;  // on the home page in use

    void OpenPanel();  // once the server has told the settings
    void OnUpdateUserInfoNew();
    void ButSoftwareMusic();
    void ButUpgradeScene(int index);  // 1: the 3D home
    void OpenChangeNickname();
    void ButRandomNickname();
    void ButSaveNickname();

    void started() override { OpenPanel(); }
    FIELDS(Panel, NicknameObj, TextMusicName, InputFieldName, ToggleSoftwareMusic, MarkFlat, Mark3D,
           OpenPanel, ButSoftwareMusic, ButUpgradeScene, OpenChangeNickname, ButRandomNickname,
           ButSaveNickname)

private:
    std::vector<std::string> nicknames;
};

class MineHeadtem;

// The avatars. A tap only marks one; the button sends it.
class MinneHeadProfile : public Component {
public:
    Ref<Object> Content, HeadItem;

    void OpenChangeProfile();
    void SelectHeadItem(MineHeadtem& item, const MineSetConfig::UpdateUserInfoNew& entry);
    void ButChangeHead();
    FIELDS(Content, HeadItem, OpenChangeProfile, ButChangeHead)

private:
    Ref<Object> mark;  // of the selected row
    std::string selected;
};

class MineHeadtem : public Component {
public:
    Ref<::LoadTextureUrl> LoadTextureUrl;
    Ref<Object> SceletObj;
    Ref<MinneHeadProfile> HeadProfile;

    void InitItem(const MineSetConfig::UpdateUserInfoNew& entry);
    void ButOnClick();
    FIELDS(LoadTextureUrl, SceletObj, HeadProfile, ButOnClick)

private:
    MineSetConfig::UpdateUserInfoNew avatar;
};

class MineMusicItem;

// The tracks, whose toggles are one group. A tap sends the choice at once.
class MineSelectMusic : public Component {
public:
    Ref<Object> Content, MusicItem;
    Ref<Text> TextMusicName;

    void OpenSelectMusic();
    void SelectMusicItem(MineMusicItem& item, const MineSetConfig::UpdateUserInfoNew& entry);
    FIELDS(Content, MusicItem, TextMusicName, OpenSelectMusic)
};

class MineMusicItem : public Component {
public:
    Ref<Text> TextName;
    Ref<Toggle> ToggleMusic;
    Ref<MineSelectMusic> SelectMusic;

    void InitItem(const MineSetConfig::UpdateUserInfoNew& entry);
    void ButOnClick();
    FIELDS(TextName, ToggleMusic, SelectMusic, ButOnClick)

private:
    MineSetConfig::UpdateUserInfoNew track;
};

}  // namespace home::settings
