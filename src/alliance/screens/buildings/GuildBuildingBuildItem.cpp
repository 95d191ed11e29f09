/*
 * Shows a kind of building in the list to build from, with its icon, abilities, state and whether
 * it can be chosen. SetWorldBuildingSetting stores the kind and the alliance's building, if there
 * is one, then hands over to one Show method by type. Those methods share the two stored values
 * and the helpers for state, lock and abilities, so they must not run before the values are set.
 */
#include "alliance/screens/buildings/GuildBuildingBuildItem.h"

#include <stdexcept>

#include "alliance/buildings/EWorldBuildingID.h"
#include "alliance/buildings/GuildBuildingSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "core/types/EnumNames.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "protocol/messages/Alliance.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/AttributeTypeSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/numbers/AmountText.h"
#include "world/map/GuildBuildingTileInfo.h"

using TableManager::WorldBuildingLevelSettings;

ENGINE_COMPONENT(AbilityText);
ENGINE_COMPONENT(GuildBuildingBuildItem);

void AbilityText::Show(const TableManager::AbilitySetting& ability) {
    HOTFIX(Show, ability);
    constexpr int WholeNumber = 1;
    const auto* const type = ability.TypeSetting();
    abilityText->SetStringKey(ability.Name());
    // Only display type 1 gives a plain number; an ability without a type setting is shown as a
    // percentage.
    abilityValueText->SetFormat(type && type->DisplayType == WholeNumber ? AmountText::TextFormat::WithCommas
                                                                         : AmountText::TextFormat::Percentage);
    abilityValueText->SetAmount(ability.ValueQuality1);
}

const TableManager::WorldBuildingLevelSetting* GuildBuildingBuildItem::BuildLevelSetting() const {
    HOTFIX(BuildLevelSetting);
    return _buildingSetting ? WorldBuildingLevelSettings::GetByIdAndLevel(_buildingSetting->WorldBuildingID, 1)
                            : nullptr;
}

void GuildBuildingBuildItem::SetWorldBuildingSetting(const TableManager::WorldBuildingSetting& buildingSetting,
                                                     const std::shared_ptr<GuildBuildingInfo>& buildingInfo,
                                                     std::optional<int> specifiedAreaSize) {
    HOTFIX(SetWorldBuildingSetting, buildingSetting, buildingInfo, specifiedAreaSize);
    // Keeps the address and makes no copy, so the setting must outlive this item. It is stored
    // before the level is looked up because BuildLevelSetting reads it.
    _buildingSetting = &buildingSetting;
    _buildingInfo = buildingInfo;
    // A standing building shows the icon of its own level, one not yet built that of level 1.
    const auto* const level = buildingInfo ? buildingInfo->LevelSetting : BuildLevelSetting();
    if (const auto& icons = worldBuildingIconCollection.Get(); icons && level)
        buildingIcon->SetSprite(icons->GetSprite(level->IconResource));
    nameText->SetStringKey(buildingSetting.Name);

    const auto type = EWorldBuildingType(buildingSetting.Type);
    if (type == EWorldBuildingType::eTOWER) return ShowTower();
    if (type == EWorldBuildingType::eBASIC) return ShowBasic();
    if (type == EWorldBuildingType::eWONDER) return ShowWonder();
    if (buildingSetting.IsFacility()) return ShowFacility(specifiedAreaSize);
    // Reached by a type that is neither tower, basic building, wonder nor facility.
    throw std::out_of_range("alliances cannot build type " + std::to_string(buildingSetting.Type));
}

// An alliance can have several towers of a kind, so this shows a count and not a state. The toggle
// stays usable whatever the count is; the limit is not tested here.
void GuildBuildingBuildItem::ShowTower() {
    HOTFIX(ShowTower);
    std::vector<GuildBuildingSystem::Building> built;
    NeedSubsystem<GuildBuildingSystem>().GetGuildBuildingInfos(_buildingSetting->WorldBuildingID, built);
    countText->SetAmount(int(built.size()));
    ShowAbilities();
    SetLocked(false);
    itemToggle->SetInteractable(true);
}

