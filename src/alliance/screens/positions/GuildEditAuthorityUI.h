#pragma once

#include "ui/windows/UIRootHandler.h"

class AddPositionResponseEvent;
class AuthorityEditListView;
class LanguageSwitcher;
class ModifyPositionResponseEvent;

/// Makes a position or edits one. It opens with an EditAuthorityInfoData and stays open until a change was accepted;
/// the list of positions behind it explains a refusal.
class GuildEditAuthorityUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnHide() override;
    void OnReloaded() override;

private:
    void OnAdded(const AddPositionResponseEvent& event);
    void OnModified(const ModifyPositionResponseEvent& event);

    Engine::Field<AuthorityEditListView> ListView{this, "ListView"};
    Engine::Field<LanguageSwitcher> UITitle{this, "UITitle"};
};
