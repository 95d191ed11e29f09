/*
 * Describes the lessons of the tutorial tables in readable Chinese, looked up by id. GetTeachInfo
 * is the way in: it fills three texts, for what triggers the lesson, which conditions it has and
 * which steps it performs. GetAllPerformText joins the lines that GetPerformText writes, and the
 * helpers above them word the cases that depend on further values. Where a stage, building or
 * quest is missing from its table, a placeholder takes the place of its name and the id is still
 * shown.
 */
#include "tutorial/screens/inspection/NewbieChecker.h"

#include "app/scenes/SceneType.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/conditions/ConditionCheck.h"
#include "events_and_quests/screens/quests/QuestTexts.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/ConditionSettings.h"
#include "tables/player/QuestSettings.h"
#include "tables/player/TutorialSettings.h"
#include "tables/world/StageSettings.h"
#include "tables/world/StorySettings.h"
#include "ui/UIName.h"
#include "ui/windows/NewbieChecks.h"

using Core::Format;
using TableManager::PerformSetting;
using TableManager::TeachSetting;
using Utility::Scene::SceneType;

ENGINE_COMPONENT(NewbieChecker);

namespace {

// Stands in for numbers that StageMoment and SpotlightPoint have no case for.
constexpr const char* WrongValue = "錯誤的參數";

// Takes rows with a Name member; a null row gives the other text, so an unknown id still yields a
// whole sentence.
template <class Row>
std::string NameOr(const Row* row, const char* other) {
    return row ? row->Name : other;
}

// The numbers do not follow the course of a battle, which would be 1 before scouting, 4 as
// scouting starts, 2 as the fight starts and 3 before the result.
std::string StageMoment(int moment) {
    switch (moment) {
        case 1:
            return "偵查模式前";
        case 2:
            return "戰鬥開始時";
        case 3:
            return "顯示戰鬥結算前";
        case 4:
            return "偵查模式開始時";
        default:
            return WrongValue;
    }
}

std::string SpotlightPoint(int point) {
    switch (point) {
        case 0:
            return "起點";
        case 1:
            return "終點";
        case 2:
            return "下一點";
        default:
            return WrongValue;
    }
}

// Values 1, 3 and 4 describe a tap anywhere, while 2 and the default name the element in Content.
// The default also mentions a mask, so 0 and 5 read alike.
std::string FocusText(const PerformSetting& step) {
    switch (step.MainValue) {
        case 1:
            return "任意點擊並且有指引";
        case 2:
            return Format("點擊元件[{0}]並且有指引", step.Content);
        case 3:
            return "任意點擊並且有指引但是不觸發物件行為";
        case 4:
            return "任意點擊";
        default:
            return Format("點擊元件[{0}]並且有遮罩和指引", step.Content);
    }
}

std::string SpokenLine(const PerformSetting& step) {
    // A step without a speaker keeps its line and is marked as not filled in.
    const auto* const role = step.StoryRoleSetting();
    return Format("腳色[{0}]說[{1}]", role ? role->RoleName : "(沒填)", step.Content);
}

std::string FlagText(const PerformSetting& step) {
    // Only 1 and 0 count as on and off; a SubValue of 2 is worded as an error.
    const char* const change = step.SubValue == 1 ? "開啟" : step.SubValue == 0 ? "關閉" : "錯誤";
    return Format("{0}標記[{1}]", change, step.MainValue);
}

}  // namespace

void NewbieChecker::OnCreated() {
    HOTFIX(OnCreated);
    using namespace TableManager;
    // The fold over the comma reloads the tables one after another, in the order in which they are
    // listed.
    const auto reload = []<class... Tables>() { (Tables::GetInstance().ReloadAll(nullptr), ...); };
    reload.operator()<ConditionSettings, NewbieSettings, TeachSettings, PerformSettings, BuildingSettings,
                      PVEStageSettings, StoryRoleSettings>();
}

bool NewbieChecker::GetTeachInfo(int teachId, std::string& trigger, std::string& condition, std::string& perform) {
    HOTFIX_STATIC(NewbieChecker, GetTeachInfo, teachId, trigger, condition, perform);
    // Cleared before the lookup, so that a false result leaves empty texts and not those of an
    // earlier lesson.
    trigger.clear();
    condition.clear();
    perform.clear();
    const auto* const teach = TableManager::TeachSettings::Get(teachId);
    if (!teach) return false;
    trigger = GetTrigger(*teach);
    GetCondition(*teach, condition);
    GetAllPerformText(teach->PerformId, perform);
    return true;
}

