/*
 * Draws one tower place: InitView switches between empty and equipped and, for a tower, sets the
 * type icon, the level and a picture that is loaded in the background. A click passes nowId to
 * whoever set clickOnItem.
 */
#include "defences/screens/wall/TowerInfoBindView.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "defences/wall/ETowerType.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "resources/loading/LoadManager.h"
#include "tables/base/TowerSettings.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/switches/SceneObjectSwitch.h"

ENGINE_COMPONENT(TowerInfoBindView);

void TowerInfoBindView::InitView(const TableManager::TowerSetting* tower) {
    HOTFIX(InitView, tower);
    ObjSwitch->Switch(int(tower ? ETowerEquipState::Equiped : ETowerEquipState::Empty));
    // An empty place leaves type, level and picture as they were; only the switch tells the
    // difference.
    if (!tower) return;
    SetType(tower->Type);
    SetLevel(tower->Level);
    LoadImage(tower->IconResourcesPath());
}

void TowerInfoBindView::SetType(int type) {
    HOTFIX(SetType, type);
    // A type outside these four leaves the icon unchanged.
    switch (ETowerType(type)) {
        case ETowerType::CannonToDS:
            typeSpSwitch->Switch(DS_TYPE_ICON_IDX);
            break;
        case ETowerType::LaserToBT:
            typeSpSwitch->Switch(BT_TYPE_ICON_IDX);
            break;
        case ETowerType::RocketToSub:
            typeSpSwitch->Switch(SUB_TYPE_ICON_IDX);
            break;
        case ETowerType::MissileToAR:
            typeSpSwitch->Switch(AR_TYPE_ICON_IDX);
            break;
    }
}

void TowerInfoBindView::SetLevel(int level) {
    HOTFIX(SetLevel, level);
    levelDisplay.Raise(std::to_string(level));
}

void TowerInfoBindView::LoadImage(const std::string& path) {
    HOTFIX(LoadImage, path);
    // Set before the request, as the callback compares its own path with it. If A is asked for and
    // then B, a late A no longer matches and cannot replace the picture of B.
    _iconPath = path;
    const auto show = [this, path](auto& request) {
        if (path != _iconPath) return;  // another tower stands there by now
        if (const auto sprite = request.LoadedAsset())
            iconImage->SetSprite(sprite);
        else
            Debug::LogWarning("itemImage Load Fail " + path);
    };
    LoadManager::Instance()->LoadResourceWithCallback<Engine::Sprite>(path, {this, show});
}

void TowerInfoBindView::OnClick() {
    HOTFIX(OnClick);
    clickOnItem(nowId);
}
