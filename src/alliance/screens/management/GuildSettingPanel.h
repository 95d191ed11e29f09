/*
 * Declares the settings panel, whose controls are bound to the kit by name and, where the player
 * can act on them, to the handlers they call. The state it keeps besides the controls is the
 * snapshot that edits are measured against and the chosen language.
 */
#pragma once

#include <cstdint>
#include <string>

#include "alliance/model/GuildInfo.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "events/component/BaseComponent.h"
#include "ui/input/EmojiInputField.h"

class CommonNumberInput;
class GuildSystem;
class LanguageSwitcher;
class ModifyGuildSettingResponseEvent;
// Declared with its underlying type, which lets Rename take it by value without including the item
// tables.
enum class EItemEffectType : std::int32_t;

/// What the alliance's officers may change of it. Only what was changed is sent.
class GuildSettingPanel : public BaseComponent {
public:
    void OnShow();
    void OnHide();
    void OnReloaded();

    void OnClickChangeGuildName();
    void OnClickChangeShortName();
    void OnClickSelectLanguage();
    void OnSelectedLanguage(std::int32_t languageId);
    void OnClickConfirm();
    void OnClickClose();

private:
    void SetAuthority();
    void RefreshInfo();
    void OnInputText();
    GuildSetting Shown() const;
    // The player must be in an alliance; OnClickConfirm checks that first.
    void SendCommand(GuildSystem& guilds);
    void Rename(EItemEffectType which, const Engine::Text& present);
    void OnRecvModifySettingEvent(const ModifyGuildSettingResponseEvent& event);
    void OnRecvSettingModifyNotify();

    Engine::Field<Engine::Button> CloseButton{this, "CloseButton", &GuildSettingPanel::OnClickClose};
    Engine::Field<Engine::Button> ChangeGuildName{this, "ChangeGuildName", &GuildSettingPanel::OnClickChangeGuildName};
    Engine::Field<Engine::Button> ChangeShortName{this, "ChangeShortName", &GuildSettingPanel::OnClickChangeShortName};
    Engine::Field<Engine::Text> GuildName{this, "GuildName"};
    Engine::Field<Engine::Text> GuildShortName{this, "GuildShortName"};
    // The handler keeps the character counter up to date while the player types.
    Engine::Field<UI::EmojiInputField> InputFieldPublicInfo{this, "InputFieldPublicInfo",
                                                            &GuildSettingPanel::OnInputText};
    Engine::Field<LanguageSwitcher> PublicInfoCount{this, "PublicInfoCount"};
    // The two toggles stand for one yes or no. Shown reads ToggleVerify alone, so they must stay
    // opposites.
    Engine::Field<Engine::Toggle> ToggleNoVerify{this, "ToggleNoVerify"};
    Engine::Field<Engine::Toggle> ToggleVerify{this, "ToggleVerify"};
    Engine::Field<CommonNumberInput> PowerMinRequired{this, "PowerMinRequired"};
    Engine::Field<CommonNumberInput> LevelMinRequired{this, "LevelMinRequired"};
    Engine::Field<Engine::Button> LanguageButton{this, "LanguageButton", &GuildSettingPanel::OnClickSelectLanguage};
    Engine::Field<LanguageSwitcher> LanguageText{this, "LanguageText"};
    Engine::Field<Engine::Button> ConfirmButton{this, "ConfirmButton", &GuildSettingPanel::OnClickConfirm};

    GuildSetting _filled;  ///< what was shown before the player changed anything
    // Kept here because the label receives just the language's text key, from which the id can't
    // be read back.
    int _selectLanguageId = 0;
};
