/*
 * Declares the row, whose buttons are bound to their click handlers where the fields are declared.
 * SetData has to come before any click, since the handlers read the record it stores.
 */
#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "engine/ui/Button.h"
#include "protocol/messages/Forward.h"

class GuildFlagMixer;

namespace Engine {
class Text;
}

/// Another alliance in a list of relations or of applications, with what can be done about either.
class RelationListItem : public Engine::Component {
public:
    // The relation must not be null, as its fields are read at once.
    void SetData(const std::shared_ptr<Wire::GuildRelation>& relation, bool isApplication);
    // Depends on the record from SetData and on the player's permission at the time of the call.
    void SetButtonState(bool isApplication);

    /// Ends the relation.
    void OnClickRemove();
    void OnClickCancelApplication();
    void OnClickReply();
    /// Opens the alliance's page.
    void OnClickGuildButton();

private:
    using Button = Engine::Field<Engine::Button>;
    Engine::Field<GuildFlagMixer> FlagMixer{this, "FlagMixer"};
    Engine::Field<Engine::Text> GuildName{this, "GuildName"};
    Engine::Field<Engine::Text> LeaderName{this, "LeaderName"};
    Engine::Field<Engine::Text> MemberdCount{this, "MemberdCount"};
    Engine::Field<Engine::Text> Might{this, "Might"};
    Engine::Field<Engine::Text> Language{this, "Language"};
    Engine::Field<Engine::Text> GiftLevel{this, "GiftLevel"};
    Button RemoveButton{this, "RemoveButton", &RelationListItem::OnClickRemove};
    // Shares its handler with RemoveButton; the two differ in when they are shown.
    Button RemoveAlliesButton{this, "RemoveAlliesButton", &RelationListItem::OnClickRemove};
    Button CancelButton{this, "CancelButton", &RelationListItem::OnClickCancelApplication};
    Button ReplyButton{this, "ReplyButton", &RelationListItem::OnClickReply};
    Button GuildButton{this, "GuildButton", &RelationListItem::OnClickGuildButton};

    // Replaced whenever the row is given another alliance, so callbacks that run later must copy
    // what they need.
    std::shared_ptr<Wire::GuildRelation> _relationInfo;
};
