#pragma once

#include "engine/loop/Routine.h"
#include "protocol/messages/Store.h"
#include "ui/lists/RecordRows.h"
#include "ui/windows/UIRootHandler.h"

class LanguageSwitcher;
class ListScrollRect;
class RankingListItem;
namespace Engine {
class Toggle;
}

/// The best players and alliances, of the own kingdom or of all, with the player's own place among them.
///
/// Opened without data it begins with the players of the own kingdom. What is known of a board is shown until the
/// server answers.
class RankingUI : public Utility::UI::UIRootHandler {
public:
    struct TypeToggleSetting : Engine::Record {
        Engine::Field<Engine::Toggle> typeToggle{this, "typeToggle"};
        Engine::Field<LanguageSwitcher> text{this, "text"};
    };
    /// A board with its tab and the headings of its two columns, as text keys.
    struct TypeString : Engine::Record {
        Engine::Field<std::string> typeStr{this, "typeStr"};
        Engine::Field<std::string> column1Str{this, "column1Str"};
        Engine::Field<std::string> column2Str{this, "column2Str"};
        Engine::Field<ENormalRankBoardType> type{this, "type"};
    };
    /// Which board to show.
    struct TempInitData : Engine::Data {
        int target = 0;     ///< 0 players, 1 alliances
        int region = 0;     ///< 0 the own kingdom, 1 all
        int typeIndex = 0;  ///< the tab
    };

    void OnShow() override;
    void OnReloaded() override { Refresh(false); }

    void OnTargetChange(bool value);
    void OnRegionChange(bool value);
    void OnTypeChange(bool value);

    /// Asks for the chosen board. An answer to an earlier question no longer counts.
    void Refresh(bool goTop);
    /// The window will come back with the board that it shows now.
    void SaveInitData();

private:
    Engine::FieldList<TypeString>& Boards();
    /// -1 when no tab is on.
    int ChosenTab() const;
    void ShowTabs(int chosen);
    Engine::Routine RefreshPlayers(bool goTop);
    Engine::Routine RefreshGuilds(bool goTop);
    template <class Board, class Fill>
    void ShowBoard(const Board& board, bool goTop, Fill fill);

    Engine::Field<Engine::Toggle> playerToggle{this, "playerToggle"};
    Engine::Field<Engine::Toggle> guildToggle{this, "guildToggle"};
    Engine::Field<Engine::Toggle> areaToggle{this, "areaToggle"};
    Engine::Field<Engine::Toggle> worldToggle{this, "worldToggle"};
    Engine::Field<LanguageSwitcher> column1Text{this, "column1Text"};
    Engine::Field<LanguageSwitcher> column2Text{this, "column2Text"};
    Engine::FieldList<TypeToggleSetting> typeToggles{this, "typeToggles"};
    Engine::FieldList<TypeString> playerTypeStr{this, "playerTypeStr"};
    Engine::FieldList<TypeString> guildTypeStr{this, "guildTypeStr"};
    Engine::Field<RankingListItem> selfItem{this, "selfItem"};
    Engine::Field<ListScrollRect> list{this, "list"};
    Engine::Field<RankingListItem> rowTemplate{this, "template"};

    RecordRows _rows{list};
    bool _isInitialized = false;  ///< false while code sets the toggles
    Engine::RoutineHandle _refreshRoutine;
};
