/*
 * Shows one position as a toggle and reports its id when the player turns it on. The row doesn't
 * clear the mark of another row; that is left to the owner, which fills the rows again through
 * SetData.
 */
#include "alliance/screens/positions/PositionListItem.h"

#include "alliance/model/GuildAuthority.h"
#include "alliance/screens/members/OwnAlliance.h"
#include "alliance/screens/widgets/GuildLevelSwitcher.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/toggles/ToggleExtensionMethods.h"

ENGINE_COMPONENT(PositionListItem);

void PositionListItem::SetData(const GuildAuthorityInfo& info, std::uint64_t playerId, ValueChange onValueChange,
                               bool isOn) {
    HOTFIX(SetData, info, playerId, onValueChange, isOn);
    _onValueChange = std::move(onValueChange);
    _positionId = info.PositionId;
    // Set without an event, or filling the row would count as a choice and call _onValueChange.
    ToggleExtensionMethods::SelectWithoutEvent(*Toggle, isOn);
    // A position that isn't below the player's own can be marked, but not clicked.
    Toggle->SetInteractable(CheckAuthority(info.Level()));
    LevelSwitcher->Switch(info.Level());
    SubTitleIcon->GetObject().SetActive(SubTitleIcon->Switch(info.IconId));
}

bool PositionListItem::CheckAuthority(int level) const {
    HOTFIX(CheckAuthority, level);
    return OwnAlliance::IsAboveLevel(level);
}

void PositionListItem::OnValueChange(bool isOn) {
    HOTFIX(OnValueChange, isOn);
    if (isOn) return _onValueChange(_positionId);
    // The player can only choose another one.
    ToggleExtensionMethods::SelectWithoutEvent(*Toggle, true);
}
