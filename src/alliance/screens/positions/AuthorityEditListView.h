#pragma once

#include "alliance/screens/positions/EditAuthorityInfoData.h"
#include "engine/ui/Button.h"
#include "events/component/BaseComponent.h"
#include "ui/lists/RecordRows.h"

class AuthorityEditLevelSettingItem;
class AuthorityEditSubIconSettingItem;
class AuthorityEditTitleListItem;
class AuthorityEditToggleWithText;

/// The level, the icon and the rights of a position that is being edited.
class AuthorityEditListView : public BaseComponent {
public:
    void Set(const EditAuthorityInfoData& data);
    void Init();
    /// 0 for a new one.
    int PositionId() const;

    // What the rows report. A new level takes back the icon and the rights.
    void OnLevelChange(int level);
    void OnIconChange(int iconId);
    void OnToggleChange(std::uint32_t value, bool isOn);

    void OnClickSaveButton();
    /// Asks first when something was changed.
    void OnClickBack();

private:
    static void Close();

    Engine::Field<AuthorityEditTitleListItem> TitleItem{this, "TitleItem"};
    Engine::Field<AuthorityEditToggleWithText> ToggleItem{this, "ToggleItem"};
    Engine::Field<AuthorityEditLevelSettingItem> LevelItem{this, "LevelItem"};
    Engine::Field<AuthorityEditSubIconSettingItem> SubIconItem{this, "SubIconItem"};
    Engine::Field<Engine::Button> BackButton{this, "BackButton", &AuthorityEditListView::OnClickBack};
    Engine::Field<ListScrollRect> ScrollRect{this, "ScrollRect"};
    RecordRows _listInfos{ScrollRect};

    std::shared_ptr<GuildAuthorityInfo> _authorityInfo;
    AuthorityEditAction _action = AuthorityEditAction::Create;
    bool _isModify = false;
};
