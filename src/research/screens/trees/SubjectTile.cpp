/*
 * Shows a picture and a name on a tile, and puts a number behind the name while a debug property
 * is on. The picture arrives through a callback, so the path wanted last is kept to recognise an
 * outdated answer.
 */
#include "research/screens/trees/SubjectTile.h"

#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "events/properties/PropertyKey.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/images/ImageLoader.h"

ENGINE_COMPONENT(SubjectTile);

void SubjectTile::ShowSubject(const std::string& nameKey, const std::string& iconPath) {
    HOTFIX(ShowSubject, nameKey, iconPath);
    NameText->SetStringKey(nameKey);
    _iconPath = iconPath;
    ImageLoader::Load(iconPath, {this, [this, iconPath](const std::shared_ptr<Engine::Sprite>& sprite) {
                                     // The tile may get another subject before its picture
                                     // arrives; without this check an older picture could replace
                                     // the newer one.
                                     if (iconPath == _iconPath) Icon->SetSprite(sprite);
                                 }});
}

void SubjectTile::SetDebugId(int id) {
    HOTFIX(SetDebugId, id);
    _debugId = id;
    // Subscribes once, however often the number changes; the direct call below shows a new number
    // without waiting for the property to change.
    if (!_listener)
        _listener = SubscribeProperty<bool>(PropertyObserve::PropertyKey::DebugInfoSwitch, &SubjectTile::OnDebugInfo);
    OnDebugInfo(false, _listener && _listener->Value());
}

void SubjectTile::OnDebugInfo(bool wasOn, bool isOn) {
    HOTFIX(OnDebugInfo, wasOn, isOn);
    NameText->SetPostfix(isOn ? std::to_string(_debugId) : "");
}
