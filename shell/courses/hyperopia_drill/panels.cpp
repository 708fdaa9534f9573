#include "shell/courses/hyperopia_drill/panels.h"

#include "core/media/asset_bundle.h"
#include "core/packages/package_request.h"
#include "core/tools/other_tool.h"
#include "core/tools/utility_tool.h"
#include "core/web/https_config.h"
#include "core/web/web_task_client.h"
#include "engine/ui/fill_list.h"
#include "shell/panels.h"

namespace courses::hyperopia_drill {

namespace {
constexpr float warningTime = 1;    // seconds
constexpr size_t firstPicture = 1;  // in the bundle's own order

const std::string& caption(const Ref<Dropdown>& choice) { return choice->options.at(choice->chosen); }

void PostAddHyperopiaQuantitativeData(std::string json) {
    WebTaskClient::PostJson(
        {.Name = "远视量化数据\n",
         .Url = HttpsConfig::FormalUrl + HttpsConfig::AddHyperopiaQuantitativeData,
         .ToJson = std::move(json),
         .inBackground = true,
         .Success = [](HttpFromConfig& answer) { logInfo("远视量化数据添加成功:{}", answer.TextContent); }});
}
}  // namespace

// ---- Setting it up

void QH_ConfigPanel::started() {
    const std::vector<std::string> levels = QH_Tool::levelTexts();
    StartPlanDropdown->setOptions(levels);
    EndPlanDropdown->setOptions({levels.rbegin(), levels.rend()});
}

void QH_ConfigPanel::But_Affirm() {
    const std::vector<std::string>& levels = StartPlanDropdown->options;
    const int start = StartPlanDropdown->chosen, end = int(levels.size()) - 1 - EndPlanDropdown->chosen;
    if (start > end) {
        if (!Text_Tip->on()) warn();
        return;
    }
    OpenObject(DrillPanel->object());
    DrillPanel->StartGameTran(VersionDropdown->chosen,
                              {caption(VersionDropdown), caption(DistanceDropdown), levels[start],
                               caption(EyeDropdown), caption(EyeDistanceDropdown)},
                              {levels.begin() + start, levels.begin() + end + 1});
}

Routine QH_ConfigPanel::warn() {
    Text_Tip->setOn(true);
    co_await seconds(warningTime);
    Text_Tip->setOn(false);
}

void QH_ConfigPanel::OpenObject(Ref<Object> panel) {
    panel->setOn(true);  // also when the scene is opened alone, without the host
    openPanel(panel);
}

void QH_ConfigPanel::CloseObject(Ref<Object> panel) {
    panel->setOn(false);
    closePanel(panel);
}

void QH_ConfigPanel::ButBack() { PackageRequest::openScene("SpecialTeam"); }

// ---- The drill

Routine QH_DrillPanel::StartGameTran(int skinIndex, QH_Data record, std::vector<std::string> levels) {
    Versio = skinIndex;
    record.dateTime = QH_Tool::GetDateTime();
    Title->text = Text_Tip->text = "";
    OnlyImage->object().setOn(false);
    Missing->setOn(false);

    const std::string skin = QH_Tool::GetSkinName(Versio);
    Waiting->setOn(true);
    const bool here = co_await fetchBundle(AssetBundleText::Common, skin, "远视量化皮肤\n");
    Waiting->setOn(false);
    SpriteList.clear();
    if (here) SpriteList = AssetBundleManager::GetInstance().GetAssetBundleAllFileNames(skin);
    if (SpriteList.size() <= firstPicture) {
        Missing->setOn(true);
        OtherTool::WarningTip("非常抱歉，小主人！该皮肤走丢了\n芽芽邀请您请换个皮肤玩吧！");
        co_return;
    }

    Title->text = "请保持" + record.eyeDistanceDropdown + "距离";
    drill.emplace(std::move(record), std::move(levels), int(SpriteList.size()));
    OnlyImage->object().setOn(true);
    show(SpriteList[firstPicture]);
}

void QH_DrillPanel::show(const std::string& picture) {
    OnlyImage->picture =
        AssetBundleManager::GetInstance().LoadAssets<Picture>(QH_Tool::GetSkinName(Versio), picture);
    OnlyImage->object().rectangle()->setSize(Vec2(QH_Tool::GetEyeSizeTexture(drill->data())));
    Text_Tip->text =
        formatText("图片序号：{0}       目前视力：{1}", drill->index() + 1, drill->data().planDropdown);
}

void QH_DrillPanel::DownOrTopOnClick(bool forward) {
    if (!drill) return;
    if (!automatic) drill->data().textureCount++;
    drill->step(forward);
    SpriteList = UtilityTool::StashUtility::RandomSortB(SpriteList);
    show(SpriteList[drill->index()]);
}

void QH_DrillPanel::TrueOrFalseOnClick(bool right) {
    if (!drill) return;
    (right ? drill->data().trueCount : drill->data().falseCount)++;
    DownOrTopOnClick(true);
}

void QH_DrillPanel::setAutomatic(bool on) {
    automatic = on;
    timer = 0;
    Text_Self->text = on ? "自动" : "手动";
    Img_Self->picture = OnlyImageSprites.at(on);
    for (auto& button : {But_Top, But_Down, But_True, But_False}) button->setOn(!on);
}

void QH_DrillPanel::frame() {
    if (!drill || !automatic || (timer += frameTime()) <= QH_Tool::GetSkinTime(Versio)) return;
    timer = 0;
    DownOrTopOnClick(true);
}

void QH_DrillPanel::disabled() {
    if (drill) {
        PostAddHyperopiaQuantitativeData(toJson(QH_Response{drill->records()}));
        QH_Tool::SetLocalPrefsData(drill->records());
        drill.reset();
    }
    AssetBundleManager::GetInstance().UnloadAssetBundle();
}

// ---- The history

void QH_HistoryPanel::enabled() {
    const std::vector<QH_Data> records = QH_Tool::GetLocalPrefsData();
    Image_NoData->setOn(records.empty());
    fillList(*Content, Item, records,
             [](Object& row, const QH_Data& record, int index) { SetItem(row, record, index + 1); });
}

void QH_HistoryPanel::SetItem(Object& row, const QH_Data& record, int number) {
    const std::string texts[] = {std::to_string(number),
                                 record.versionDropdown,
                                 record.distanceDropdown,
                                 record.planDropdown,
                                 record.eyeDropdown,
                                 record.eyeDistanceDropdown,
                                 std::to_string(record.textureCount),
                                 std::to_string(record.trueCount),
                                 std::to_string(record.falseCount),
                                 record.dateTime};
    for (int column = 0; const std::string& text : texts) row.child(column++).get<Text>()->text = text;
}

}  // namespace courses::hyperopia_drill
