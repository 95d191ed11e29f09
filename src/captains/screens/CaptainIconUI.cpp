/*
 * Shows a captain's picture, level, quality, name and ship type in those widgets that are set. The
 * Refresh that takes a captain passes his values to the one that takes numbers, which remembers
 * captain, icon type and mark so that a notice can repeat the call. A picture comes at once from a
 * sprite collection or else by a load, and the awaited path tells a wanted answer from a late one.
 */
#include "captains/screens/CaptainIconUI.h"

#include "app/CommonNames.h"
#include "captains/Captain.h"
#include "captains/CaptainSystemEvents.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/images/ImageLoader.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/switches/ColorSwitcher.h"
#include "ui/switches/SceneObjectSwitch.h"

ENGINE_COMPONENT(CaptainIconUI);

void CaptainIconUI::Refresh(const std::shared_ptr<Captain>& captain, IconType iconType, bool markIcon) {
    HOTFIX(Refresh, captain, iconType, markIcon);
    // Null also keeps the remembered ID, so notices still refresh the former captain.
    if (captain) Refresh(captain->ID, captain->Level, captain->Quality, captain->IsUsing(), iconType, markIcon);
}

void CaptainIconUI::Refresh(int captainID, int level, int quality, bool isUsing, IconType iconType, bool markIcon) {
    HOTFIX(Refresh, captainID, level, quality, isUsing, iconType, markIcon);
    _captainID = captainID;
    _iconType = iconType;
    _markIcon = markIcon;
    SetLevel(level);
    const auto* const setting = TableManager::CaptainSettings::Get(captainID);
    // An unknown captain does not stop the refresh: level, quality and use are still shown, the
    // name is emptied and the picture becomes the placeholder.
    if (!setting) Debug::LogErrorFormat("There is no captain {0} to show", captainID, LogTagEx::UI);
    ShowPicture(setting);

    if (QualitySwitch) QualitySwitch->Switch(quality);
    QualitySwitchEvent.Raise(quality);
    if (QualityObjSwitch) QualityObjSwitch->Switch(quality);
    const std::string name = setting ? setting->Name : "";
    if (NameText) NameText->SetStringKey(name);
    nameDisplay.Raise(name);
    // Without a row there is no ship type to show, and the switch keeps its last state.
    if (TypeSwitch && setting) TypeSwitch->Switch(setting->ShipType);
    UsingEvent.Raise(isUsing);
}

void CaptainIconUI::ShowPicture(const TableManager::CaptainSetting* setting) {
    HOTFIX(ShowPicture, setting);
    if (!CaptainIcon) return;
    CaptainIcon->SetColor(_markIcon ? MarkColor : Engine::Color::White());
    // Cleared before the branches, so that a load still under way no longer matches and cannot
    // cover the sprite set below.
    _awaitedIconPath.clear();
    if (setting && CaptainIcons.Get())
        return CaptainIcon->SetSprite(CaptainIcons.Get()->GetSprite(setting->GetIconResourceId(_iconType)));

    // Replaces the former captain's picture at once, since the load may take a while.
    CaptainIcon->SetSprite(Placeholder);
    if (!setting) return;
    // Set before the load starts, so that the comparison holds even if the answer comes within the
    // call.
    _awaitedIconPath = setting->GetIconPath(_iconType);
    const auto onLoaded = [this, path = _awaitedIconPath](std::shared_ptr<Engine::Sprite> sprite) {
        // If A is asked for and then B, the answer for A finds B awaited and is dropped.
        if (path == _awaitedIconPath && CaptainIcon) CaptainIcon->SetSprite(std::move(sprite));
    };
    ImageLoader::Load(_awaitedIconPath, ImageLoader::SpriteCallback(this, onLoaded));
}

void CaptainIconUI::SetLevel(int level) {
    HOTFIX(SetLevel, level);
    if (LevelText) LevelText->SetText(ORVUtility::ConvertIntToStringWithCommas(level));
}

void CaptainIconUI::ShowIcon(bool show) {
    HOTFIX(ShowIcon, show);
    if (CaptainIcon) CaptainIcon->GetObject().SetActive(show);
}

void CaptainIconUI::RegisterNotify() {
    HOTFIX(RegisterNotify);
    // The flag keeps a second call from adding a second listener, which would refresh twice for
    // one notice.
    if (!_followsNotices) RegisterListener(&CaptainIconUI::OnCaptainNotify);
    _followsNotices = true;
}

void CaptainIconUI::OnCaptainNotify(const CaptainNotifyEvent& event) {
    HOTFIX(OnCaptainNotify, event);
    // Level, quality and use come from the notice, while icon type and mark stay as the last
    // Refresh set them.
    if (event.CaptainRef->ID == _captainID) Refresh(event.CaptainRef, _iconType, _markIcon);
}

void CaptainIconUI::OnClick() {
    HOTFIX(OnClick);
    OnClickEvent();
}
