/*
 * Draws the rows for editing a position and reports presses as events carrying a level, an icon id
 * or a right's bit. The Set methods take their state from the edited record and select toggles
 * without raising events, so filling a row does not count as a press. For levels and icons a press
 * only raises the new value; the marks move when the rows are filled again. Which choices are open
 * depends on the alliance's stored positions and on the table of rights.
 */
#include "alliance/screens/positions/AuthorityEditItems.h"

#include "alliance/model/GuildMemberInfo.h"
#include "alliance/screens/members/OwnAlliance.h"
#include "alliance/screens/positions/EditAuthorityInfoData.h"
#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/growth/GuildSettings.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/toggles/ToggleExtensionMethods.h"

ENGINE_COMPONENT(AuthorityEditTitleListItem);
ENGINE_COMPONENT(AuthoritySetLevelToggle);
ENGINE_COMPONENT(AuthorityEditLevelSettingItem);
ENGINE_COMPONENT(AuthoritySetIconToggle);
ENGINE_COMPONENT(AuthorityEditSubIconSettingItem);
ENGINE_COMPONENT(AuthorityEditToggleWithText);

void AuthorityEditTitleListItem::Set(AuthorityEditTitleType type) {
    HOTFIX(Set, type);
    using enum AuthorityEditTitleType;
    // The text keys do not follow the enum: groups 1 to 5 use keys 9 to 13, while 6 and 7 use keys
    // 7 and 8.
    switch (type) {
        case MemberManager:
            return TitleText->SetStringKey("UI_Guild_GuildAuthority_9");
        case GuildSetting:
            return TitleText->SetStringKey("UI_Guild_GuildAuthority_10");
        case ForeignAffairs:
            return TitleText->SetStringKey("UI_Guild_GuildAuthority_11");
        case Else:
            return TitleText->SetStringKey("UI_Guild_GuildAuthority_12");
        case LeaderOnly:
            return TitleText->SetStringKey("UI_Guild_GuildAuthority_13");
        case LevelSetting:
            return TitleText->SetStringKey("UI_Guild_GuildAuthority_7");
        case MarkSubIcon:
            return TitleText->SetStringKey("UI_Guild_GuildAuthority_8");
    }
}

// Levels.

void AuthorityEditLevelSettingItem::Set(const GuildAuthorityInfo& info, AuthorityEditAction action) {
    HOTFIX(Set, info, action);
    const GuildAuthority& positions = OwnAlliance::Members().GuildAuthority;
    // The level is looked up by position id among the alliance's own positions, not taken from the
    // edited record, so choosing another level in the editor does not alter the lock. While a
    // position is being created, no level is locked.
    const bool isLocked =
        action == AuthorityEditAction::Edit && positions.IsOnlyInLevel(positions.GetLevel(info.PositionId));
    for (std::size_t place = 0; place < ToggleList.Size(); ++place)
        ToggleList[place]->Item->Set(info.Level(), ToggleList[place]->Level, isLocked);
}

void AuthoritySetLevelToggle::Set(int currentLevel, int itemLevel, bool isLocked) {
    HOTFIX(Set, currentLevel, itemLevel, isLocked);
    _itemLevel = itemLevel;
    LevelText->SetStringKey("{UI_Guild_GuildAuthority_2}", {itemLevel});
    // An event here would report a level change, which refreshes the list and calls Set again.
    ToggleExtensionMethods::SelectWithoutEvent(*Toggle, itemLevel == currentLevel);
    Toggle->SetInteractable(!isLocked);
}

void AuthoritySetLevelToggle::OnValueChange(bool isOn) {
    HOTFIX(OnValueChange, isOn);
    if (!isOn) return ToggleExtensionMethods::SelectWithoutEvent(*Toggle, true);  // only another one can be chosen
    // The level toggle logs an error when nothing listens, as the press would have no effect.
    if (Event.Empty()) return Debug::LogError("delegate is null when Change Authority Level!!");
    Event.Raise(_itemLevel);
}

// Icons.

void AuthorityEditSubIconSettingItem::Set(int level, int iconId) {
    HOTFIX(Set, level, iconId);
    // The level is passed along because an icon's availability is judged per level.
    for (std::size_t place = 0; place < ToggleList.Size(); ++place) {
        const int offered = ToggleList[place]->IconId;
        ToggleList[place]->Toggle->Set(offered, offered == iconId, level);
    }
}

void AuthoritySetIconToggle::Set(int iconId, bool isOn, int level) {
    HOTFIX(Set, iconId, isOn, level);
    _iconId = iconId;
    ToggleExtensionMethods::SelectWithoutEvent(*Toggle, isOn);
    // The icon object is hidden when Switch returns false for the id.
    SpriteSwitcher->GetObject().SetActive(SpriteSwitcher->Switch(iconId));
    // Icon 0 and the icon already chosen stay open; another is open only if no position of this
    // level uses it.
    Toggle->SetInteractable(iconId == 0 || isOn || !OwnAlliance::Members().GuildAuthority.IsIconInUse(iconId, level));
}

// Pressing the chosen icon would turn it off, so it is silently turned on again and nothing is
// raised.
void AuthoritySetIconToggle::OnValueChange(bool isOn) {
    HOTFIX(OnValueChange, isOn);
    isOn ? Event.Raise(_iconId) : ToggleExtensionMethods::SelectWithoutEvent(*Toggle, true);
}

// Rights.

void AuthorityEditToggleWithText::Set(const GuildAuthorityInfo& info, const TableManager::AuthoritySetting& setting) {
    HOTFIX(Set, info, setting);
    // Stored first because both calls below read it. Only the pointer is kept, so the setting must
    // outlive its use by the row. SetDisableLevel comes last so that a barred right ends up off
    // even if its flag is set.
    _setting = &setting;
    Name->SetStringKey(setting.PositionInfo);
    SetToggle(info.AuthorityFlag);
    SetDisableLevel(info.Level());
}

void AuthorityEditToggleWithText::SetToggle(std::uint32_t flag) {
    HOTFIX(SetToggle, flag);
    // Right IDs start at 1 and map to bit ID - 1: for ID 3 and flag 5 (binary 101), shifting by 2
    // leaves 1, so the toggle is on.
    ToggleExtensionMethods::SelectWithoutEvent(*Toggle, (flag >> (_setting->ID - 1) & 1u) != 0);
}

void AuthorityEditToggleWithText::SetDisableLevel(int level) {
    HOTFIX(SetDisableLevel, level);
    // A DisableLevel of 2 bars levels 1 and 2 and leaves level 3 open.
    const bool isBarred = _setting->DisableLevel >= level;
    if (isBarred) ToggleExtensionMethods::SelectWithoutEvent(*Toggle, false);
    Toggle->SetInteractable(!isBarred);
}

void AuthorityEditToggleWithText::OnValueChange(bool isOn) {
    HOTFIX(OnValueChange, isOn);
    // ID 3 is raised as 4, the same bit that SetToggle reads.
    ToggleChangeEvent.Raise(1u << (_setting->ID - 1), isOn);
}
