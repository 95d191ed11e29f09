/*
 * Lets the player name a place on the map, choose its kind and save it as a bookmark. OnShow fills
 * the form from the init data, and OnSaveClick sends a request that updates an existing slot or
 * adds a new one. The window stays open until BookmarkUpdateEvent arrives while a save is pending.
 */
#include "world/screens/bookmarks/BookmarkCreateUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/Blanks.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "player/system/PlayerSystem.h"
#include "player/system/PlayerSystemEvents.h"
#include "protocol/messages/WorldMap.h"
#include "tables/player/WordSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/text/LocationTextUI.h"
#include "world/map/BookmarkCreateUiInitData.h"

ENGINE_COMPONENT(BookmarkCreateUI);

void BookmarkCreateUI::OnStart() {
    HOTFIX(OnStart);
    UIRootHandler::OnStart();
    RegisterListener<BookmarkUpdateEvent>([this] {
        // Bookmarks may change for other reasons too, so only an update during a save closes the
        // window.
        if (IsVisible() && _saving) DestroyUI();
    });
}

void BookmarkCreateUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // A save left pending from an earlier opening must not let the next update close this one.
    _saving.End();
    const auto* const data = Engine::DataAs<BookmarkCreateUiInitData>(InitData());
    // Assigned before the null check, so that OnSaveClick does not work with the data of an
    // earlier opening.
    _uiInitData = {InitData(), data};
    if (!data) return;
    posText->Init(data->k, data->x, data->y, 1);
    nameInputField->SetValidator(this, &TableManager::EmojiFilterSettings::OnValidateInput);
    nameInputField->SetText(data->name);
    const auto type = BookmarkType(data->type);
    (type == BookmarkType::Enemy    ? enemyToggle
     : type == BookmarkType::Friend ? friendToggle
                                    : favoriteToggle)
        ->SetOn(true);
}

void BookmarkCreateUI::OnSaveClick() {
    HOTFIX(OnSaveClick);
    auto* const player = GetSubsystem<PlayerSystem>();
    if (!player || !_uiInitData) return;
    const auto bookmark = std::make_shared<Wire::BookmarkPacket>();
    const std::string& name = nameInputField->GetText();
    // A name of nothing but blanks falls back to the suggested one. Otherwise the text is kept as
    // typed, including blanks at its ends.
    bookmark->title = Core::CutBlanks(name).empty() ? _uiInitData->name : name;
    bookmark->type = int(friendToggle->IsOn()  ? BookmarkType::Friend
                         : enemyToggle->IsOn() ? BookmarkType::Enemy
                                               : BookmarkType::Favorite);
    bookmark->kingdomId = _uiInitData->k;
    bookmark->positionX = _uiInitData->x;
    bookmark->positionY = _uiInitData->y;
    bookmark->blocksize = _uiInitData->size;
    // Begun before the request goes out, so that even an immediate answer finds the save pending.
    _saving.Begin();
    // Updating takes no new slot, so the limit applies only to additions: with 50 of 50 in use, an
    // existing bookmark can still be changed.
    if (_uiInitData->slotId) {
        bookmark->slotId = *_uiInitData->slotId;
        player->RequestUpdateBookmark(bookmark);
    } else if (player->BookmarkCount() < player->BookmarkMax()) {
        player->RequestAddBookmark(bookmark);
    } else {
        _saving.End();
        HintManager::PushHintMessage("MSG_GS2CL_ADD_BOOKMARK_RESPONSEeEC_Bookmoark_CannotCreateSlotId");
    }
}
