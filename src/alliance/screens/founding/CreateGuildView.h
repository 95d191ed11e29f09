/*
 * Declares the form and ties its controls to its methods: a change in either name rechecks the
 * confirm button, a change in the public text updates the counter, and the buttons confirm or
 * close. The result arrives separately through the listener that OnStart registers.
 */
#pragma once

#include <string>

#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "events/component/BaseComponent.h"
#include "ui/input/EmojiInputField.h"

class CreateGuildEvent;
class LanguageSwitcher;

/// The form in which a player founds an alliance. It lies over the list of alliances and keeps what was written.
class CreateGuildView : public BaseComponent {
public:
    void Show();
    void OnClickConfirm();
    void OnClickBack();

    void OnStart() override;

private:
    void OnInputText();
    void CheckConfirmButton();
    void Found();
    void ShowMessage(const std::string& content);
    void OnRecvCreateGuildResult(const CreateGuildEvent& event);

    Engine::Field<Engine::InputField> GuildName{this, "GuildName", &CreateGuildView::CheckConfirmButton};
    Engine::Field<Engine::InputField> AbbreGuildName{this, "AbbreGuildName", &CreateGuildView::CheckConfirmButton};
    Engine::Field<UI::EmojiInputField> PublicInfo{this, "PublicInfo", &CreateGuildView::OnInputText};
    Engine::Field<LanguageSwitcher> PublicInfoCount{this, "PublicInfoCount"};
    Engine::Field<Engine::Text> CostText{this, "CostText"};
    Engine::Field<Engine::Button> ConfirmButton{this, "ConfirmButton", &CreateGuildView::OnClickConfirm};
    Engine::Field<Engine::Button> CloseButton{this, "CloseButton", &CreateGuildView::OnClickBack};

    // Set by Show from the settings and 0 before; kept so that the price shown is also the one
    // tested and asked for.
    int _requireGold = 0;
};
