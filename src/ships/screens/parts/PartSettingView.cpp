/*
 * Spreads one part row over the events and switches of a card. InitView is the way in: it shows
 * the card, then passes name, type, abilities, quality, skill, level and icon to their own
 * setters, which callers may also use alone to replace a single text. The icon arrives through a
 * callback to SetImage, while the rest is set at once.
 */
#include "ships/screens/parts/PartSettingView.h"

#include <algorithm>
#include <array>

#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "player/screens/abilities/AbilitySingleView.h"
#include "tables/items/AbilitySettings.h"
#include "tables/ships/PartSettings.h"
#include "ui/switches/ColorSwitcher.h"
#include "ui/switches/SceneObjectSwitch.h"

ENGINE_COMPONENT(PartSettingView);

namespace {

// Turns 0 into 1 and leaves other values alone, so that an uncrafted part has abilities and a
// skill to show.
int QualityToDescribe(int quality) {
    return quality == 0 ? 1 : quality;
}

// The cast makes a negative type a huge number, so one comparison covers both ends: with five
// keys, -1 and 5 both give an empty string.
std::string KeyAt(const auto& keys, int type) {
    return std::size_t(type) < keys.size() ? keys[std::size_t(type)] : "";
}

}  // namespace

void PartSettingView::Show() {
    HOTFIX(Show);
    GetObject().SetActive(true);
}

void PartSettingView::Hide() {
    HOTFIX(Hide);
    GetObject().SetActive(false);
}

void PartSettingView::InitView(const PartBaseSetting* input, int quality, int level) {
    HOTFIX(InitView, input, quality, level);
    if (!input) return Hide();
    id = input->PartID;
    Show();
    SetName(input->Name);
    SetDesc(Core::Format("{0} {1}", GetShipLanguageKey(input->Ship), GetEquipLanguageKey(input->Type)));
    SetAbility(*input, quality, level);
    // Takes the quality as it is, 0 included, while abilities and skill go through
    // QualityToDescribe.
    SetQuality(quality);
    SetSkill(*input, quality);
    SetLevel(PartBaseSetting::GetLevelString(level));
    LoadImage(input->IconResourcesPath());
    simpleEquipTypeDisplay.Raise(GetEquipLanguageKey(input->Type));
    if (level > 0) simpleEquipLevelDisplay.Raise(std::to_string(level));
}

void PartSettingView::OnClick() {
    HOTFIX(OnClick);
    onClick(id, targetRectTransform ? targetRectTransform.Get() : GetTransform().AsRect());
}

void PartSettingView::SetName(const std::string& name) {
    HOTFIX(SetName, name);
    nameDisplay.Raise(name);
}

void PartSettingView::SetDesc(const std::string& desc) {
    HOTFIX(SetDesc, desc);
    descDisplay.Raise(desc);
}

void PartSettingView::SetLevel(const std::string& level) {
    HOTFIX(SetLevel, level);
    levelDisplay.Raise(level);
}

void PartSettingView::SetSkill(const std::string& skill) {
    HOTFIX(SetSkill, skill);
    skillDisplay.Raise(skill);
}

void PartSettingView::SetSkill(const PartBaseSetting& part, int quality) {
    SetSkill(part.GetSkillString(QualityToDescribe(quality)));
}

void PartSettingView::SetQuality(int quality) {
    HOTFIX(SetQuality, quality);
    if (qualityObjSwitch) qualityObjSwitch->Switch(quality);
    if (qualityColorSwitch) qualityColorSwitch->Switch(quality);
    qualityDisplay.Raise(quality);
}

void PartSettingView::SwitchButton(int state) {
    HOTFIX(SwitchButton, state);
    if (buttonSwitch) buttonSwitch->Switch(state);
}

