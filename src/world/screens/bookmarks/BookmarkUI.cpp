/*
 * Lists the bookmarks of the category whose toggle is on. The toggles lead through
 * OnToggleValueChange to ShowBookmarkType, which refills the list only when the category changes;
 * a BookmarkUpdateEvent refills it for the current category. Both ways meet in AddBookmarks, which
 * only adds the rows, so Show or Update has to follow it.
 */
#include "world/screens/bookmarks/BookmarkUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Toggle.h"
#include "player/system/PlayerSystem.h"
#include "player/system/PlayerSystemEvents.h"
#include "protocol/messages/WorldMap.h"
#include "ui/text/UITextHandler.h"
#include "world/screens/bookmarks/BookmarkItem.h"

ENGINE_COMPONENT(BookmarkUI);

void BookmarkUI::OnStart() {
    HOTFIX(OnStart);
    UIRootHandler::OnStart();
    RegisterListener<BookmarkUpdateEvent>([this] {
        // A hidden window can skip this, since OnShow fills the list anew anyway.
        if (!IsVisible()) return;
        AddBookmarks();
        _bookmarks.Update();
    });
}

void BookmarkUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // If All were still set from the last time, ShowBookmarkType would take it for a repeat and
    // return without a refill.
    _curBookmarkType = BookmarkType::None;  // the list may have changed since it was closed
    allToggle->SetOn(true);
    // Called here so that the list is filled even if the toggle was on already. A second call for
    // All ends at the check in ShowBookmarkType.
    OnToggleValueChange();
}

void BookmarkUI::OnToggleValueChange() {
    HOTFIX(OnToggleValueChange);
    if (allToggle->IsOn()) ShowBookmarkType(BookmarkType::All);
    if (favoriteToggle->IsOn()) ShowBookmarkType(BookmarkType::Favorite);
    if (friendToggle->IsOn()) ShowBookmarkType(BookmarkType::Friend);
    if (enemyToggle->IsOn()) ShowBookmarkType(BookmarkType::Enemy);
}

void BookmarkUI::ShowBookmarkType(BookmarkType type) {
    HOTFIX(ShowBookmarkType, type);
    if (std::exchange(_curBookmarkType, type) == type) return;
    AddBookmarks();
    _bookmarks.Show();
}

void BookmarkUI::AddBookmarks() {
    HOTFIX(AddBookmarks);
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return;
    const auto bookmarks =
        _curBookmarkType == BookmarkType::All ? player->GetAllBookmark() : player->GetBookmark(int(_curBookmarkType));
    _bookmarks.Add(*bookmarkItemTemplate, bookmarks, &BookmarkItem::SetBookmark);
    notContentHint->SetActive(bookmarks.empty());
    amountText->SetText(Core::Format("{0}/{1}", player->BookmarkCount(), player->BookmarkMax()));
}
