#pragma once

#include <memory>

#include "ui/windows/UIRootHandler.h"

class ScheduleInfoBind;
namespace TableManager {
class ItemSetting;
class StoreSetting;
}  // namespace TableManager

/// Base of the windows in which items of one kind are used on something. Their rows call these; here they do nothing.
class UseItemUI : public Utility::UI::UIRootHandler {
public:
    virtual void OnUseItem(const TableManager::ItemSetting& item, int amount);
    /// The offer may be null.
    virtual void OnBuyAndUseItem(const TableManager::StoreSetting* offer);
    virtual void OnVipFreeClick(const std::shared_ptr<ScheduleInfoBind>& schedule);
    virtual void OnUseGoldFinishClick(const std::shared_ptr<ScheduleInfoBind>& schedule);
    virtual void OnUseItemContinuously(const TableManager::ItemSetting& item, int amount);
};
