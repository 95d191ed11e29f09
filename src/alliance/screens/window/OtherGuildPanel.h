/*
 * Declares the panel for another alliance, whose buttons are tied to their handlers where the
 * fields are declared. Show and RefreshView both take the alliance's data, and Show also closes
 * the relation settings.
 */
#pragma once

#include <memory>

#include "alliance/model/GuildInfo.h"
#include "engine/object/Component.h"
#include "engine/template/Event.h"
#include "engine/ui/Button.h"

class GuildListItem;

namespace Engine {
class Text;
}

/// Another alliance, and what the player can do about it.
class OtherGuildPanel : public Engine::Component {
public:
    void Show(const std::shared_ptr<const ::GuildInfo>& info);
    void RefreshView(const std::shared_ptr<const ::GuildInfo>& info);
    void Hide();

    void ShowMemberList();
    void ShowRelationSettingPanel();
    /// Writes to the leader.
    void OnClickContact();
    /// Opens the board.
    void OnClickMessage();

private:
    // The field hides the model type of the same name inside this class, which is why the type is
    // written with a leading :: here.
    Engine::Field<GuildListItem> GuildInfo{this, "GuildInfo"};
    Engine::Field<Engine::Text> Bulletin{this, "Bulletin"};
    Engine::Field<Engine::Button> memberButton{this, "memberButton", &OtherGuildPanel::ShowMemberList};
    Engine::Field<Engine::Button> relationButton{this, "relationButton", &OtherGuildPanel::ShowRelationSettingPanel};
    Engine::Field<Engine::Button> mailButton{this, "mailButton", &OtherGuildPanel::OnClickContact};
    Engine::Field<Engine::Button> messageButton{this, "messageButton", &OtherGuildPanel::OnClickMessage};
    Engine::Field<Engine::SceneObject> RelationSettingPanel{this, "RelationSettingPanel"};
    Engine::Event<std::shared_ptr<::GuildInfo>> ShowRelation{this, "ShowRelation"};  ///< fills that panel

    // A copy made by RefreshView and null until then; the button handlers dereference it.
    std::shared_ptr<::GuildInfo> _guildInfo;
};
