/*
 * Fills a slot from a part or clears it: RefreshView keeps the part, switches the groups of
 * objects that fit its state and then draws picture, level and quality, while a press hands the
 * slot itself to OnClick.
 */
#include "ships/screens/parts/PartEquipSlot.h"

#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "ships/parts/PartInfoBind.h"
#include "ships/screens/parts/PartStateHandler.h"
#include "tables/ships/PartSettings.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(PartEquipSlot);

void PartEquipSlot::RefreshView(std::shared_ptr<PartInfoBind> part, bool isSelected) {
    HOTFIX(RefreshView, part, isSelected);
    _partInfo = std::move(part);
    const auto show = [](const Objects& objects, bool isShown) {
        for (Engine::SceneObject* const object : objects) object->SetActive(isShown);
    };
    show(_showOnHasData, HasData());
    show(_showOnNoData, !HasData());
    show(_showOnSelected, isSelected);
    show(_showOnNew, HasData() && !_partInfo->Read);
    // The groups are switched for an empty place too, but all that follows reads the part, so null
    // must stop here.
    if (!HasData()) return;
    const auto* const setting = _partInfo->GetItemSetting();
    _picture.Load(setting ? setting->IconResourcesPath() : "", *_icon);
    _level->SetText(Core::Format("+{0}", _partInfo->Level()));
    _qualitySwitcher->Switch(_partInfo->Quality());
    if (stateHandler) stateHandler->SetPartId(_partInfo->Id);
}

void PartEquipSlot::InvokeClickEvent() {
    HOTFIX(InvokeClickEvent);
    OnClick(*this);
}
