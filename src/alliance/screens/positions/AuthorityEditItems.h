#pragma once

// The rows of the editor of positions. What the player presses in them is raised as an event, which the template ties
// to the editor's list. The list fills them again with each change, so they mark nothing by themselves.

#include "engine/template/Event.h"
#include "engine/ui/Toggle.h"

class GuildAuthorityInfo;
class LanguageSwitcher;
class SpriteSwitcher;
enum class AuthorityEditAction;

namespace TableManager {
class AuthoritySetting;
}

/// The groups of the editor. The first five are those of the table of rights.
enum class AuthorityEditTitleType {
    MemberManager = 1,
    GuildSetting = 2,
    ForeignAffairs = 3,
    Else = 4,
    LeaderOnly = 5,
    LevelSetting = 6,
    MarkSubIcon = 7
};

class AuthorityEditTitleListItem : public Engine::Component {
public:
    /// An unknown group leaves the text as it is.
    void Set(AuthorityEditTitleType type);

private:
    Engine::Field<LanguageSwitcher> TitleText{this, "TitleText"};
};

/// A level to choose.
class AuthoritySetLevelToggle : public Engine::Component {
public:
    void Set(int currentLevel, int itemLevel, bool isLocked);
    bool IsOn() const { return Toggle->IsOn(); }
    void OnValueChange(bool isOn);

private:
    Engine::Field<LanguageSwitcher> LevelText{this, "LevelText"};
    Engine::Field<Engine::Toggle> Toggle{this, "Toggle", &AuthoritySetLevelToggle::OnValueChange};
    Engine::Event<int> Event{this, "Event"};

    int _itemLevel = 0;
};

/// The levels. That of the only position of a level cannot be changed.
class AuthorityEditLevelSettingItem : public Engine::Component {
public:
    struct AuthorityLevelWithToggleItem : Engine::Record {
        Engine::Field<int> Level{this, "Level"};
        Engine::Field<AuthoritySetLevelToggle> Item{this, "Item"};
    };

    void Set(const GuildAuthorityInfo& info, AuthorityEditAction action);

private:
    Engine::FieldList<AuthorityLevelWithToggleItem> ToggleList{this, "ToggleList"};
};

/// An icon to choose, unless another position of the level has it.
class AuthoritySetIconToggle : public Engine::Component {
public:
    void Set(int iconId, bool isOn, int level);
    void OnValueChange(bool isOn);

private:
    Engine::Field<Engine::Toggle> Toggle{this, "Toggle", &AuthoritySetIconToggle::OnValueChange};
    Engine::Field<::SpriteSwitcher> SpriteSwitcher{this, "SpriteSwitcher"};
    Engine::Event<int> Event{this, "Event"};

    int _iconId = 0;
};

class AuthorityEditSubIconSettingItem : public Engine::Component {
public:
    struct AuthoritySubIconIdWithToggleItem : Engine::Record {
        Engine::Field<int> IconId{this, "IconId"};
        Engine::Field<AuthoritySetIconToggle> Toggle{this, "Toggle"};
    };

    void Set(int level, int iconId);

private:
    Engine::FieldList<AuthoritySubIconIdWithToggleItem> ToggleList{this, "ToggleList"};
};

/// A right to grant, unless the level bars it.
class AuthorityEditToggleWithText : public Engine::Component {
public:
    void Set(const GuildAuthorityInfo& info, const TableManager::AuthoritySetting& setting);
    void SetToggle(std::uint32_t flag);
    void SetDisableLevel(int level);
    void OnValueChange(bool isOn);

private:
    Engine::Field<Engine::Toggle> Toggle{this, "Toggle", &AuthorityEditToggleWithText::OnValueChange};
    Engine::Field<LanguageSwitcher> Name{this, "Name"};
    Engine::Event<std::uint32_t, bool> ToggleChangeEvent{this, "ToggleChangeEvent"};  ///< the right's bit

    const TableManager::AuthoritySetting* _setting = nullptr;
};