void GuildBuildingBuildItem::ShowBasic() {
    HOTFIX(ShowBasic);
    infoText->SetStringKey(_buildingSetting->Info);
    // The fort comes first: it can be built when the alliance has none, and the other basic
    // buildings only once there is a fort. The fort's state is not asked.
    const bool canBuild =
        !_buildingInfo && (_buildingSetting->WorldBuildingID == eALLIANCE_FORT ||
                           NeedSubsystem<GuildBuildingSystem>().GetGuildBuildingInfo(int(eALLIANCE_FORT)));
    // The lock marks kinds that are still out of reach. A kind that is already built has no lock,
    // but its toggle is off as well.
    SetLocked(!_buildingInfo && !canBuild);
    itemToggle->SetInteractable(canBuild);
    if (canBuild) return ShowState(canbuildStr, canBuildColor);
    if (!_buildingInfo) return ShowState(cantbuildStr, cantBuildColor);
    // Every state other than Broken, so also one under construction, falls through to the built
    // text.
    if (_buildingInfo->State == GuildBuildingState::Broken) return ShowState(rebuildingStr, cantBuildColor);
    ShowState(builtStr, defaultColor);
}

void GuildBuildingBuildItem::ShowWonder() {
    HOTFIX(ShowWonder);
    infoText->SetStringKey(_buildingSetting->Info);
    diableMaskImage->SetActive(false);
    ShowAbilities();
    if (!_buildingInfo) {
        lockIconRoot->SetActive(false);
        // The alliance has no such wonder, but the activity system has information about it, so it
        // reads as built in the color for what cannot be built.
        if (NeedSubsystem<ActivitySystem>().GetWonderInfo(_buildingSetting->WorldBuildingID))
            return ShowState(builtStr, cantBuildColor);
        return ShowState(canbuildStr, canBuildColor);
    }
    switch (_buildingInfo->State) {
        case GuildBuildingState::Building:
            lockIconRoot->SetActive(false);
            return ShowState(buildingStr, defaultColor);
        case GuildBuildingState::Idle:
        case GuildBuildingState::Protected:
            lockIconRoot->SetActive(false);
            return ShowState(builtStr, defaultColor);
        default:
            // Any other state is logged, and the state text is not touched.
            return Debug::LogError("unknown state: " + Core::EnumText(_buildingInfo->State));
    }
}

void GuildBuildingBuildItem::ShowFacility(std::optional<int> specifiedAreaSize) {
    HOTFIX(ShowFacility, specifiedAreaSize);
    ShowAbilities();
    const int size = _buildingSetting->Size;
    // Without a given size every facility fits; otherwise the sizes must be equal, so a facility
    // of size 2 does not fit a base of size 3.
    const bool fits = !specifiedAreaSize || *specifiedAreaSize == size;
    SetLocked(!_buildingInfo && !fits);
    itemToggle->SetInteractable(!_buildingInfo && fits);
    if (_buildingInfo)
        return ShowState(_buildingInfo->State == GuildBuildingState::Building ? buildingStr : builtStr, defaultColor);
    if (fits) return ShowState(canbuildStr, canBuildColor);
    // Names the base that is needed. A facility of size 3 offered for a base of size 2 ends here
    // with mustBigStrategySpaceStr and is locked.
    ShowState(size == 2   ? mustStrategySpaceStr.Get()
              : size == 3 ? mustBigStrategySpaceStr.Get()
                          : std::string(),
              cantBuildColor);
}

void GuildBuildingBuildItem::ShowState(const std::string& key, const Engine::Color& color) {
    HOTFIX(ShowState, key, color);
    stateText->SetStringKey(key);
    // The text may have no graphic, and then only its words change.
    if (stateText->Graphic()) stateText->Graphic()->SetColor(color);
}

void GuildBuildingBuildItem::SetLocked(bool isLocked) {
    HOTFIX(SetLocked, isLocked);
    lockIconRoot->SetActive(isLocked);
    diableMaskImage->SetActive(isLocked);
}

void GuildBuildingBuildItem::ShowAbilities() {
    HOTFIX(ShowAbilities);
    const auto& abilities = _buildingSetting->AbilityList();
    for (std::size_t line = 0; line < abilityTexts.Size(); ++line) {
        // Lines past the last ability and lines whose entry is null are treated alike and hidden.
        // With 2 abilities and 3 lines, the third is hidden.
        const auto* const ability = line < abilities.size() ? abilities[line] : nullptr;
        abilityTexts[line]->GetObject().SetActive(ability != nullptr);
        if (ability) abilityTexts[line]->Show(*ability);
    }
}
