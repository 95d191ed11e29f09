#pragma once

#include <memory>
#include <string>
#include <vector>

#include "alliance/screens/joining/SearchPlayerItem.h"
#include "app/subsystems/RequestMark.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/lists/RecordRows.h"
#include "ui/windows/UIRootHandler.h"

class GuildInfo;
class LanguageSwitcher;
class SearchGuildEvent;
class SearchGuildRow;
class SearchPlayerRecvEvent;
class SearchPlayerRow;

namespace Engine {
class InputField;
class Toggle;
}  // namespace Engine

/// Searches players and alliances by name, each on a tab with its own keyword and results.
class SearchUI : public Utility::UI::UIRootHandler {
public:
    static constexpr int s_KEYWORD_LENGTH = 2;  ///< the least, in UTF-16 units

    void OnShow() override;
    void OnHide() override;

    void Refresh();
    void OnToggleValueChange(bool isOn);
    void OnSearchClick();
    /// Asks for more players when the list is pulled beyond its end.
    void OnListScroll(Engine::Vector2 position);

private:
    enum class From { Top, PresentPlace };

    bool IsPlayerTab() const;
    void InitInputField();
    void InitNoListContentHint();
    void RefreshList(From from = From::Top);
    void RequestPlayers();
    void RequestGuilds();
    void OnRecvSearchGuild(const SearchGuildEvent& event);
    void OnRecvSearchPlayer(const SearchPlayerRecvEvent& event);

    Engine::Field<Engine::Toggle> playerToggle{this, "playerToggle"};
    Engine::Field<Engine::Toggle> guildToggle{this, "guildToggle"};
    Engine::Field<LanguageSwitcher> inputTitle{this, "inputTitle"};
    Engine::Field<Engine::InputField> keywordInput{this, "keywordInput"};
    Engine::Field<ListScrollRect> list{this, "list", &SearchUI::OnListScroll};
    Engine::Field<SearchPlayerRow> playerRow{this, "playerRow"};
    Engine::Field<SearchGuildRow> guildRow{this, "guildRow"};
    Engine::Field<Engine::SceneObject> noContentHint{this, "noContentHint"};
    Engine::Field<LanguageSwitcher> noContentText{this, "noContentText"};
    // Texts.
    Engine::Field<std::string> keywordErrorStr{this, "keywordErrorStr"};
    Engine::Field<std::string> noContentStr{this, "noContentStr"};
    Engine::Field<std::string> playerTitle{this, "playerTitle"};
    Engine::Field<std::string> guildTitle{this, "guildTitle"};

    RecordRows _results{list};
    Engine::Ref<Engine::Toggle> _currentToggle;
    std::string _lastPlayerSearch, _lastGuildSearch;
    std::vector<std::shared_ptr<SearchPlayerItem::PlayerUnit>> _playerInfos;
    std::vector<std::shared_ptr<GuildInfo>> _guildInfos;
    std::string _nextMark;                          ///< where the next page of players begins; empty at the end
    Subsystems::RequestMark _waitingPlayerRequest;  ///< for a page of players
    bool _isPlayerSearchOpen = false, _isGuildSearchOpen = false;  ///< the answer may come on the next connection
};
