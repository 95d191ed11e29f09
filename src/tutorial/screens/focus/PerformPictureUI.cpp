/*
 * Leafs through the pages of a picture story and runs a callback when the window hides. OnShow
 * loads the pages for the given id, and TurnPage moves _page, which counts from 0, and redraws
 * through Refresh.
 */
#include "tutorial/screens/focus/PerformPictureUI.h"

#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/player/TutorialSettings.h"
#include "tutorial/perform/PerformPictureInitData.h"
#include "ui/images/ImageLoader.h"

ENGINE_COMPONENT(PerformPictureUI);

void PerformPictureUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const auto* const data = Engine::DataAs<PerformPictureInitData>(InitData());
    // Stored before the pages are checked, so that OnHide has it even when the story turns out
    // empty.
    _onEnd = data ? data->onEnd : Engine::Callback<void()>();
    const auto pages = data ? TableManager::PerformPictureSettings::GetList(data->Id) : nullptr;
    _list.clear();
    if (pages) _list.assign(pages->begin(), pages->end());
    // Refresh indexes the list, so a window without pages must not get that far.
    if (_list.empty()) return DestroyUI();
    _page = 0;
    Refresh();
}

void PerformPictureUI::OnHide() {
    HOTFIX(OnHide);
    std::exchange(_onEnd, {})();
}

void PerformPictureUI::TurnPage(int offset) {
    HOTFIX(TurnPage, offset);
    if (_list.empty()) return;
    // With 4 pages, _page stays within 0 to 3, so an offset of 1 on the last page changes nothing.
    _page = std::clamp(_page + offset, 0, int(_list.size()) - 1);
    Refresh();
}

void PerformPictureUI::Refresh() {
    HOTFIX(Refresh);
    const TableManager::PerformPictureSetting& row = *_list[std::size_t(_page)];
    const int count = int(_list.size());
    title->SetStringKey(row.Title);
    content->SetStringKey(row.Content);
    ImageLoader::LoadByIconResourceId(row.IconResources, picture);
    prev->GetObject().SetActive(_page > 0);
    next->GetObject().SetActive(_page < count - 1);
    // A story of one page shows this at once, with neither prev nor next.
    closeBtnGo->SetActive(_page == count - 1);
    pageView->SetPrefix(std::to_string(_page + 1));
    pageView->SetPostfix(std::to_string(count));
}
