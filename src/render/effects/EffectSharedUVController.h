#pragma once

#include "render/effects/EffectSharedUVOffetInfos.h"

class EffectControlerManager;
namespace Engine {
class Renderer;
}

/// Has the EffectControlerManager scroll textures of its model, from its start to its end.
class EffectSharedUVController : public Engine::Component {
public:
    struct PropertyAndCurve : Engine::Record {
        Engine::Field<Engine::NameId> property{this, "property"};  ///< a texture of the material
        Engine::Field<std::shared_ptr<EffectSharedUVOffetInfos>> curve{this, "curve"};
    };
    struct EffectSharedUVInfoPack : Engine::Record {
        Engine::Field<Engine::Renderer> targetRenderer{this, "targetRenderer", Engine::Unset::StaysEmpty};
        Engine::Field<int> materialIndex{this, "materialIndex"};
        /// A pack whose first two name the same texture is passed over.
        Engine::FieldList<PropertyAndCurve> propertyAndCurves{this, "propertyAndCurves"};
    };
    struct RenderOrder : Engine::Record {
        Engine::Field<Engine::Renderer> targetRenderer{this, "targetRenderer", Engine::Unset::StaysEmpty};
        Engine::Field<int> order{this, "order"};
    };

    Engine::FieldList<EffectSharedUVInfoPack> list{this, "list"};
    Engine::FieldList<RenderOrder> renderOrderList{this, "renderOrderList"};
    Engine::Field<bool> sortOrder{this, "sortOrder"};  ///< whether those orders are applied

    void OnCreated() override;
    void OnStart() override;
    void OnDestroyed() override;

private:
    Engine::Ref<EffectControlerManager> manager;
};
