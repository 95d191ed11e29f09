#include "ui/copies/SceneObjectsSpawner.h"

#include <array>

#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(SceneObjectsSpawner);

void SceneObjectsSpawner::OnStart() {
    HOTFIX(OnStart);
    struct Kind {
        const Engine::SceneObject* original;
        float height, scale;
    };
    const std::array kinds{
        Kind{_template1, _offestHeight1, _scaleRatio1}, Kind{_template2, _offestHeight2, _scaleRatio2},
        Kind{_template3, _offestHeight3, _scaleRatio3}, Kind{_template4, _offestHeight4, _scaleRatio4}};
    const Engine::Vector3 size = _worldSize.Get() * 0.5f;
    const Engine::Vector3 corner = GetTransform().Position() - size * 0.5f;
    for (int row = 0; row < _buildRowCount; ++row) {
        for (int column = 0; column < _buildColumnCount; ++column) {
            const Kind& kind = kinds[std::size_t(column + _buildColumnCount * row) % kinds.size()];
            if (!kind.original) continue;
            Engine::Transform& created = kind.original->Clone(&GetObject()).GetTransform();
            created.SetPosition({corner.x + size.x / float(_buildColumnCount) * float(column),
                                 created.Position().y + kind.height,
                                 corner.z + size.z / float(_buildRowCount) * float(row)});
            created.SetLocalScale(Engine::Vector3::One() * kind.scale);
            ProcessAfterCreateObject(created, GetTransform());
        }
    }
}
