/*
 * Turns a row of the item table into events and switch states that a template can bind. InitView
 * stores the id, shows the object and passes each value through its own setter, which derived
 * views call again to refine a result. The picture takes a separate path: LoadImage asks for it,
 * and SetIcon receives it and fits the icon's rectangle to it.
 */
#include "views/items/ItemSettingView.h"

#include "engine/script/Hotfix.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "ui/switches/ColorSwitcher.h"
#include "ui/switches/SceneObjectSwitch.h"

ENGINE_COMPONENT(ItemSettingView);

void ItemSettingView::Show() {
    HOTFIX(Show);
    GetObject().SetActive(true);
}

void ItemSettingView::Hide() {
    HOTFIX(Hide);
    GetObject().SetActive(false);
}

void ItemSettingView::InitView(const TableManager::ItemSetting* setting, bool forceUse) {
    HOTFIX(InitView, setting, forceUse);
    // The id, name and displays of the previous item stay as they were; the object is just
    // switched off.
    if (!setting) return Hide();
    id = setting->ItemID;
    Show();
    // Kept besides being raised, because StorageItemBindView builds a longer name from it.
    itemName = setting->FullName();
    SetName(itemName);
    SetDesc(setting->FullItemInfo());
    SetQuality(setting->Quality);
    SetIconSubInfo(setting->GetSubInfo());
    SetTypeName(TableManager::ItemTypeLabelSettings::GetItemTypeName(*setting));
    puzzleDisplay.Raise(EItemType(setting->Type) == EItemType::eCAPTAIN_MEDAL);
    SetAvailableUse(forceUse || setting->AvailableUse);
    SetAvailablePreview(setting->AvailablePreview);
    LoadImage(iconType == IconType::IconResource2 ? setting->IconResources2Path() : setting->IconResourcesPath());
}

// Empties displays without hiding the object. The id and itemName stay, so OnClick still reports
// the last item.
void ItemSettingView::Clear() {
    HOTFIX(Clear);
    SetName("");
    SetDesc("");
    SetIconSubInfo("");
    SetTypeName("");
    SetQuality(0);
    SetAvailableUse(false);
    SetAvailablePreview(0);
}

void ItemSettingView::OnClick() {
    HOTFIX(OnClick);
    onClick(id, targetRectTransform ? targetRectTransform.Get() : GetTransform().AsRect());
}

void ItemSettingView::SetName(const std::string& name) {
    HOTFIX(SetName, name);
    nameDisplay.Raise(name);
}

void ItemSettingView::SetDesc(const std::string& desc) {
    HOTFIX(SetDesc, desc);
    descDisplay.Raise(desc);
}

void ItemSettingView::SetQuality(int quality) {
    HOTFIX(SetQuality, quality);
    if (qualityObjSwitch) qualityObjSwitch->Switch(quality);
    if (qualityColorSwitch) qualityColorSwitch->Switch(quality);
    qualityDisplay.Raise(quality);
}

void ItemSettingView::SetIconSubInfo(const std::string& subInfo) {
    HOTFIX(SetIconSubInfo, subInfo);
    iconSubInfo.Raise(subInfo);
    iconSubInfoDisplay.Raise(!subInfo.empty());
}

void ItemSettingView::SetTypeName(const std::string& typeName) {
    HOTFIX(SetTypeName, typeName);
    itemTypeDisplay.Raise(typeName);
    itemTypeSwitch.Raise(typeName.empty() ? 0 : 1);
}

void ItemSettingView::SetAvailableUse(bool canUse) {
    HOTFIX(SetAvailableUse, canUse);
    canUseButtonDisplay.Raise(canUse);
}

void ItemSettingView::SetAvailablePreview(int state) {
    HOTFIX(SetAvailablePreview, state);
    if (availablePreviewSwitch) availablePreviewSwitch->Switch(state);
    // The switch gets the raw state, while this event is true for state 1 alone.
    availablePreviewEvent.Raise(state == 1);
}

void ItemSettingView::LoadImage(const std::string& path) {
    HOTFIX(LoadImage, path);
    _icon.Load(path, {this, &ItemSettingView::SetIcon});
}

void ItemSettingView::SetIcon(std::shared_ptr<Engine::Sprite> sprite) {
    HOTFIX(SetIcon, sprite);
    // Drops a request that is still pending, so that a picture set directly is not replaced by one
    // asked for earlier.
    _icon.Forget();
    if (iconImage) {
        iconImage->SetSprite(sprite);
        // An Image without a sprite would draw a plain rectangle, so it is turned off instead.
        iconImage->SetEnabled(sprite != nullptr);
        FitIcon(sprite.get());
    }
    iconImageDisplay.Raise(sprite);
}

void ItemSettingView::FitIcon(const Engine::Sprite* sprite) {
    HOTFIX(FitIcon, sprite);
    Engine::RectTransform& icon = iconImage->GetRect();
    // The offsets are saved once, before the first change. Later calls start from them, otherwise
    // the widening for one picture would add to that of the next.
    if (!_iconRectTransform) {
        _iconRectTransform = &icon;
        _defaultIconLeft = icon.OffsetMin().x;
        _defaultIconRight = icon.OffsetMax().x;
    }
    const Engine::Vector2 size = sprite ? sprite->rect.size : Engine::Vector2{};
    const float height = icon.Height();
    // Half of the extra width goes to each side. At height 100 a 200 by 100 picture gives (200 -
    // 100) * 0.5 = 50 per side, and a 50 by 100 one gives -25. This meets the picture's shape when
    // the default rectangle is square. A square, missing or zero-height picture gives 0 and so
    // restores the default width.
    const float extra = size.y > 0 && size.x != size.y ? (height * size.x / size.y - height) * 0.5f : 0;
    icon.SetOffsetMin({_defaultIconLeft - extra, icon.OffsetMin().y});
    icon.SetOffsetMax({_defaultIconRight + extra, icon.OffsetMax().y});
}
