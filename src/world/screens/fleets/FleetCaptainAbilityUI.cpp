#include "world/screens/fleets/FleetCaptainAbilityUI.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "captains/Captain.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "player/abilities/AbilitySet.h"
#include "player/system/PlayerSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/text/UITextHandler.h"
#include "world/screens/fleets/IMaxFleetProvider.h"

ENGINE_COMPONENT(FleetCaptainAbilityItemUI);
ENGINE_COMPONENT(FleetCaptainAbilityUI);

void FleetCaptainAbilityItemUI::Init(const std::string& nameKey, const std::string& value) {
    HOTFIX(Init, nameKey, value);
    NameText->SetStringKey(nameKey);
    InitValue(value);
}

void FleetCaptainAbilityItemUI::InitValue(const std::string& value) {
    HOTFIX(InitValue, value);
    ValueText->SetText(value);
}

void FleetCaptainAbilityUI::Refresh(const std::vector<std::shared_ptr<Captain>>& captains) {
    HOTFIX(Refresh, captains);
    FleetSizeUI->InitValue(ORVUtility::ConvertIntToStringWithCommas(MaxFleetSize()));
    AbilitySet abilities;
    int addFleetSize = 0;
    for (const auto& captain : captains) {
        if (!captain) continue;
        abilities.AddAbilityIDList(captain->GetSkillAbilityList(false), captain->Quality);
        addFleetSize += captain->GetMaxFleetSize();
    }
    const auto show = [&](int index, FleetCaptainAbilityItemUI& row) {
        if (index == 0)
            row.Init("{UI_CommandCenter_Info_14}", ORVUtility::ConvertIntToStringWithCommas(addFleetSize));
        else
            row.Init(abilities.GetName(index - 1), abilities.GetValueString(index - 1));
    };
    _itemList.Refresh(*ItemUI, abilities.Count() + 1, show, true);
}

int FleetCaptainAbilityUI::MaxFleetSize() const {
    HOTFIX(MaxFleetSize);
    if (_maxFleetProvider) return _maxFleetProvider->GetMaxFleetSize();
    const auto* const player = GetSubsystem<PlayerSystem>();
    return player ? player->MaxFleetSize().Value() : 0;
}
