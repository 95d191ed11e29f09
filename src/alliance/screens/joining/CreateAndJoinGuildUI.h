#pragma once

#include "ui/windows/UIRootHandler.h"

class GuildListContentFiller;
class LanguageSwitcher;
class RandomGuildResponseEvent;
class SearchGuildEvent;

/// Where a player without an alliance finds one or founds his own. It may open with an InitJoinGuildData.
class CreateAndJoinGuildUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnHide() override;

    void OnClickCreateGuild();

private:
    void ShowFirstJoinReward();
    void OnRecvRandomGuildResponseEvent(const RandomGuildResponseEvent& event);
    void OnRecvSearchGuildEvent(const SearchGuildEvent& event);
    void OnRecvJoinGuildInfo();

    Engine::Field<GuildListContentFiller> contentFiller{this, "contentFiller"};
    Engine::Field<Engine::SceneObject> createGuildView{this, "createGuildView"};  ///< the form for a new alliance
    Engine::Event<> ShowCreateGuildView{this, "ShowCreateGuildView"};             ///< begins the form anew
    Engine::Field<Engine::SceneObject> firstJoinHint{this, "firstJoinHint"};
    Engine::Field<LanguageSwitcher> rewardText{this, "rewardText"};

    bool _isOpenGuildUiAfterJoinGuild = true;
    bool _hasSearched = false;
};
