#include "views/language/LanguageSelectionListView.h"

#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LanguageDataManager.h"
#include "services/localisation/LocalizationManager.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/UIManager.h"
#include "views/settings/IPlayerChoices.h"

using TableManager::LanguageSettings;

ENGINE_COMPONENT(LanguageSelectionListView);

namespace {

/// The row that stands for all languages.
constexpr int AllLanguages = 10001;

}  // namespace

void LanguageSelectionListView::InitSetting(std::shared_ptr<const LanguageInitData> initData) {
    HOTFIX(InitSetting, initData);
    _initData = std::move(initData);
    _isForOthers = bool(_initData->SelectResult);
    const bool isForPlayer = _initData->OpenType == OpenLanguageUIType::ChangePlayerLanguage;
    _defaultSetting =
        LanguageSettings::Get(isForPlayer ? LocalizationManager::CurrentLanguageId() : _initData->DefaultLanguageId);
    _currentToggleSetting = _defaultSetting;
    UpdateConfirmButton();
    ListView->RebuildContent(this);
}

void LanguageSelectionListView::PrepareListData() {
    HOTFIX(PrepareListData);
    _languageList.clear();
    if (!_initData) return;  // the list may ask before the window has opened
    if (_initData->OpenType == OpenLanguageUIType::ChangeUILanguage)
        if (const LanguageSetting* const all = LanguageSettings::Get(AllLanguages)) _languageList.push_back(all);
    for (const LanguageSetting& row : LanguageSettings::GetAll())
        if (row.Display && row.LanguageID != AllLanguages) _languageList.push_back(&row);
}

int LanguageSelectionListView::GetItemCount() {
    HOTFIX(GetItemCount);
    PrepareListData();
    return int(_languageList.size() + 1) / 2;
}

int LanguageSelectionListView::GetItemType(int index) {
    HOTFIX(GetItemType, index);
    return 0;
}

Engine::SceneObject* LanguageSelectionListView::GetListItem(int index, int itemType, Engine::SceneObject* line) {
    HOTFIX(GetListItem, index, itemType, line);
    if (!line) line = &ListItemTemplate->GetObject().Clone(&ListView->content->GetObject());
    auto* const item = line->Get<LanguageListItem>();
    if (!item) return line;
    if (std::ranges::find(_itemList, item, &Engine::Ref<LanguageListItem>::Get) == _itemList.end())
        _itemList.emplace_back(item);
    const auto at = [this](int place) {
        return place < int(_languageList.size()) ? _languageList[std::size_t(place)] : nullptr;
    };
    item->Create(at(2 * index), at(2 * index + 1), {this, &LanguageSelectionListView::OnToggleValueChange});
    item->SetToggle(_currentToggleSetting);
    return line;
}

void LanguageSelectionListView::OnToggleValueChange(const LanguageSetting& chosen) {
    HOTFIX(OnToggleValueChange, chosen);
    _currentToggleSetting = &chosen;
    for (const auto& item : _itemList)
        if (item) item->SetToggle(&chosen);
    UpdateConfirmButton();
}

void LanguageSelectionListView::UpdateConfirmButton() {
    HOTFIX(UpdateConfirmButton);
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
