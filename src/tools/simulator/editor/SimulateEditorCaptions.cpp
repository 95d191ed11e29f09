/*
 * Turns numbers from the tables into the Chinese captions that the editor shows. Ability values
 * become labelled lines, part, state and value numbers are looked up in fixed lists, and a battle
 * effect becomes a sentence. An effect that triggers another one has that one's sentence set into
 * its own, so Describe calls itself along the trigger ids. Numbers without a caption give empty
 * text instead of an error.
 */
#include <algorithm>
#include <set>

#include "core/types/Format.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tools/simulator/editor/SimulateEditor.h"

namespace SimulateEditor {

namespace {

// The label ends with its colon and space, since AddAttrText puts the value directly behind it.
struct AbilityLabel {
    int type;
    std::string_view label;
};

// The order here is the order of the lines in the text. A type that is missing here is left out,
// even when the dictionary has a value for it.
constexpr AbilityLabel AbilityLabels[] = {
    {1, "攻擊力: "},
    {2, "防禦力: "},
    {3, "命中: "},
    {4, "迴避: "},
    {5, "爆擊率: "},
    {6, "減傷率: "},
    {7, "船速: "},
    {8, "潛艦偵查力: "},
    {9, "反潛艦偵查力: "},
    {10, "最大耐久: "},
    {11, "艦隊規模上限: "},
    {41, "軍團規模上限加值: "},
    {42, "集結規模上限加值: "},
    {51, "糧食上限加值: "},
    {52, "金屬上限加值: "},
    {53, "石油上限加值: "},
    {54, "鈾礦上限加值: "},
    {61, "糧食收入加值: "},
    {62, "金屬收入加值: "},
    {63, "石油收入加值: "},
    {64, "鈾礦收入加值: "},
    {71, "船艦製造上限加值: "},
    {74, "容納傷船上限加值: "},
    {75, "掩藏規模上限加值: "},
    {82, "城門最大耐久加值: "},
    {91, "工務機數: "},
    {1001, "攻擊力加成: "},
    {1002, "防禦力加成: "},
    {1007, "船速加成: "},
    {1010, "最大耐久加成: "},
    {1061, "糧食收入加成: "},
    {1062, "金屬收入加成: "},
    {1063, "石油收入加成: "},
    {1064, "鈾礦收入加成: "},
    {1071, "船艦製造上限加成: "},
    {1072, "船鑑製造速度加成: "},
    {1073, "維修船速加成: "},
    {1076, "行軍速度加成: "},
    {1077, "討伐行軍速度加成: "},
    {1078, "工程行軍速度加成: "},
    {1082, "城門最大耐久加成: "},
    {1092, "工作加成: "},
};

// From 1 on.
constexpr std::string_view PartTypes[] = {"武器", "裝甲", "引擎", "艦橋", "支援"};
// The position is the number, 1 for the first name and 14 for the last. A name inserted in between
// would shift all those after it.
constexpr std::string_view States[] = {"弱化效果",
                                       "燃燒效果",
                                       "浸水效果",
                                       "空襲效果",
                                       "免疫",
                                       "反彈",
                                       "迴避",
                                       "暴擊",
                                       "裝備制空機",
                                       "核能炮",
                                       "地點標記",
                                       "無法移動和攻擊",
                                       "無法被攻擊和攻擊目標",
                                       "支援方出場"};
constexpr std::string_view Values[] = {"攻擊", "命中",   "暴擊",   "迴避", "防禦",         "減傷率", "增傷",
                                       "暴傷", "抗暴率", "破甲值", "耐久", "戰鬥船速加成", "偵察",   "反偵"};

// Zero, negative numbers and those past the end give an empty view. With the five part types, 1
// gives the first name, 5 the last and 6 nothing.
std::string_view NameOf(std::span<const std::string_view> names, int number) {
    return number >= 1 && number <= int(names.size()) ? names[std::size_t(number - 1)] : std::string_view();
}

/// `described` are the effects whose triggers led here.
std::string Describe(const TableManager::BattleEffectSetting* effect, std::set<int>& described) {
    // Ends the chain at a missing effect and at one that was described already. If effect 5
    // triggers 8 and 8 triggers 5, the third call returns empty text instead of recursing forever.
    if (!effect || !described.insert(effect->BattleEffectID).second) return {};
    const std::string_view state = SimulateEditor::StateIDContent(effect->CheckType);
    const auto value = [&] { return SimulateEditor::ValueContent(*effect); };
    // A lambda, so that the chain is followed only for the types whose sentence names a triggered
    // effect.
    const auto triggered = [&] {
        return Describe(TableManager::BattleEffectSettings::Get(effect->TriggerID), described);
    };
    switch (effect->Type) {
        case 1:
            return Core::Format("狀態附予{0}", state);
        case 2:
            // Here CheckType is a number in the list of values, not of states.
            return Core::Format("數值{0}變更{1}", SimulateEditor::ValueIDContent(effect->CheckType), value());
        case 3:
            return Core::Format("反彈 {0}的傷害給攻擊方", value());
        case 5:
            return Core::Format("每單位時間{0}造成 {1}攻擊力 的傷害", effect->Duration, value());
        case 6:
            return Core::Format("狀態移除{0}", state);
        case 7:
            return Core::Format("{0}狀態附予時 觸發 {1}", state, triggered());
        case 8:
            return Core::Format("擁有狀態{0}時 觸發 {1}", state, triggered());
        case 9:
            return Core::Format("直接傷害{0}", value());
        case 10:
            return Core::Format("判斷攻擊方種類{0} 觸發{1}", state, triggered());
        case 11:
        case 12:
        case 13:
        case 14:
            return "???";
        default:
            return {};
    }
}

}  // namespace

// The line break belongs to the line, so an ability that is absent leaves no blank line behind.
std::string SimulateEditor::AddAttrText(std::string_view name, int type, const AbilityDict& abilityDict) {
    const auto ability = abilityDict.find(type);
    return ability == abilityDict.end() ? std::string() : Core::Format("{0}{1}\n", name, ability->second);
}

std::string SimulateEditor::GetEquipAttrString(const AbilityDict& abilityDict) {
    std::string text;
    for (const AbilityLabel& ability : AbilityLabels) text += AddAttrText(ability.label, ability.type, abilityDict);
    return text;
}

std::string_view SimulateEditor::PartTypeContent(int type) {
    return NameOf(PartTypes, type);
}

std::string_view SimulateEditor::StateIDContent(int stateID) {
    return NameOf(States, stateID);
}

std::string_view SimulateEditor::ValueIDContent(int valueID) {
    return NameOf(Values, valueID);
}

// A positive Value1 is shown as a plain amount; otherwise Value2 is shown as a percentage. Value1
// = 0 with Value2 = 0.25 gives 25%.
std::string SimulateEditor::ValueContent(const TableManager::BattleEffectSetting& battleEffectSetting) {
    return battleEffectSetting.Value1 > 0 ? Core::Format("{0}", battleEffectSetting.Value1)
                                          : Core::Format("{0}%", battleEffectSetting.Value2 * 100);
}

std::string SimulateEditor::BattleEffectContent(const TableManager::BattleEffectSetting* battleEffectSetting) {
    // A new set for each call: it guards one chain only, and the same effect can be described
    // again next time.
    std::set<int> described;
    return Describe(battleEffectSetting, described);
}

}  // namespace SimulateEditor
