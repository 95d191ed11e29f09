#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/object/Data.h"
#include "engine/object/Tracked.h"
#include "ships/parts/PartViewInitData.h"

class ItemInfoBind;
class StorageItemBind;
namespace Engine {
class RectTransform;
}
namespace TableManager {
class ItemSetting;
}

/// What ItemHintUI explains: one of the five kinds below. Without a target the bubble stays where it was last.
struct ItemHintBaseData : Engine::Data {
    enum class ShowType { Hint = 0, Detail = 1, DetailList = 2, Part = 3, Effect = 4 };
    explicit ItemHintBaseData(ShowType type) : Type(type) {}

    ShowType Type;
};

struct ItemHintData : ItemHintBaseData {
    ItemHintData(int itemId, Engine::RectTransform* target);

    /// The item as it is shown before its amount is known; null without a row.
    static std::shared_ptr<ItemInfoBind> NoneOf(const TableManager::ItemSetting* item);

    std::shared_ptr<ItemInfoBind> ItemInfo;  ///< the window fills in the amount
    Engine::Ref<Engine::RectTransform> Target;
};

/// The contents of a package or chest.
struct ItemDetailData : ItemHintBaseData {
    using Entry = std::shared_ptr<StorageItemBind>;

    explicit ItemDetailData(Entry item) : ItemHintBaseData(ShowType::Detail), StoreItemInfo(std::move(item)) {}

    Entry StoreItemInfo;
};

struct ItemDetailListData : ItemHintBaseData {
    using Entry = std::shared_ptr<StorageItemBind>;
    using Entries = std::vector<Entry>;

    /// Sorts the list: the best quality first, then by id.
    ItemDetailListData(std::string title, std::string hint, Entry itemInfo, bool isStoreName, Entries itemList);

    std::string Title, Hint;
    Entry ItemInfo;  ///< stands above the list; may be null
    bool IsStoreName;
    Entries ItemList;
};

struct ItemPartData : ItemHintBaseData {
    ItemPartData(const PartViewInitData& partInfo, Engine::RectTransform* target);

    PartViewInitData PartInfo;
    Engine::Ref<Engine::RectTransform> Target;
};

struct ItemEffectData : ItemHintBaseData {
    ItemEffectData(int stateID, Engine::RectTransform* target);

    int StateID;
    Engine::Ref<Engine::RectTransform> Target;
};
