#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class GuildInfo;
class GuildInfoResponseEvent;
class GuildJoinInfoResponseEvent;
class GuildPanel;
class LanguageSwitcher;
class OtherGuildPanel;

/// The first tab of the alliance's window: the player's own alliance, or another one once its data have come.
class GuildMainView : public BaseComponent {
public:
    using Info = std::shared_ptr<const ::GuildInfo>;

    void OnEnabled() override;

    void OnShow(int guildId);
    /// The alliance as it is now.
    void Refresh();
    void OnHide();
    void ShowSelfGuildInfo(const Info& info);
    void ShowOtherGuildInfo(const Info& info);
    void SetTitle();

private:
    void OnGuildInfo(const GuildInfoResponseEvent& event);
    void OnGuildDataModify();
    void OnGuildJoin(const GuildJoinInfoResponseEvent& event);
    static void CloseWindow();
    bool ShowsOwn() const;

    Engine::Field<LanguageSwitcher> TitleText{this, "TitleText"};
    Engine::Field<Engine::SceneObject> BookMarkPanel{this, "BookMarkPanel"};  ///< ways from the own alliance
    Engine::Field<Engine::SceneObject> LeaderButton{this, "LeaderButton"};    ///< writes to the leader
    Engine::Field<GuildPanel> SelfGuildPanel{this, "SelfGuildPanel"};
    Engine::Field<::OtherGuildPanel> OtherGuildPanel{this, "OtherGuildPanel"};

    int _guildId = 0;  ///< the one to show
    Info _guildInfo;   ///< the one shown last
};
