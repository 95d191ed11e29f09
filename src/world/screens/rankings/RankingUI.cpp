/*
 * Runs the rankings window: the toggles say whose board, which kingdoms and which tab, and the
 * routines fetch that board and fill the rows. OnShow sets the toggles from the init data, and
 * after that each change ends in Refresh, which starts one routine for players or alliances. The
 * routine shows twice, first what is already known and then the answer. While _isInitialized is
 * false, Refresh does nothing, so the code can set several toggles and ask the server just once
 * afterwards.
 */
#include "world/screens/rankings/RankingUI.h"

#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Toggle.h"
#include "player/system/PlayerSystem.h"
#include "player/system/RankBoardInfoList.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/lists/ListScrollRect.h"
#include "world/screens/rankings/RankingListItem.h"

ENGINE_COMPONENT(RankingUI);

namespace {

// Stands in for a kingdom's number in the requests, and is compared with the KingdomId of a known
// board in the same way.
constexpr int AllKingdoms = 0;

}  // namespace

void RankingUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    rowTemplate->GetObject().SetActive(false);
    // The template gets the link as well as the own row, before _rows first makes use of it.
    for (RankingListItem* const row : {rowTemplate.Get(), selfItem.Get()}) row->rankingUi = this;
    const auto data = std::dynamic_pointer_cast<TempInitData>(InitData());
    const TempInitData chosen = data ? *data : TempInitData();
    // From here on toggles may report changes through the handlers. With the flag down none of
    // them reaches the server, and the Refresh at the end asks once for the final choice.
    _isInitialized = false;
    playerToggle->SetOn(chosen.target == 0);
    guildToggle->SetOn(chosen.target == 1);
    areaToggle->SetOn(chosen.region == 0);
    worldToggle->SetOn(chosen.region == 1);
    // Must follow the target toggles, because Boards() reads guildToggle to pick the list that the
    // tabs are named from.
    ShowTabs(chosen.typeIndex);
    _isInitialized = true;
    Refresh(false);
}

// What is chosen.

Engine::FieldList<RankingUI::TypeString>& RankingUI::Boards() {
    return guildToggle->IsOn() ? guildTypeStr : playerTypeStr;
}

// Takes the first tab that is on, so ShowTabs has to switch the others off for the answer to be
// the chosen one.
int RankingUI::ChosenTab() const {
    HOTFIX(ChosenTab);
    for (std::size_t i = 0; i < typeToggles.Size(); ++i)
        if (typeToggles[i]->typeToggle->IsOn()) return int(i);
    return -1;
}

void RankingUI::ShowTabs(int chosen) {
    HOTFIX(ShowTabs, chosen);
    auto& boards = Boards();
    // Neither list may be overrun: with 3 boards and 5 tabs, tabs 0 to 2 are named and tabs 3 and
    // 4 are hidden.
    const std::size_t count = std::min(boards.Size(), typeToggles.Size());
    for (std::size_t i = 0; i < typeToggles.Size(); ++i) {
        TypeToggleSetting& tab = *typeToggles[i];
        tab.typeToggle->GetObject().SetActive(i < count);
        if (i < count) tab.text->SetStringKey(boards[i]->typeStr.Get());
        tab.typeToggle->SetOn(false);
    }
    if (count == 0) return;
    // An index that does not fit falls back to the first tab: with 3 boards, both -1 and 7 give 0.
    // The sign is tested before the cast, since -1 would turn into a huge unsigned number.
    typeToggles[chosen >= 0 && std::size_t(chosen) < count ? std::size_t(chosen) : 0]->typeToggle->SetOn(true);
    OnTypeChange(true);  // a tab that was on before has told of nothing, but now stands for another board
}

// The toggle that goes off reports false and is ignored, so a switch between players and alliances
// counts once. The flag is lowered around ShowTabs because that calls OnTypeChange, which would
// otherwise send a request of its own before the one below.
void RankingUI::OnTargetChange(bool value) {
    HOTFIX(OnTargetChange, value);
    if (!value || !_isInitialized) return;
    _isInitialized = false;
    ShowTabs(0);
    _isInitialized = true;
    Refresh(true);
}

void RankingUI::OnTypeChange(bool value) {
    HOTFIX(OnTypeChange, value);
    const int tab = ChosenTab();
    auto& boards = Boards();
    // ChosenTab counts toggles, not boards, so the index is checked against the boards before it
    // is used.
    if (!value || tab < 0 || std::size_t(tab) >= boards.Size()) return;
    column1Text->SetStringKey(boards[std::size_t(tab)]->column1Str.Get());
    column2Text->SetStringKey(boards[std::size_t(tab)]->column2Str.Get());
    // During ShowTabs this call has no effect, but the headings above are set all the same.
    Refresh(true);
}

