#pragma once

#include <string>
#include <vector>

#include "engine/ui/Button.h"
#include "ui/lists/RecordRows.h"
#include "views/language/LanguageListItem.h"

enum class OpenLanguageUIType {
    ChangePlayerLanguage = 0,  ///< the language of the game
    ChangeUILanguage = 1,      ///< only a value for another window, which may also be "all languages"
};

/// What the language window opens with.
struct LanguageInitData : Engine::Data {
    /// Takes the id of the chosen language. Without one the game changes its language.
    Engine::Callback<void(std::int32_t)> SelectResult;
    std::int32_t DefaultLanguageId = 0;
    OpenLanguageUIType OpenType = OpenLanguageUIType::ChangePlayerLanguage;
};

/// The languages to choose from.
class LanguageSelectionListView : public BaseComponent {
public:
    using LanguageSetting = TableManager::LanguageSetting;

    void InitSetting(std::shared_ptr<const LanguageInitData> initData);

    /// Starts the game anew in another language.
    void ChangeLanguage(std::int32_t languageId);

private:
    std::vector<const LanguageSetting*> Languages() const;
    void ShowLine(LanguageListItem& line, const LanguageSetting* first, const LanguageSetting* second);
    void OnToggleValueChange(const LanguageSetting& chosen);
    void UpdateConfirmButton();
    void OnClickComfirm();
    void OnLoadResult(bool isSuccess, const std::string& language);

    Engine::Field<Engine::Button> ConfirmButton{this, "ConfirmButton", &LanguageSelectionListView::OnClickComfirm};
    Engine::Field<ListScrollRect> ListView{this, "ListView"};
    Engine::Field<LanguageListItem> ListItemTemplate{this, "ListItemTemplate"};

    RecordRows _lines{ListView};
    const LanguageSetting* _currentToggleSetting = nullptr;
    const LanguageSetting* _defaultSetting = nullptr;
    std::shared_ptr<const LanguageInitData> _initData;
    bool _isForOthers = false;  ///< somebody else gets the choice, or nobody if they are gone by then
};
