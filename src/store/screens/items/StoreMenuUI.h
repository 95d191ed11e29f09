#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/ui/Button.h"
#include "store/StoreMenuRequest.h"
#include "tutorial/hooks/IPlugin.h"
#include "ui/binding/ViewContainer.h"
#include "ui/lists/RecordRows.h"
#include "ui/windows/UIRootHandler.h"

class ItemContinueUseOrBuyView;
class LanguageSwitcher;
class OnBuyUseGoodsSuccess;
class StorageItemBind;
class StorageItemBindView;
class StoreMenuProgress;
class StoreMenuTextOnly;

namespace Engine {
class Image;
class RectTransform;
class Toggle;
}  // namespace Engine
namespace TableManager {
class StoreSetting;
}
namespace Utility::Audio {
class AudioPlayerSoundEngine;
}

/// A small store of items for one purpose, which are used as they are bought. Takes a StoreMenuRequest in a box. The
/// tutorial can scroll to one of the items.
class StoreMenuUI : public Utility::UI::UIRootHandler,
                    public IContainerShell<std::shared_ptr<IStoreMenuHint>>,
                    public Utility::Newbie::IPlugin {
public:
    void OnCreated() override;
    void OnShow() override;
    void OnHide() override;

    void OnClickBack();
    /// Leads to the shop of the alliance.
    void OpenGuildStore();

    /// Lists what a package holds.
    void OnItemDetialClick(int itemID, Engine::RectTransform* target);
    void OnItemUseClick(int itemID);
    void OnItemBuyClick(int goodsID);
    void OnItemBuyClick(const TableManager::StoreSetting& goods, int amount);

    ViewContainer<std::shared_ptr<IStoreMenuHint>>& Container() override { return _container; }

    bool IsRunnable() const override { return IsActiveAndEnabled(); }
    const std::string& pluginName() const override;
    Engine::Transform& transform() const override { return GetTransform(); }
    Engine::Routine Execute(const TableManager::PerformSetting& setting) override;

protected:
    void OnDestroyFromBase() override;

private:
    using Entry = std::shared_ptr<StorageItemBind>;

    void InitTabView(const StoreMenuRequest& request);
    void SelectStore(int storeNum);
    void RefreshMenuData(int storeNum);
    void CheckNothingHint();
    /// After a change of items.
    void Refresh();
    void OnBought(const OnBuyUseGoodsSuccess& event);

    Engine::Field<LanguageSwitcher> _title{this, "_title"};
    Engine::Field<Engine::Button> _back{this, "_back", &StoreMenuUI::OnClickBack};
    Engine::Field<Engine::SceneObject> _tabRootGo{this, "_tabRootGo"};
    // By tab. A request may have more than there are; those are not shown.
    Engine::FieldList<Engine::Toggle> _tabs{this, "_tabs", 1};
    Engine::FieldList<LanguageSwitcher> _tabNames{this, "_tabNames", 1};
    Engine::FieldList<Engine::Image> _tabIcons{this, "_tabIcons", 1};
    Engine::Field<StorageItemBindView> _storeItemGo{this, "_storeItemGo"};
    Engine::Field<ListScrollRect> _listScroll{this, "_listScroll"};
    Engine::Field<Engine::SceneObject> _nothingHint{this, "_nothingHint"};
    Engine::Field<Engine::SceneObject> _goldHintGo{this, "_goldHintGo"};
    Engine::Field<StoreMenuProgress> _progressHint{this, "_progressHint"};
    Engine::Field<StoreMenuTextOnly> _textHint{this, "_textHint"};
    /// Where the dialog goes; without one, beside its template.
    Engine::Field<Engine::SceneObject> _otherViewRoot{this, "_otherViewRoot", Engine::Unset::StaysEmpty};
    Engine::Field<ItemContinueUseOrBuyView> buyOrUseItemTemplate{this, "buyOrUseItemTemplate",
                                                                 Engine::Unset::StaysEmpty};
    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> audioPlayer{this, "audioPlayer", Engine::Unset::StaysEmpty};

    Engine::Ref<ItemContinueUseOrBuyView> buyOrUseItemRoot;
    int _storeNum = 0;
    StoreMenuRequest _request;
    std::vector<Entry> _listStorageItem;
    RecordRows _rows{_listScroll};
    ViewContainer<std::shared_ptr<IStoreMenuHint>> _container{false};
    bool _isInit = false;   ///< from then on a new tab makes a sound
    int _awaitedGoods = 0;  ///< bought, and not yet answered
};
