#pragma once

#include <memory>
#include <vector>

#include "engine/template/Field.h"
#include "engine/template/Template.h"
#include "events/component/BaseComponent.h"

namespace Engine {
class Button;
}
class LanguageSwitcher;
class TileInfo;
class WarWeaponClientInfo;
class WorldMapUiController;

/// Lets the player aim a war weapon at something on the map, which chooses targets while this is active. A square shows
/// the weapon's reach around his port, and a mark each target in it. The one that he taps gets a frame with a button to
/// fire.
class WarWeaponTargetSelectUi : public BaseComponent {
public:
    Engine::Field<WorldMapUiController> uiController{this, "uiController", Engine::Unset::StaysEmpty};
    Engine::Field<std::shared_ptr<Engine::Template>> rangeDisplayTemplate{this, "rangeDisplayTemplate"};
    Engine::Field<Engine::SceneObject> uiRoot{this, "uiRoot"};  ///< lies on the chosen target
    Engine::Field<Engine::Button> confirmBtn{this, "confirmBtn"};
    Engine::Field<Engine::SceneObject> hintRoot{this, "hintRoot"};  ///< why the target cannot be hit now
    Engine::Field<LanguageSwitcher> hintText{this, "hintText"};
    Engine::Field<std::string> levelHintStr{this, "levelHintStr"};  ///< for one whose owner is too strong
    // Frames for targets of up to one, two and three tiles.
    Engine::Field<Engine::SceneObject> scope1X1{this, "scope1X1"};
    Engine::Field<Engine::SceneObject> scope2X2{this, "scope2X2"};
    Engine::Field<Engine::SceneObject> scope3X3{this, "scope3X3"};
    Engine::Field<float> updateInterval{this, "updateInterval"};  ///< seconds between two looks for targets
    Engine::Field<std::shared_ptr<Engine::Template>> targetableHintTemplate{this, "targetableHintTemplate"};

    /// Begins to aim this weapon.
    void ShowWarWeaponSetting(const std::shared_ptr<WarWeaponClientInfo>& weapon);
    void Hide();

    /// The anchor of what the player has tapped. One that cannot be chosen is refused with a hint.
    void OnTargetChosen(TileInfo& tile);
    /// Fires, once the player has confirmed what it leads to.
    void OnTargetConfirm();
    void OnTargetCancel();

    /// The free tiles between two intervals with these starts and lengths.
    static int Distance(int t, int m, int ta, int ma);

    void OnEnabled() override;
    void OnFrame() override;

protected:
    void OnDisableFromBase() override;
    void OnDestroyFromBase() override;

private:
    /// Around the player's port.
    int Range() const;
    void ShowRange();
    void ShowTargets();
    bool CanHit(const TileInfo& tile) const;
    /// Answers whether the player may fire at it now.
    bool IsWeakEnough(const TileInfo& tile) const;
    /// Nothing that was said of the chosen target is outdated.
    bool IsTargetStillThere() const;
    void OnTargetUpdated();
    void LetGoOfTarget();
    void Fire();

    std::shared_ptr<WarWeaponClientInfo> _weaponInfo;
    Engine::Ref<Engine::SceneObject> _targetabeRoot;  ///< of the square and the marks, at the world's origin
    Engine::Ref<Engine::SceneObject> _rangeDispaly;
    std::vector<Engine::Ref<Engine::SceneObject>> _marks;  ///< those that are not needed now are hidden
    Engine::Ref<TileInfo> _curTileInfo;
    std::uint64_t _targetId = 0;  ///< of the object on that tile when it was chosen
    float _deltaTime = 0;         ///< since the last look for targets
};