std::string NewbieChecker::GetTrigger(const TeachSetting& setting) {
    HOTFIX_STATIC(NewbieChecker, GetTrigger, setting);
    using namespace TableManager;
    // What this number means depends on the source type: a window, a scene, or the id of a quest,
    // stage, building and so on.
    const int value = setting.MainValue;
    switch (NewbieSourceType(setting.SourceType)) {
        case NewbieSourceType::GUI:
            return Format("當介面[{0}:{1}]開啟時", UIName(value), value);
        case NewbieSourceType::Scene:
            return Format("當進入場景[{0}:{1}]時", SceneType(value), value);
        case NewbieSourceType::Quest: {
            // A quest's title comes from QuestTitle, so NameOr does not serve here.
            const auto* const quest = QuestSettings::Get(value);
            return Format("當開始進行任務[{0}:{1}]時", quest ? QuestTitle(*quest) : "未知的任務", value);
        }
        // The one source that also reads SubValue, which tells the moment within the stage.
        case NewbieSourceType::Stage:
            return Format("當關卡[{0}:{1}]{2}", NameOr(PVEStageSettings::Get(value), "未知的關卡"), value,
                          StageMoment(setting.SubValue));
        case NewbieSourceType::PerformEnd:
            return Format("當Perform[{0}]結束時", value);
        case NewbieSourceType::AreaRelease:
            return Format("當區域編號({0})解鎖時", value);
        case NewbieSourceType::BuildingConstructed:
            return Format("當建築[{0}:{1}]建造完成時", NameOr(BuildingSettings::Get(value), "未知的建築"), value);
        case NewbieSourceType::ClickEvent:
            return Format("當點擊事件[{0}]時", value);
        default:
            return "";
    }
}

void NewbieChecker::GetCondition(const TeachSetting& setting, std::string& text) {
    HOTFIX_STATIC(NewbieChecker, GetCondition, setting, text);
    text.clear();
    const auto conditions = TableManager::ConditionSettings::GetConditionByOtherId(setting.Condition);
    // Without conditions the text stays empty.
    if (!conditions) return;
    for (const auto* const condition : *conditions) {
        // Goes in as a pattern and is used afterwards as the finished text, so each condition
        // needs a fresh one.
        std::string line = "{0} {1}";
        ConditionCheck::GetRequreConditionText(line, condition->Type, condition->Value1, condition->Value2);
        text += line + "\n";
    }
}

void NewbieChecker::GetAllPerformText(int performId, std::string& text) {
    HOTFIX_STATIC(NewbieChecker, GetAllPerformText, performId, text);
    text.clear();
    // Keeps the order of the list and ends each line with a newline, the last one too.
    for (const PerformSetting* const step : TableManager::PerformSettings::GetList(performId)) {
        std::string line;
        GetPerformText(*step, line);
        text += line + "\n";
    }
}

void NewbieChecker::GetPerformText(const PerformSetting& setting, std::string& text) {
    HOTFIX_STATIC(NewbieChecker, GetPerformText, setting, text);
    const int value = setting.MainValue;
    // The lambda is called on the spot so that each case can simply return. Its return type must
    // be written out, because some cases return a std::string and another a literal.
    text = [&]() -> std::string {
        switch (setting.PerformType()) {
            using enum TableManager::ePerformType;
            case Dialogue:
                return SpokenLine(setting);
            case Hint:
                return Format("提示訊息[{0}]", setting.Content);
            case ChangeScene:
                return Format("轉場景到[{0}:{1}]", SceneType(value), value);
            case ShowUI:
                return Format("開啟介面[{0}]", setting.uiName());
            case InvokeBehaviour:
                return Format("執行新手元件[{0}]", setting.Content);
            case FinishFlag:
                return FlagText(setting);
            case LoadResource:
                return Format("讀取資源[{0}]", setting.Content);
            case WaitTeach:
                return Format("直到教學[{0}]開始才結束", value);
            case CaptureClip:
                return FocusText(setting);
            case RevealBuilding:
                return Format("展示建築物升級動畫, 關閉UICamera[{0}]秒鐘", value);
            // MainValue picks the point and SubValue the wait: 1 and 3 mean going to the end point
            // and waiting 3 seconds.
            case CameraSpotLight:
                return Format("移鏡頭到[{0}]然後等待[{1}]秒", SpotlightPoint(value), setting.SubValue);
            // A type without a case gives an empty text, which GetAllPerformText turns into a
            // blank line, so the step still has its place.
            default:
                return "";
        }
    }();
}
