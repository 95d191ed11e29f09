#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/subsystems/RequestMark.h"
#include "events/component/BaseComponent.h"
#include "ui/lists/ListScrollRect.h"

class CommonInputPanel;
class LanguageSwitcher;
class NoGuildPlayerInfo;
class NoGuildPlayerListContentFiller;
class SearchNoGuildPlayerEvent;

namespace Engine {
class InputField;
}

/// Finds players without an alliance, to invite them: all of a language, or those of a name. More come when the list is
/// pulled beyond its end.
class GuildInvitationPanel : public BaseComponent {
public:
    static constexpr int INSERT_COUNT = 20;  ///< players on a page of the list without a name

    void OnShow();
    void OnHide();

    /// Or later, if another search is under way.
    void Search(const std::string& keyword);
    void OnScrollValueChanged(Engine::Vector2 position);
    void OnClickBack();
    void OnClickLanguage();
    void OnSelectedLanguage(std::int32_t languageId);

    void OnStart() override;

private:
    using Players = std::vector<std::shared_ptr<NoGuildPlayerInfo>>;

    void Reset();
    void AddToPlayerList();
    void ShowLanguage(int languageId);
    void OnRecvSearchResult(const SearchNoGuildPlayerEvent& event);

    Engine::Field<LanguageSwitcher> titleText{this, "titleText"};
    Engine::Field<LanguageSwitcher> languageText{this, "languageText"};
    Engine::Field<CommonInputPanel> inputPanel{this, "inputPanel"};
    Engine::Field<Engine::InputField> keywordInput{this, "keywordInput"};
    Engine::Field<NoGuildPlayerListContentFiller> contentFiller{this, "contentFiller"};
    Engine::Field<ListScrollRect> scrollRect{this, "scrollRect", &GuildInvitationPanel::OnScrollValueChanged};

    std::string _keyword, _mark;       ///< of the last page
    bool _end = false;                 ///< there are no more pages
    Subsystems::RequestMark _request;  ///< a search is under way
    bool _isAwaited = false;           ///< its answer may come on the next connection
    int _selectLanguageID = 0;         ///< 0 for all
    std::optional<std::string> _next;  ///< the name to search for after that one
    Players _noConditionList;          ///< the rest of the list without a name
    std::shared_ptr<Players> _playerList = std::make_shared<Players>();
};
