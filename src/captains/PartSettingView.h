#pragma once

#include <string>

#include "captains/PartViewInitData.h"
#include "engine/template/Field.h"

class ItemSettingView;

/// Shows a ship part with its name, icon and quality.
class PartSettingView : public Engine::Component {
public:
    /// Without a row it hides.
    void InitView(const PartViewInitData& data);
    const PartViewInitData& Part() const { return _part; }

    // Text keys, by EShipType and EPartType. Both throw std::out_of_range for a type that does not exist.
    static std::string GetShipLanguageKey(int type);
    static std::string GetEquipLanguageKey(int type);

private:
    Engine::Field<ItemSettingView> _tile{this, "_tile"};

    PartViewInitData _part;
};