void RankingUI::OnRegionChange(bool value) {
    HOTFIX(OnRegionChange, value);
    if (value) Refresh(true);
}

void RankingUI::SaveInitData() {
    HOTFIX(SaveInitData);
    const int tab = ChosenTab();
    // Without a chosen tab the earlier init data stays as it is.
    if (tab < 0) return;
    const auto chosen = std::make_shared<TempInitData>();
    chosen->target = playerToggle->IsOn() ? 0 : 1;
    chosen->region = areaToggle->IsOn() ? 0 : 1;
    chosen->typeIndex = tab;
    SetInitData(chosen);
}

// The boards.

void RankingUI::Refresh(bool goTop) {
    HOTFIX(Refresh, goTop);
    if (!_isInitialized) return;
    // Stopping comes first: a routine still waiting for its answer would otherwise fill the rows
    // with a board that is no longer chosen.
    _refreshRoutine.Stop();
    if (playerToggle->IsOn())
        _refreshRoutine = StartRoutine(RefreshPlayers(goTop));
    else if (guildToggle->IsOn())
        _refreshRoutine = StartRoutine(RefreshGuilds(goTop));
}

template <class Board, class Fill>
void RankingUI::ShowBoard(const Board& board, bool goTop, Fill fill) {
    goTop ? _rows.Show(*rowTemplate, board.OtherInfos, fill) : _rows.Update(*rowTemplate, board.OtherInfos, fill);
    // The own row may have come or gone, and with it room for the list.
    list->SetMarkForRefresh(true);
}

Engine::Routine RankingUI::RefreshPlayers(bool goTop) {
    HOTFIX_ROUTINE(RefreshPlayers, goTop);
    auto& player = NeedSubsystem<PlayerSystem>();
    const int tab = ChosenTab();
    // With no tab on, the power board is asked for, which also keeps -1 from being used as an
    // index.
    const ENormalRankBoardType type = tab < 0 ? ENormalRankBoardType::eNORMAL_RNAK_BOARD_TYPE_PLAYER_POWER
                                              : playerTypeStr[std::size_t(tab)]->type.Get();
    // Called before and after the wait. It holds the type by value, so the rows are filled for the
    // board that was asked for.
    const auto show = [this, type](const PlayerRankBoardInfoList& board, bool fromTop) {
        selfItem->GetObject().SetActive(true);
        ShowBoard(board, fromTop, [type](RankingListItem& row, const RankingListItem::PlayerInfo& info, int index) {
            row.SetPlayerInfo(index, type, info);
        });
        selfItem->SetSelfRankInfo(board.SelfRank, type, board.SelfScore);
    };
    const int kingdom = areaToggle->IsOn() ? player.PlayerPosition().Value().k : AllKingdoms;
    const auto request = player.RequestPlayerRankInfo(type, kingdom);
    // What is known may be the board of another region.
    show(request->Info()->KingdomId == kingdom ? *request->Info() : PlayerRankBoardInfoList(), goTop);
    // The second showing passes false, so that the answer updates the rows without going to the
    // top again.
    co_await request;
    show(*request->Info(), false);
}

Engine::Routine RankingUI::RefreshGuilds(bool goTop) {
    HOTFIX_ROUTINE(RefreshGuilds, goTop);
    auto& player = NeedSubsystem<PlayerSystem>();
    const auto& alliances = NeedSubsystem<GuildSystem>();
    const int tab = ChosenTab();
    const ENormalRankBoardType type = tab < 0 ? ENormalRankBoardType::eNORMAL_RNAK_BOARD_TYPE_GUILD_POWER
                                              : guildTypeStr[std::size_t(tab)]->type.Get();
    const auto show = [this, type](const GuildRankBoardInfoList& board, bool fromTop) {
        // Asked anew at each showing, since the player may join or leave an alliance while the
        // request is under way.
        const bool isMember = NeedSubsystem<GuildSystem>().IsJoinGuild();
        selfItem->GetObject().SetActive(isMember);
        if (isMember) selfItem->SetSelfGuildRankInfo(board.SelfRank, type, board.SelfScore);
        ShowBoard(board, fromTop, [type](RankingListItem& row, const RankingListItem::GuildInfo& info, int index) {
            row.SetGuildInfo(index, type, info);
        });
    };
    // A member sees the kingdom of his alliance, which need not be the one his port is in.
    // GuildInfo() is only read once membership is known.
    const int home = alliances.IsJoinGuild() ? alliances.GuildInfo()->KingdomId : player.PlayerPosition().Value().k;
    const int kingdom = areaToggle->IsOn() ? home : AllKingdoms;
    const auto request = player.RequestGuildRankInfo(type, kingdom);
    show(request->Info()->KingdomId == kingdom ? *request->Info() : GuildRankBoardInfoList(), goTop);
    co_await request;
    show(*request->Info(), false);
}
