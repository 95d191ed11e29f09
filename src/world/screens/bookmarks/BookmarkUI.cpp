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
        if (IsVisible()) ShowBookmarkType(std::exchange(_curBookmarkType, BookmarkType::None));
    });
}

void BookmarkUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    _curBookmarkType = BookmarkType::None;  // the list may have changed since it was closed
    allToggle->SetOn(true);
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
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (type == _curBookmarkType || !player) return;
    _curBookmarkType = type;
    amountText->SetText(Core::Format("{0}/{1}", player->BookmarkCount(), player->BookmarkMax()));
    _bookmarks.Show(*bookmarkItemTemplate,
                    type == BookmarkType::All ? player->GetAllBookmark() : player->GetBookmark(int(type)),
                    &BookmarkItem::SetBookmark);
    notContentHint->SetActive(_bookmarks.Count() == 0);
}
