#pragma once

#include <memory>

#include "engine/ui/Button.h"
#include "events/component/BaseComponent.h"
#include "protocol/messages/Forward.h"

class GuildFlagMixer;
class GuildInfo;
class GuildRelationToggle;
class LanguageSwitcher;
class ModifyRelationResponseEvent;
enum class EGuildRelation : std::int32_t;

namespace Engine {
class Text;
}

/// Chooses how the player's alliance stands to another one. Friendly and hostile take effect at once; an ally has to
/// agree. It lies hidden over the other alliance's page.
class RelationSettingPanel : public BaseComponent {
public:
    void OnStart() override;

    void Show(std::shared_ptr<::GuildInfo> info);
    /// Shows the relation in force, without a record that there is none. Whatever the player had chosen is dropped.
    void Refresh(const std::shared_ptr<const Wire::GuildRelation>& relation);
    void SetRelationInfo(EGuildRelation relation);
    /// The player has chosen it.
    void Toggle(EGuildRelation relation);
    /// While nothing is chosen.
    void DisableButtons();

    void OnClickConfirm();
    void OnClickApplication();
    void OnClickBack();
    void DoBack();

private:
    void RefreshFromStore();
    void Request(EGuildRelation relation);
    void OnRecvModifyResponse(const ModifyRelationResponseEvent& event);
    void OnRecvUpdateRelationNotify();

    Engine::Field<GuildFlagMixer> FlagMixer{this, "FlagMixer"};
    Engine::Field<Engine::Text> GuildName{this, "GuildName"};
    Engine::Field<Engine::Button> BackButton{this, "BackButton", &RelationSettingPanel::OnClickBack};
    Engine::Field<Engine::Button> ConfirmButton{this, "ConfirmButton", &RelationSettingPanel::OnClickConfirm};
    Engine::Field<Engine::Button> ApplicationButton{this, "ApplicationButton",
                                                    &RelationSettingPanel::OnClickApplication};
    Engine::Field<LanguageSwitcher> CurrentRelationText{this, "CurrentRelationText"};
    Engine::Field<LanguageSwitcher> RelationInfoTitleText{this, "RelationInfoTitleText"};
    Engine::Field<LanguageSwitcher> RelationInfoContentText{this, "RelationInfoContentText"};
    Engine::Field<GuildRelationToggle> FriendlyToggle{this, "FriendlyToggle"};
    Engine::Field<GuildRelationToggle> AlliesToggle{this, "AlliesToggle"};
    Engine::Field<GuildRelationToggle> HostileToggle{this, "HostileToggle"};

    std::shared_ptr<::GuildInfo> _guildInfo;  ///< null until it was shown
    EGuildRelation _guildRelation{};          ///< in force
    EGuildRelation _currentToggle{};          ///< to be sent
};
