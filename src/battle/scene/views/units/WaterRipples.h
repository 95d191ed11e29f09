#pragma once

#include <string>
#include <vector>

#include "engine/object/SceneObject.h"
#include "engine/template/Field.h"

/// Draws a wake behind everything that a WaterImpulser reports. The wake is as large as the object's scale.
class WaterRipples : public Engine::Component {
public:
    Engine::Field<std::string> wakeEffect{this, "wakeEffect", "Battle/Wake"};

    void OnEnabled() override;
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    struct Wake {
        Engine::Ref<Engine::SceneObject> object;
        int effectKey;
        double lastMoved;  ///< game time
    };

    void Stir(Engine::SceneObject& object);
    void Clear();

    std::vector<Wake> _wakes;
};
