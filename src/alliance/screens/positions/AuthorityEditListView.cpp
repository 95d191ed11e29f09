/*
 * Edits a private copy of a position and sends it to the guild subsystem on saving. Set takes the
 * copy and Init builds the rows, whose fill functions read that copy each time they run. The rows'
 * events change the copy and mark it as modified; level and icon changes also refresh the list so
 * that the marks follow. Going back drops the copy, after a question if something was changed.
 */
#include "alliance/screens/positions/AuthorityEditListView.h"

#include <map>

#include "alliance/screens/positions/AuthorityEditItems.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "tables/growth/GuildSettings.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(AuthorityEditListView);

void AuthorityEditListView::Set(const EditAuthorityInfoData& data) {
    HOTFIX(Set, data);
    // The clone keeps the caller's data untouched while the player edits, so leaving without
    // saving needs no undo.
    _authorityInfo = data.Clone();
    _action = data.Action;
    _isModify = false;
    Init();
}

void AuthorityEditListView::Init() {
    HOTFIX(Init);
    using enum AuthorityEditTitleType;
    // The map puts the groups in ascending order of type, while rights within a group keep the
    // table's order. A type without rights gets no title.
    std::map<int, std::vector<const TableManager::AuthoritySetting*>> groups;
    for (const auto& right : TableManager::AuthoritySettings::GetAll()) groups[right.Type].push_back(&right);

    const auto addTitle = [this](AuthorityEditTitleType type) {
        _listInfos.Add(*TitleItem, [type](AuthorityEditTitleListItem& row) { row.Set(type); });
    };
    addTitle(LevelSetting);
    // Captures this rather than the values, so a refresh shows the current level, icon and rights.
    _listInfos.Add(*LevelItem, [this](AuthorityEditLevelSettingItem& row) { row.Set(*_authorityInfo, _action); });
    addTitle(MarkSubIcon);
    _listInfos.Add(*SubIconItem, [this](AuthorityEditSubIconSettingItem& row) {
        row.Set(_authorityInfo->Level(), _authorityInfo->IconId);
    });
    for (const auto& [type, rights] : groups) {
        addTitle(AuthorityEditTitleType(type));
        _listInfos.Add(*ToggleItem, rights,
                       [this](AuthorityEditToggleWithText& row, const TableManager::AuthoritySetting* right) {
                           row.Set(*_authorityInfo, *right);
                       });
    }
    _listInfos.Show();
}

int AuthorityEditListView::PositionId() const {
    HOTFIX(PositionId);
    return _authorityInfo->PositionId;
}

void AuthorityEditListView::OnLevelChange(int level) {
    HOTFIX(OnLevelChange, level);
    Debug::LogFormat("Level Change To {0}", level);
    _authorityInfo->SetLevel(level);
    _isModify = true;
    // The new level affects more than its own row: icons in use and barred rights are judged again
    // for it.
    _listInfos.Refresh();
}

void AuthorityEditListView::OnIconChange(int iconId) {
    HOTFIX(OnIconChange, iconId);
    Debug::LogFormat("IconId Change To {0}", iconId);
    _authorityInfo->IconId = iconId;
    _isModify = true;
    // Needed to clear the mark of the former icon, since the toggles do not clear each other.
    _listInfos.Refresh();
}

void AuthorityEditListView::OnToggleChange(std::uint32_t value, bool isOn) {
    HOTFIX(OnToggleChange, value, isOn);
    std::uint32_t& flag = _authorityInfo->AuthorityFlag;
    Debug::LogFormat("Toggle Change To {0}", flag);
    // The value is a single bit: with flag 5, turning on 2 gives 7, and turning off 4 gives 1. No
    // refresh follows, as the pressed toggle already shows its new state.
    flag = isOn ? flag | value : flag & ~value;
    Debug::LogFormat("Toggle Change To {0}", flag);
    _isModify = true;
}

void AuthorityEditListView::OnClickSaveButton() {
    HOTFIX(OnClickSaveButton);
    auto& guilds = NeedSubsystem<GuildSystem>();
    // Position id 0 means a new position, which is added; another id modifies the existing one.
    _authorityInfo->PositionId == 0 ? guilds.RequestAddGuildPosition(*_authorityInfo)
                                    : guilds.RequestModifyAuthority(*_authorityInfo);
}

void AuthorityEditListView::OnClickBack() {
    HOTFIX(OnClickBack);
    // The mark records that a change was made, not a difference: choosing something and then
    // choosing the old value again still leads to the question.
    if (!_isModify) return Close();
    using Utility::MessageBoxManager;
    MessageBoxManager::Ask({.content = "{UI_Guild_GuildAuthority_15}", .onYes = {this, &Close}},
                           MessageBoxManager::Front);
}

void AuthorityEditListView::Close() {
    UIManager::Instance()->DestroyUI(UIName::GuildEditAuthorityUI);
}
