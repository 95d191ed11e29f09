/*
 * Draws a portrait with its level and frame for the player, somebody else, an NPC or a plain icon.
 * The Show methods choose the subject, and most of them call Detach first to end the previous one;
 * the drawing methods then set the picture. _portraitID and _iconPath remember what is drawn, so
 * that the same picture is not loaded twice, and _pictureCount tells late pictures from current
 * ones. Whoever sets a new picture calls ClearData before loading it.
 */
#include "views/players/PlayerPortraitIconUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/config/ConstantDefine.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/bus/EventSystem.h"
#include "events/properties/PropertyManager.h"
#include "player/system/PlayerRecords.h"
#include "player/system/PlayerSystem.h"
#include "player/system/PlayerSystemEvents.h"
#include "protocol/messages/Records.h"
#include "resources/media/TextureManager.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/growth/PlayerLevelSettings.h"
#include "ui/images/ImageLoader.h"

ENGINE_COMPONENT(PlayerPortraitIconUI);

void PlayerPortraitIconUI::OnCreated() {
    HOTFIX(OnCreated);
    if (!PortraitIcon) PortraitIcon = Get<Engine::Image>();
}

void PlayerPortraitIconUI::OnEnabled() {
    HOTFIX(OnEnabled);
    // The flag stays set until an answer has been shown, so a name given while the component was
    // inactive is asked for now, and a request that had not finished is started again.
    if (_otherDirty) StartRequest();
}

void PlayerPortraitIconUI::OnStart() {
    HOTFIX(OnStart);
    if (PortraitMode == Mode::player) ShowSelf();
    // Registered in all modes, since ShowOtherPlayer can also end up showing the player. _refresh
    // decides whether an event has any effect.
    EventSystem::Instance().RegisterListenerWithObject<PlayerPortraitUpdateEvent>(
        &PlayerPortraitIconUI::OnPortraitUpdate, this);
    PropertyManager::Instance().Subscribe<int>(PropertyKey::PlayerLevel, &PlayerPortraitIconUI::OnPortraitUpdate, this);
}

void PlayerPortraitIconUI::OnDestroyed() {
    HOTFIX(OnDestroyed);
    EventSystem::Instance().UnregisterAll(this);
}

void PlayerPortraitIconUI::OnPortraitUpdate() {
    HOTFIX(OnPortraitUpdate);
    if (_refresh) Refresh();
}

// Whom it shows.

void PlayerPortraitIconUI::Detach() {
    HOTFIX(Detach);
    // Without this, an answer still awaited for the previous subject would draw over the new one,
    // and a change of the player's own level or portrait would bring the player back.
    _refresh = _otherDirty = false;
    _otherPlayerName.clear();
    _requestTask.Stop();
}

void PlayerPortraitIconUI::ShowSelf() {
    HOTFIX(ShowSelf);
    Detach();
    Refresh();
    // Has to come after Detach, which clears it. From here on OnPortraitUpdate redraws the
    // portrait.
    _refresh = true;
}

void PlayerPortraitIconUI::Refresh() {
    HOTFIX(Refresh);
    if (const auto* const player = GetSubsystem<PlayerSystem>())
        Init(player->PlayerPortraitID(), player->PlayerPortraitURL(), player->Level().Value(), player->VipFrameId());
}

void PlayerPortraitIconUI::ShowOtherPlayer(const std::string& playerName) {
    HOTFIX(ShowOtherPlayer, playerName);
    const auto* const player = GetSubsystem<PlayerSystem>();
    // The player's own name needs no request: the data is at hand, and ShowSelf also keeps the
    // portrait up to date.
    if (player && playerName == player->PlayerName().Value()) return ShowSelf();
    _otherPlayerName = playerName;
    _otherDirty = !playerName.empty();
    // While the component is inactive the name just waits for OnEnabled.
    if (_otherDirty && IsActiveAndEnabled()) StartRequest();
}

