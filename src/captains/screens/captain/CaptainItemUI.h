#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class ItemInfoBindView;
class MedalNotifyEvent;
namespace TableManager {
class ItemSetting;
}

/// An item that a promotion costs, with what the player has of it.
class CaptainItemUI : public BaseComponent {
public:
    using AddCallback = Engine::Callback<void(const TableManager::ItemSetting& item, int needAmount)>;

    void Init(const TableManager::ItemSetting& itemSetting, int needAmount, AddCallback onClickAdd);
    void Refresh(int amount);
    /// Keeps showing the present amount, until the next Init.
    void SkipEvent(bool skip);

    void OnClick();
    void OnClickAdd();

    void OnCreated() override;

private:
    void OnItemsChanged();
    void OnMedalNotify(const MedalNotifyEvent& event);

    Engine::Field<ItemInfoBindView> ItemInfo{this, "ItemInfo"};
    /// Seen while the player has too few.
    Engine::Field<Engine::SceneObject> AddButton{this, "AddButton", Engine::Unset::StaysEmpty};

    const TableManager::ItemSetting* _item = nullptr;
    int _needAmount = 0;
    AddCallback _onClickAdd;
    bool _skipEvent = false;
};
