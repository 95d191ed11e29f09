#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "battle/CampType.h"
#include "battle/memory/Pooled.h"
#include "battle/scene/overlays/OverlayWidget.h"
#include "engine/template/Event.h"
#include "ui/images/IconIdToSpriteCollection.h"

class AddPositionSyncEvent;
namespace Engine {
class Animator;
class Image;
class Text;
}  // namespace Engine

/// The health bar over a ship or a building, with what acts on the unit at the moment.
class HPValueContent : public OverlayWidget {
public:
    /// How long the bar waits before it turns to the next status effect.
    static constexpr float EFFECT_DISPLAY_TIME = 1;

    /// Shows the unit as it is now. Its icon depends on its kind, its colours on its camp and owner.
    void InitUnitData(const AddPositionSyncEvent& unit, Engine::Transform& placeParent, std::uint64_t mainPlayerId,
                      GameLogic::CampType mainCamp);
    /// The place in the lists of colours.
    static int TextureIndex(bool isMain, GameLogic::CampType camp);

    /// Lets go of the unit, and is hidden from then on.
    void Destroy() override;
    void DoUpdate(float elapsedTime) override;

    Engine::Field<std::shared_ptr<IconIdToSpriteCollection>> towerIcons{this, "towerIcons"};
    Engine::FieldList<std::shared_ptr<Engine::Sprite>> sourceIcon{this, "sourceIcon"};  ///< of ships, by UnitType
    // By TextureIndex. The bar keeps its sprite where there is none for it.
    Engine::FieldList<std::shared_ptr<Engine::Sprite>> sourceColor{this, "sourceColor"};
    Engine::FieldList<Engine::Color> sourceMainColor{this, "sourceMainColor"};
    Engine::FieldList<Engine::Color> defendersMainColor{this, "defendersMainColor"};  ///< as a defender sees them
    Engine::FieldList<std::shared_ptr<Engine::Sprite>> sourceFx{this, "sourceFx"};
    Engine::Field<Engine::Image> hpColor{this, "hpColor"};
    Engine::Field<Engine::Image> hpIcon{this, "hpIcon"};
    Engine::Field<Engine::Image> hpFx{this, "hpFx"};
    Engine::Field<Engine::Animator> hpFxAnimator{this, "hpFxAnimator"};  ///< begins when the unit is in danger
    Engine::Field<Engine::SceneObject> shieldGo{this, "shieldGo", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Image> shieldRate{this, "shieldRate", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Text> otherInfo{this, "otherInfo"};           ///< a ship's numbers, for developers
    Engine::Field<Engine::Transform> scaleTarget{this, "scaleTarget"};  ///< what grows on the bar of a large unit
    Engine::Event<> selfInvoke{this, "selfInvoke"};                     ///< the unit is the player's own
    Engine::Event<> displayCriticle{this, "displayCriticle"};           ///< the unit took a critical hit

protected:
    void OnStart() override;
    void OnDestroyFromBase() override;

private:
    GameLogic::IUnitHpInfo& HpInfo() const;
    void ShowIcon(int typeId);
    void ShowShipData();
    void SetValue(float value);
    void ShowFill();
    void CheckShield();
    void CheckHideOnFull();

    void PlayEffect(float elapsedTime);
    void UpdateContinuousEffect();
    /// Creates it now or when its template has come. One without a template is there, too, but shows nothing.
    void RequestEffect(int id, bool isContinuous);
    void CreateEffect(int id, const std::string& path);
    void CreateContinuousEffect(int id, const std::string& path);
    Engine::SceneObject* PlaceEffect(const std::string& path);
    void GiveEffectsBack();

    GameLogic::Handle<GameLogic::IUnitInfo> _usedHpInfo;
    int scaleSize = 1;
    float hintingRate = 0;  ///< of the hit points; below it the unit is in danger
    float maxValue = 0, nowValue = 0;
    bool _hintOpened = false, _hideOnFull = false;

    // One status effect is shown at a time.
    std::size_t _nowPlayEffectIdx = 0;
    float _effectTimer = 0;
    int _preEffectIdx = 0;  ///< its id; 0 for none
    Engine::Ref<Engine::SceneObject> _preEffect;
    // Those that last are all shown.
    std::vector<int> _preloadEffectIds;  ///< on their way
    std::map<int, Engine::Ref<Engine::SceneObject>> _effectIdToSceneObject;
};
