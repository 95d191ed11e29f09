#pragma once

#include "engine/object/Transform.h"
#include "engine/view/SpriteRenderer.h"

/// A ship on the world map: a flat sprite that shows the frame for its heading, turned by what is left over.
/// Headings are degrees around the vertical axis.
class SpriteShipController : public Engine::Component {
public:
    enum class Wake { Keep, Turn };

    /// Whether a second sprite shows each frame with the occupied material.
    Engine::Field<bool> showOccupiedSprite{this, "showOccupiedSprite"};
    /// Evenly spaced around the circle, the first at the base heading.
    Engine::FieldList<std::shared_ptr<Engine::Sprite>> shipSprites{this, "shipSprites"};
    /// The one on its own object unless it is set.
    Engine::Field<Engine::SpriteRenderer> spriteRenderer{this, "spriteRenderer", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SpriteRenderer> spriteRendererOccupied{this, "spriteRendererOccupied",
                                                                 Engine::Unset::StaysEmpty};
    Engine::Field<std::shared_ptr<Engine::Material>> occupiedSpriteMaterial{this, "occupiedSpriteMaterial"};
    Engine::Field<Engine::Transform> shipVFX{this, "shipVFX", Engine::Unset::StaysEmpty};  ///< the wake
    int spriteIndex = 0;
    float spriteRotationOffset = 0;  ///< from the frame's heading to the true one
    Engine::Field<float> rotationBase{this, "rotationBase", -45};
    /// Lying flat, with its upper edge away from the camera.
    Engine::Field<Engine::Vector3> SpriteRotation{this, "SpriteRotation", {90, 45, 0}};

    /// False without a renderer.
    virtual bool Initialize();

    void UpdateDirection(float angle, Wake vfx);
    void UpdateDirection(const Engine::Quaternion& rotation, Wake vfx);
    /// Always turns the wake.
    void UpdateDirection(const Engine::Vector3& moveDirection, Wake vfx);
    void SyncRotation(const Engine::Transform* transform);
    /// Of the last rotation or direction; an angle does not change it.
    Engine::Vector3 Forward() const { return _syncRotation * Engine::Vector3::Forward(); }

    void ShowVFX() const;
    void HideVFX() const;

    void OnStart() override;

protected:
    /// After each change of the heading, with the sprite's rotation in the world.
    virtual void ExtraUpdate([[maybe_unused]] int index, [[maybe_unused]] const Engine::Quaternion& rotation) {}

private:
    void MakeOccupiedCopy();

    Engine::Quaternion _syncRotation;
    bool _initialized = false;
};
