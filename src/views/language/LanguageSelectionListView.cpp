/*
 * Lets a language be chosen from a list and either hands its id to a callback or changes the
 * language of the game. InitSetting fixes the default and fills the lines; each toggle then moves
 * the current choice, updates the shown lines and decides whether the confirm button can be
 * pressed. Confirming closes the window first. A change of the game's language loads its resource
 * and, when the result is in, goes back to the initial scene.
 */
#include "views/language/LanguageSelectionListView.h"

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "player/IPlayerChoices.h"
#include "services/localisation/LanguageDataManager.h"
#include "services/localisation/LocalizationManager.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/UIManager.h"

using TableManager::LanguageSettings;

ENGINE_COMPONENT(LanguageSelectionListView);

void LanguageSelectionListView::InitSetting(std::shared_ptr<const LanguageInitData> initData) {
    HOTFIX(InitSetting, initData);
    _initData = std::move(initData);
    // Remembered now because the callback may have become empty by the time of the confirmation.
    // Testing it only then would change the language of the game instead of dropping the choice.
    _isForOthers = bool(_initData->SelectResult);
    const bool isForPlayer = _initData->OpenType == OpenLanguageUIType::ChangePlayerLanguage;
    // DefaultLanguageId counts only when the choice is not for the player's own language. The row
    // may be null for an unknown id; then no toggle is marked at first.
    _defaultSetting =
        LanguageSettings::Get(isForPlayer ? LocalizationManager::CurrentLanguageId() : _initData->DefaultLanguageId);
    _currentToggleSetting = _defaultSetting;
    UpdateConfirmButton();

    using Pair = std::pair<const LanguageSetting*, const LanguageSetting*>;
    // Five languages A to E become (A, B), (C, D) and (E, null); the null hides the second item of
    // the last line.
    std::vector<Pair> pairs;
    for (const LanguageSetting* const language : Languages())
        if (pairs.empty() || pairs.back().second)
            pairs.emplace_back(language, nullptr);
        else
            pairs.back().second = language;
    _lines.Show(*ListItemTemplate, pairs,
                [this](LanguageListItem& line, const Pair& pair) { ShowLine(line, pair.first, pair.second); });
}

std::vector<const TableManager::LanguageSetting*> LanguageSelectionListView::Languages() const {
    HOTFIX(Languages);
    std::vector<const LanguageSetting*> languages;
    // The row for all languages comes first and does not depend on its Display flag. The loop
    // below leaves it out, so it is neither listed twice nor offered for the game itself.
    if (_initData->OpenType == OpenLanguageUIType::ChangeUILanguage)
        if (const LanguageSetting* const all = LanguageSettings::Get(ConstantDefine::AllLanguageId))
            languages.push_back(all);
    for (const LanguageSetting& row : LanguageSettings::GetAll())
        if (row.Display && row.LanguageID != ConstantDefine::AllLanguageId) languages.push_back(&row);
    return languages;
}

void LanguageSelectionListView::ShowLine(LanguageListItem& line, const LanguageSetting* first,
                                         const LanguageSetting* second) {
    HOTFIX(ShowLine, line, first, second);
    line.Create(first, second, {this, &LanguageSelectionListView::OnToggleValueChange});
    // Must follow Create, since the items compare the choice with the language that Create has
    // stored.
    line.SetToggle(_currentToggleSetting);
}

void LanguageSelectionListView::OnToggleValueChange(const LanguageSetting& chosen) {
    HOTFIX(OnToggleValueChange, chosen);
    _currentToggleSetting = &chosen;
    // All shown lines are told, not just the one that was clicked, because the item chosen before
    // may be in another line and has to give up its mark.
    for (LanguageListItem* const line : _lines.Shown<LanguageListItem>()) line->SetToggle(&chosen);
    UpdateConfirmButton();
}

void LanguageSelectionListView::UpdateConfirmButton() {
    HOTFIX(UpdateConfirmButton);
    // Codes are compared rather than rows, so a row with the same code as the default leaves the
    // button disabled, as does returning to the default. A missing row counts as an empty code.
    const auto codeOf = [](const LanguageSetting* row) { return row ? row->LanguageCode : std::string(); };
    ConfirmButton->SetInteractable(codeOf(_currentToggleSetting) != codeOf(_defaultSetting));
}

void LanguageSelectionListView::OnClickComfirm() {
    HOTFIX(OnClickComfirm);
    UIManager::Instance()->DestroyUI(UIName::LanguageSelectionUI);
    if (!_initData || !_currentToggleSetting) return;
    if (_isForOthers)
        _initData->SelectResult(_currentToggleSetting->LanguageID);
    else
        ChangeLanguage(_currentToggleSetting->LanguageID);
}

void LanguageSelectionListView::ChangeLanguage(std::int32_t languageId) {
    HOTFIX(ChangeLanguage, languageId);
    const LanguageSetting* const row = LanguageSettings::Get(languageId);
    if (!row)
        CommonUtility::Debug::LogWarning("LanguageSetting is null id:");
    else if (row->LanguageCode != LocalizationManager::CurrentLanguageCode())
        LocalizationManager::LoadCustomResource(row->Key, {this, &LanguageSelectionListView::OnLoadResult});
}

void LanguageSelectionListView::OnLoadResult(bool isSuccess, const std::string& language) {
    HOTFIX(OnLoadResult, isSuccess, language);
    if (!isSuccess)
        HintManager::PushHintMessage(HintType::System, "UI_PlayerSwitchLanguage_Fail",
                                     HintManager::Parameters{language});
    else if (_initData->OpenType == OpenLanguageUIType::ChangePlayerLanguage)
        if (IPlayerChoices* const player = IPlayerChoices::Get())
            player->RequestSetPlayerLanguage(LocalizationManager::CurrentLanguageId());
    LanguageDataManager::Instance().Reset();
    UIManager::Instance()->DestroyUI(UIName::MainUI, true, false);
    UIManager::Instance()->CloseAllUIScene();
    SceneManager::Instance()->LoadScene(Utility::Scene::SceneType::InitialScene);
}