void PlayerPortraitIconUI::StartRequest() {
    HOTFIX(StartRequest);
    _requestTask.Stop();
    _requestTask = StartRoutine(RequestOtherPlayer());
}

Engine::Routine PlayerPortraitIconUI::RequestOtherPlayer() {
    HOTFIX_ROUTINE(RequestOtherPlayer);
    auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) co_return;
    const auto request = player->RequestOtherHeadInfo(_otherPlayerName);
    const PlayerHeadInfo& known = *request->Info();
    // Draws what is known already, so that the row does not keep the previous subject while the
    // answer is awaited.
    Init(known.portraitID, known.url, known.level, known.vipFrameId);
    _refresh = false;
    co_await request;
    // The handle is emptied first because ShowHead calls Detach, which would otherwise stop the
    // very routine that is running here.
    _requestTask = {};
    // The info is read again, as the answer may differ from what was known before. The Detach in
    // ShowHead also clears _otherDirty, so enabling the component later does not ask once more.
    ShowHead(*request->Info());
}

void PlayerPortraitIconUI::ShowHead(const PlayerHeadInfo& head) {
    HOTFIX(ShowHead, head);
    Detach();
    Init(head.portraitID, head.url, head.level, head.vipFrameId);
}

void PlayerPortraitIconUI::ShowPhoto(const Photo& photo) {
    HOTFIX(ShowPhoto, photo);
    Detach();
    photo ? Init(photo->nHeadId, photo->strUrl, photo->level, photo->nFrameId) : ShowDefault();
}

void PlayerPortraitIconUI::ShowNPCPhoto(const Photo& photo) {
    HOTFIX(ShowNPCPhoto, photo);
    Detach();
    if (!photo) return ShowDefault();
    ClearData();
    const auto& collection = PortraitCollection.Get();
    // The collection is tried first. If it is not there or has no such sprite, the image is
    // emptied, and that is how the next step knows to load the icon by its path.
    PortraitIcon->SetSprite(collection ? collection->GetSprite(photo->nHeadId) : nullptr);
    const auto* const icon = TableManager::IconResourcesSettings::Get(photo->nHeadId);
    if (icon && !PortraitIcon->GetSprite()) LoadPicture(icon->Path);
    SetLevel(photo->level);
    SetFrame(ConstantDefine::NPCFrameID);
}

void PlayerPortraitIconUI::ShowDefault() {
    // Does not detach by itself; its callers have done so.
    LoadPortraitImage(ConstantDefine::DefaultPortraitID);
    HideLevelAndFrame();
}

void PlayerPortraitIconUI::ShowDefaultSystem() {
    HOTFIX(ShowDefaultSystem);
    if (const auto* const icon = TableManager::IconResourcesSettings::Get(ConstantDefine::SystemPortraitIconResourceID))
        ShowOtherIcon(icon->Path);
}

void PlayerPortraitIconUI::ShowOtherIcon(const std::string& path) {
    HOTFIX(ShowOtherIcon, path);
    Detach();
    // Comes after Detach, so the previous subject is let go even if the picture can stay.
    if (path == _iconPath) return;
    ClearData();
    _iconPath = path;
    LoadPicture(path);
    HideLevelAndFrame();
}

void PlayerPortraitIconUI::ShowIconCollection(int iconId, IconType type) {
    HOTFIX(ShowIconCollection, iconId, type);
    Detach();
    // Also forgets the last portrait id. Otherwise a return to that portrait would be taken for no
    // change, and this icon would stay.
    ClearData();
    const Collection* const collection = type == IconType::SuperResource   ? &SuperResourceCollection
                                         : type == IconType::Resource      ? &ResourceCollection
                                         : type == IconType::WorldBuilding ? &WorldBuildingCollection
                                                                           : nullptr;
    if (collection && collection->Get()) PortraitIcon->SetSprite(collection->Get()->GetSprite(iconId));
    HideLevelAndFrame();
}

// Drawing.

