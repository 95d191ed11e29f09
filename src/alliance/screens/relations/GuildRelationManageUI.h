#pragma once

#include <memory>

#include "protocol/messages/Forward.h"
#include "ui/windows/UIRootHandler.h"

class CancelApplicationAlliesResponseEvent;
class GuildRelationTabButton;
class ModifyRelationResponseEvent;
class RelationListContentFiller;
class RelationUpdateNotifyEvent;
class ReplayAlliesApplicationResponse;

/// How the player's alliance stands to others, and who wants to be whose ally. It opens on the first tab that lists
/// something.
class GuildRelationManageUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnHide() override;
    void OnReloaded() override;

    /// Puts the alliance on the tabs where it belongs now.
    void RefreshRelation(const std::shared_ptr<const Wire::GuildRelation>& relation);

private:
    void ShowTabs();
    static bool MayEdit();
    void OnRecvModifyRelation(const ModifyRelationResponseEvent& event);
    void OnRecvCancelApplication(const CancelApplicationAlliesResponseEvent& event);
    void OnRecvReplyApplication(const ReplayAlliesApplicationResponse& event);
    void OnRecvRelationUpdateNotify(const RelationUpdateNotifyEvent& event);

    Engine::Field<GuildRelationTabButton> AlliesButton{this, "AlliesButton"};
    Engine::Field<GuildRelationTabButton> FriendlyButton{this, "FriendlyButton"};
    Engine::Field<GuildRelationTabButton> HostileButton{this, "HostileButton"};
    Engine::Field<GuildRelationTabButton> ApplicationButton{this, "ApplicationButton"};
    Engine::Field<RelationListContentFiller> ListContentFiller{this, "ListContentFiller"};
};