// Adds up abilities of the same type before any text is made. Values 10, 2 and 5 of types 3, 7 and
// 3 land in places 0, 1 and 0, giving 15 and 2. A card without ability displays returns early and
// leaves the public lists as they were.
void PartSettingView::SetAbility(const PartBaseSetting& part, int quality, int level) {
    HOTFIX(SetAbility, part, quality, level);
    if (abilityDisplays.Empty()) return;
    abilityTypes.clear();
    abilityNames.clear();
    abilityValues.clear();
    abilityValueStrings.clear();
    for (const int abilityId : part.GetAbilityIDList(level, QualityToDescribe(quality))) {
        const auto* const setting = TableManager::AbilitySettings::Get(abilityId);
        // An id without a row is skipped and takes no place in the lists.
        if (!setting) continue;
        const auto ability = setting->GetAbilityData();
        const auto place = std::size_t(std::ranges::find(abilityTypes, ability.type) - abilityTypes.begin());
        // A type not seen before is found at the end, so place is already the index that its new
        // entry gets.
        if (place == abilityTypes.size()) {
            abilityTypes.push_back(ability.type);
            abilityNames.push_back(ability.name);
            abilityValues.push_back(0);
        }
        abilityValues[place] += ability.value;
    }
    for (std::size_t i = 0; i < abilityTypes.size(); ++i) {
        abilityValueStrings.push_back(
            TableManager::AbilitySetting::GetValueStringByType(abilityTypes[i], abilityValues[i], 0, false));
        SetAbilityData(i, abilityNames[i], abilityValueStrings[i]);
    }
    // Displays left over from a part with more abilities would otherwise keep their old text.
    for (std::size_t i = abilityTypes.size(); i < abilityDisplays.Size(); ++i) abilityDisplays[i]->Hide();
}

void PartSettingView::SetAbilityData(std::size_t index, const std::string& name, const std::string& value) {
    HOTFIX(SetAbilityData, index, name, value);
    // Abilities beyond the last display stay in the public lists but are not drawn.
    if (index < abilityDisplays.Size()) abilityDisplays[index]->InitView(name, value);
}

void PartSettingView::LoadImage(const std::string& path) {
    HOTFIX(LoadImage, path);
    // SetImage is the callback, so a loaded icon and one set directly take the same path.
    _icon.Load(path, {this, &PartSettingView::SetImage});
}

void PartSettingView::SetImage(std::shared_ptr<Engine::Sprite> sprite) {
    HOTFIX(SetImage, sprite);
    // Drops a load that is still under way, so that its icon cannot replace this sprite later.
    _icon.Forget();
    if (iconImage) {
        iconImage->SetSprite(sprite);
        // A null sprite switches the image off; the event below is raised with the null as well.
        iconImage->SetEnabled(sprite != nullptr);
    }
    iconImageDisplay.Raise(sprite);
}

std::string PartSettingView::GetShipLanguageKey(int type) {
    HOTFIX_STATIC(PartSettingView, GetShipLanguageKey, type);
    // The type is the index, so the order has to follow the values of EShipType, with the key for
    // all types at 0.
    static constexpr std::array ShipTypeToLanguageKey{"{UI_Factory_Alltype_21}", "{UI_Shipyard_TagSubmarine_20}",
                                                      "{UI_Shipyard_TagDestory_18}", "{UI_Shipyard_TagAircraft_19}",
                                                      "{UI_Shipyard_TagBattleShips_17}"};
    return KeyAt(ShipTypeToLanguageKey, type);
}

std::string PartSettingView::GetEquipLanguageKey(int type) {
    HOTFIX_STATIC(PartSettingView, GetEquipLanguageKey, type);
    // Entry 0 is an empty key that keeps the others at their EPartType index: type 1 gives the
    // weapon key and type 5 the support key.
    static constexpr std::array EquipTypeToLanguageKey{"",
                                                       "{UI_Shipyard_Weapon_23}",
                                                       "{UI_Shipyard_Amor_26}",
                                                       "{UI_Shipyard_Engine_25}",
                                                       "{UI_Shipyard_Bridge_24}",
                                                       "{UI_Shipyard_Support_68}"};
    return KeyAt(EquipTypeToLanguageKey, type);
}
