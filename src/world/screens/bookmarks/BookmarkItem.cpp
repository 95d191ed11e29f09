/*
 * Shows one bookmark in a row and carries out its buttons. SetBookmark stores the packet and fills
 * the view from it; the three click handlers work on that stored packet and do nothing before
 * there is one. Going there and editing only read it, while deleting hands it to PlayerSystem.
 */
#include "world/screens/bookmarks/BookmarkItem.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/AsWritten.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/WorldMapEvents.h"
#include "player/system/PlayerSystem.h"
#include "ui/text/LocationTextUI.h"
#include "ui/windows/UIManager.h"
#include "world/WorldSceneUtility.h"
#include "world/map/BookmarkCreateUiInitData.h"

ENGINE_COMPONENT(BookmarkItem);

void BookmarkItem::SetBookmark(const std::shared_ptr<Wire::BookmarkPacket>& bookmark) {
    HOTFIX(SetBookmark, bookmark);
    // Only a change of slot counts: the first bookmark leaves the stamp at -1, and new data for
    // the same slot does not hold up a deletion.
    if (_bookmark && _bookmark->slotId != bookmark->slotId) _movedAt = GetRuntime().Time().realNow;
    _bookmark = bookmark;
    nameText->SetText(Core::AsWritten(bookmark->title));
    posText->Init(bookmark->kingdomId, bookmark->positionX, bookmark->positionY, 1);
    const auto& icons = iconSetting.Get();
    const BookmarkIconSetting* const mark = icons ? icons->GetIcon(bookmark->type.As<BookmarkType>()) : nullptr;
    // Set both ways because the row may have shown a bookmark without a mark before. A missing
    // collection counts like an unlisted category.
    iconBg->GetObject().SetActive(mark != nullptr);
    if (!mark) return;
    icon->SetSprite(mark->sprite);
    iconBg->SetColor(mark->color);
}

void BookmarkItem::OnGoToClick() {
    HOTFIX(OnGoToClick);
    if (!_bookmark) return;
    // Keeps the packet alive past DestroyUI, which may take this row with it, as the event below
    // still reads it.
    const auto bookmark = _bookmark;
    WorldSceneUtility::MoveCameraToWorldScenePosition({bookmark->kingdomId, bookmark->positionX, bookmark->positionY},
                                                      bookmark->blocksize);
    UIManager::Instance()->DestroyUI(UIName::BookmarkUI);
    EventSystem::Instance().SendEvent(
        ShowOceanClickEffectEvent::Allocate(bookmark->positionX, bookmark->positionY, bookmark->blocksize));
}

void BookmarkItem::OnEditClick() {
    HOTFIX(OnEditClick);
    if (!_bookmark) return;
    const auto data = std::make_shared<BookmarkCreateUiInitData>();
    data->slotId = _bookmark->slotId;
    data->type = _bookmark->type;
    data->k = _bookmark->kingdomId;
    data->x = _bookmark->positionX;
    data->y = _bookmark->positionY;
    data->size = _bookmark->blocksize;
    data->name = _bookmark->title;
    UIManager::Instance()->Show(UIName::BookmarkCreateUI, data);
}

void BookmarkItem::OnDeleteClick() {
    HOTFIX(OnDeleteClick);
    constexpr double DoubleTap = 0.5;  // the second one meant the bookmark that stood here before
    auto* const player = GetSubsystem<PlayerSystem>();
    // For a row that changed at 10.0, a click at 10.3 is ignored and one at 10.6 deletes.
    if (player && _bookmark && GetRuntime().Time().realNow - _movedAt > DoubleTap) player->RemoveBookmark(_bookmark);
}
