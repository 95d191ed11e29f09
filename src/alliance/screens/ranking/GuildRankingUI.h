#pragma once

#include "alliance/model/GuildRankingInfo.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "ui/lists/RecordRows.h"
#include "ui/windows/UIRootHandler.h"

class Countdown;
class GuildMemberDonateView;
class GuildRankingEvent;
class LanguageSwitcher;

/// The members of the player's alliance by what they have contributed: today, this week and in all.
class GuildRankingUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnHide() override;

    /// Begins anew with today's board.
    void ReloadRankinginfo();
    void SwitchTab(int tab, bool isOn, bool checkPreviousTab);

private:
    void Initialize();
    void OnGuildRankingEvent(const GuildRankingEvent& event);
    void CountMembers();
    void AddRows();
    void StartCountdown();
    void OnReset();
    void RequestBoards();

    Engine::Field<Engine::Button> _close{this, "_close", &GuildRankingUI::DestroyUI};
    Engine::Field<LanguageSwitcher> _title{this, "_title"};
    Engine::Field<Countdown> _countdown{this, "_countdown"};
    Engine::FieldList<Engine::Toggle> _tabArray{this, "_tabArray", 3};
    Engine::Field<GuildMemberDonateView> _templateGo{this, "_templateGo"};
    Engine::Field<ListScrollRect> _listScrollRect{this, "_listScrollRect"};
    RecordRows _rows{_listScrollRect};

    bool _hasInitialized = false;
    int _tab = 0;
    int _count = 0;  ///< the rows; it grows only with a new list
    eGuildRankingType _currentTab = eGuildRankingType::Daily;
    bool _hasJustAsked = false;  ///< for new boards
    bool _asksAgain = false;
};
