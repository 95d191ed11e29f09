#pragma once

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "protocol/messages/Forward.h"
#include "ui/images/LatestSprite.h"

class GuildInfoResponseEvent;

/// Shows the flag of an alliance as pictures over each other, in their own colours.
class GuildFlagScript : public BaseComponent {
public:
    /// The server is asked for any alliance but the player's own.
    void SetGuildId(int guildId);
    void DoRefreshImage(const Wire::GuildFlag& flag);

    void OnStart() override;

private:
    void RefreshNormalImage(const Wire::GuildFlag& flag);
    void RefreshCustomImage(const Wire::GuildFlag& flag);
    void ShowElement(int tableId, LatestSprite& loaded, Engine::Image& image);
    void OnRecvGuildInfoResponse(const GuildInfoResponseEvent& event);

    Engine::Field<Engine::Image> Background{this, "Background"};  ///< the logo
    Engine::Field<Engine::Image> Midground{this, "Midground"};    ///< the shape
    Engine::Field<Engine::Image> Foreground{this, "Foreground"};  ///< a ready-made flag

    LatestSprite _logo, _shape, _frame;
    int _guildId = 0;
};
