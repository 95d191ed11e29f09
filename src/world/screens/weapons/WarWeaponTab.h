#pragma once

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/lists/RecordRows.h"

namespace Engine {
class Image;
}
class ListScrollRect;
class UITextHandler;
class WarWeaponListItem;

/// The tab of the war weapons, with the antimatter that they take.
class WarWeaponTab : public BaseComponent {
public:
    void OnShow();
    void OnHide();
    /// Explains the weapons.
    void OnClickGot();

private:
    void ShowAntimatter();
    void ShowWeapons();

    Engine::Field<UITextHandler> itemAmount{this, "itemAmount"};
    Engine::Field<Engine::Image> bar{this, "bar"};
    Engine::Field<ListScrollRect> list{this, "list"};
    Engine::Field<WarWeaponListItem> itemTemplate{this, "itemTemplate"};

    RecordRows _weapons{list};
    Counted<EventListener> _antiMatterListener, _maxAntiMatterListener;
};
