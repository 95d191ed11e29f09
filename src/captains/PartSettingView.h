#pragma once

#include <string>

#include "captains/PartViewInitData.h"
#include "items/views/ItemSettingView.h"

/// Shows a ship part with its name, icon and quality.
class PartSettingView : public ItemSettingView {
public:
    using ItemSettingView::InitView;
    /// Without a row it hides.
    void InitView(const PartViewInitData& data);
    const PartViewInitData& Part() const { return _part; }

    // Text keys, by EShipType and EPartType. Both throw std::out_of_range for a type that does not exist.
    static std::string GetShipLanguageKey(int type);
    static std::string GetEquipLanguageKey(int type);

private:
    PartViewInitData _part;
};
