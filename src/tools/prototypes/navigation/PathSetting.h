/*
 * Compile-time paths to the ship assets, held as string constants so that no object is needed to
 * read them. Props and ships each have one folder for each of the four ship types, in the same
 * order. The folders end without a slash, so a file name can only follow after a separator, while
 * the templates below are complete paths with their extension.
 */
#pragma once

/// Where the templates of ships and their parts lie.
struct PathSetting {
    // Folders, by the type of the ship.
    static constexpr const char* Props_Aircraft = "Assets/PublicAssets/Prefabs/Props/AircraftCarrier";
    static constexpr const char* Props_Battle = "Assets/PublicAssets/Prefabs/Props/Battleship";
    static constexpr const char* Props_Destroyer = "Assets/PublicAssets/Prefabs/Props/Destroyer";
    static constexpr const char* Props_Submarine = "Assets/PublicAssets/Prefabs/Props/Submarine";
    static constexpr const char* Ship_Aircraft = "Assets/PublicAssets/Prefabs/Ships/AircraftCarrier";
    static constexpr const char* Ship_Battle = "Assets/PublicAssets/Prefabs/Ships/Battleship";
    static constexpr const char* Ship_Destroyer = "Assets/PublicAssets/Prefabs/Ships/Destroyer";
    static constexpr const char* Ship_Submarine = "Assets/PublicAssets/Prefabs/Ships/Submarine";

    // Templates; a shipyard shows the finer ones.
    static constexpr const char* PropsGeneralTemplate = "Assets/PublicAssets/Prefabs/Ships/ShipPropsLODsTemp.prefab";
    // The same parts and ships have a general template and a shipyard one; all four lie in the
    // common Ships folder, not in a folder of one type.
    static constexpr const char* PropsShipYardTemplate = "Assets/PublicAssets/Prefabs/Ships/ShipPropsHigh.prefab";
    static constexpr const char* ShipGeneralTemplate = "Assets/PublicAssets/Prefabs/Ships/shipMainGeneral.prefab";
    static constexpr const char* ShipShipYardTemplate = "Assets/PublicAssets/Prefabs/Ships/shipMainHigh.prefab";
};
