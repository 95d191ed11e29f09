/*
 * Draws a captain's tile from an ID and a few numbers, or from a captain who is broken down into
 * them. Widgets that are not set are skipped, so one class serves layouts that differ in what they
 * show. The last captain, icon type and mark are kept, which lets a notice redraw the tile in the
 * same manner. Sprites from the collection and from a load both end in ShowSprite, where the
 * placeholder fills in for a missing one.
 */
#include "captains/screens/captain/CaptainIconUI.h"

#include "app/CommonNames.h"
#include "captains/Captain.h"
#include "captains/CaptainSystemEvents.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/switches/ColorSwitcher.h"
#include "ui/switches/SceneObjectSwitch.h"

ENGINE_COMPONENT(CaptainIconUI);

void CaptainIconUI::Refresh(const std::shared_ptr<Captain>& captain, IconType iconType, bool markIcon) {
    HOTFIX(Refresh, captain, iconType, markIcon);
    // A null captain leaves the remembered ID alone, so a tile that follows notices goes on with
    // the former captain.
    if (captain) Refresh(captain->ID, captain->Level, captain->Quality, captain->IsUsing(), iconType, markIcon);
}

void CaptainIconUI::Refresh(int captainID, int level, int quality, bool isUsing, IconType iconType, bool markIcon) {
    HOTFIX(Refresh, captainID, level, quality, isUsing, iconType, markIcon);
    // Stored even if the tables lack the captain, since OnCaptainNotify compares with it.
    _captainID = captainID;
    _iconType = iconType;
    _markIcon = markIcon;
    SetLevel(level);
    const auto* const setting = TableManager::CaptainSettings::Get(captainID);
    if (!setting) Debug::LogErrorFormat("There is no captain {0} to show", captainID, LogTagEx::UI);
    ShowPicture(setting);

    ShowQuality(quality);
    ShowName(setting ? setting->Name : "");
    // The ship type is known from the row alone. Without one the symbol keeps its last state,
    // while quality and name are written in either case.
    if (TypeSwitch && setting) TypeSwitch->Switch(setting->ShipType);
    UsingEvent.Raise(isUsing);
}

void CaptainIconUI::ShowQuality(int quality) {
    HOTFIX(ShowQuality, quality);
    if (QualitySwitch) QualitySwitch->Switch(quality);
    // Raised whether or not a switch is set, so a layout can react through the event alone.
    QualitySwitchEvent.Raise(quality);
    if (QualityObjSwitch) QualityObjSwitch->Switch(quality);
}

void CaptainIconUI::ShowName(const std::string& name) {
    HOTFIX(ShowName, name);
    if (NameText) NameText->SetStringKey(name);
    nameDisplay.Raise(name);
}

void CaptainIconUI::ShowPicture(const TableManager::CaptainSetting* setting) {
    HOTFIX(ShowPicture, setting);
    if (!CaptainIcon) return;
    CaptainIcon->SetColor(_markIcon ? MarkColor : Engine::Color::White());
    // Done before the branches, because two of them set a sprite without a load, and an older
    // request must not replace it afterwards.
    _picture.Forget();
    // No row gives the placeholder. A collection has the last word, so a sprite it lacks is not
    // looked for by path. Only without a collection is the picture loaded.
    if (!setting)
        ShowSprite(nullptr);
    else if (const auto& icons = CaptainIcons.Get())
        ShowSprite(icons->GetSprite(setting->GetIconResourceId(_iconType)));
    else
        _picture.Load(setting->GetIconPath(_iconType), {this, &CaptainIconUI::ShowSprite});
}

void CaptainIconUI::ShowSprite(std::shared_ptr<Engine::Sprite> sprite) {
    HOTFIX(ShowSprite, sprite);
    // The image is tested again because a load can end long after ShowPicture looked at it.
    if (CaptainIcon) CaptainIcon->SetSprite(sprite ? std::move(sprite) : Placeholder.Get());
}

void CaptainIconUI::SetLevel(int level) {
    HOTFIX(SetLevel, level);
    if (LevelText) LevelText->SetText(ORVUtility::ConvertIntToStringWithCommas(level));
}

void CaptainIconUI::ShowIcon(bool show) {
    HOTFIX(ShowIcon, show);
    // Switches the object of the picture, not that of the tile.
    if (CaptainIcon) CaptainIcon->GetObject().SetActive(show);
}

void CaptainIconUI::RegisterNotify() {
    HOTFIX(RegisterNotify);
    // Registering twice would redraw the tile twice for one notice, so the flag makes further
    // calls harmless.
    if (!_followsNotices) RegisterListener(&CaptainIconUI::OnCaptainNotify);
    _followsNotices = true;
}

void CaptainIconUI::OnCaptainNotify(const CaptainNotifyEvent& event) {
    HOTFIX(OnCaptainNotify, event);
    // Refresh is virtual, so a derived tile redraws in its own way here too.
    if (event.CaptainRef->ID == _captainID) Refresh(event.CaptainRef, _iconType, _markIcon);
}

void CaptainIconUI::OnClick() {
    HOTFIX(OnClick);
    OnClickEvent();
}
