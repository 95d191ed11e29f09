#pragma once

#include "engine/ui/Toggle.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/text/LocationTextUI.h"
#include "ui/windows/UIRootHandler.h"

/// Asks how long a rally is to gather, then leads to the fleet window.
class TimeSelectUI : public Utility::UI::UIRootHandler {
public:
    /// What the rally goes against.
    struct TimeInitData : Engine::Data {
        WorldMapPosition Coordinate;
        std::uint64_t AreaObjID;
        std::int32_t Size;  ///< in tiles

        TimeInitData(const WorldMapPosition& coordinate, std::uint64_t id, std::int32_t size)
            : Coordinate(coordinate), AreaObjID(id), Size(size) {}
    };
    static constexpr std::size_t TimeCount = 4;

    Engine::Field<LocationTextUI> Coordinate{this, "Coordinate"};
    Engine::FieldList<Engine::Toggle> Toggles{this, "Toggles", TimeCount};
    Engine::FieldList<LanguageSwitcher> TimeTexts{this, "TimeTexts", TimeCount};

    void OnShow() override;
    void OnConfirm();

private:
    std::uint64_t _areaObjID = 0;
    std::int32_t _x = 0, _y = 0, _size = 0;
};