void PlayerPortraitIconUI::Init(int portraitID, const std::string& url, int level, int frameId) {
    HOTFIX(Init, portraitID, url, level, frameId);
    // Only a web address is downloaded; otherwise the id decides. An empty url with id 12 shows
    // portrait 12. An address that is already shown is left alone, so a new level changes the text
    // without another download.
    if (!url.starts_with("http"))
        LoadPortraitImage(portraitID);
    else if (url != _iconPath)
        Download(url);
    SetLevel(level);
    SetFrame(frameId);
}

void PlayerPortraitIconUI::ClearData() {
    HOTFIX(ClearData);
    _iconPath.clear();
    _portraitID = 0;
    // Makes pictures that are still loading out of date: one requested at count 7 is ignored once
    // the count is 8.
    ++_pictureCount;
}

void PlayerPortraitIconUI::LoadPortraitImage(int portraitID) {
    HOTFIX(LoadPortraitImage, portraitID);
    // Replaced before the comparison, because 0 is also what ClearData leaves in _portraitID; a
    // plain 0 would then look unchanged and nothing would be drawn.
    if (portraitID == 0) portraitID = ConstantDefine::DefaultPortraitID;
    if (portraitID == _portraitID) return;
    ClearData();
    _portraitID = portraitID;
    const auto* const row = TableManager::PortraitSettings::Get(portraitID);
    if (!row) return;
    if (PortraitCollection.Get())
        PortraitIcon->SetSprite(PortraitCollection.Get()->GetSprite(row->IconResource));
    else
        LoadPicture(row->IconResourcesPath());
}

void PlayerPortraitIconUI::Download(const std::string& url) {
    HOTFIX(Download, url);
    LoadPortraitImage(ConstantDefine::DefaultPortraitID);  // a row must not go on showing somebody else
    // Needed again after the default portrait. It raises the count, so a default picture still
    // loading cannot land on top of the downloaded one, and it resets _portraitID, so that the
    // fallback in onDone is not skipped as already shown.
    ClearData();
    _iconPath = url;
    const auto onDone = [this, count = _pictureCount](const std::shared_ptr<Engine::Sprite>& sprite) {
        if (count != _pictureCount || !PortraitIcon) return;
        // After a failure LoadPortraitImage clears _iconPath as well, so the next Init with the
        // same address tries the download again.
        sprite ? PortraitIcon->SetSprite(sprite) : LoadPortraitImage(ConstantDefine::DefaultPortraitID);
    };
    Utility::Resource::TextureManager::Instance()->LoadTexture(url, {this, onDone}, false);
}

void PlayerPortraitIconUI::LoadPicture(const std::string& path) {
    HOTFIX(LoadPicture, path);
    // The count is taken when loading starts, so ClearData has to run before this method, not
    // after it.
    const auto onLoaded = [this, count = _pictureCount](std::shared_ptr<Engine::Sprite> sprite) {
        if (count == _pictureCount && PortraitIcon) PortraitIcon->SetSprite(std::move(sprite));
    };
    ImageLoader::Load(path, ImageLoader::SpriteCallback(this, onLoaded));
}

void PlayerPortraitIconUI::SetLevel(int level) {
    HOTFIX(SetLevel, level);
    // Level 0 stands for no level and empties the text; HideLevelAndFrame relies on this.
    if (LevelText) LevelText->SetText(level == 0 ? std::string() : LocalizationManager::LevelString(level));
}

void PlayerPortraitIconUI::SetFrame(int frameId) {
    HOTFIX(SetFrame, frameId);
    if (!FrameImage) return;
    // Switched on each time, because HideLevelAndFrame may have switched the image off for an
    // earlier subject.
    FrameImage->SetEnabled(true);
    const auto* const row = TableManager::PortraitSettings::Get(frameId);
    if (row && PortraitCollection.Get()) FrameImage->SetSprite(PortraitCollection.Get()->GetSprite(row->IconResource));
}

void PlayerPortraitIconUI::HideLevelAndFrame() {
    HOTFIX(HideLevelAndFrame);
    SetLevel(0);
    if (FrameImage) FrameImage->SetEnabled(false);
}
