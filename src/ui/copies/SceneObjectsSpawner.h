#pragma once

#include "engine/template/Field.h"

/// Fills the middle of an area with rows of copies, which take turns between four templates. The area's centre is where
/// the spawner stands.
class SceneObjectsSpawner : public Engine::Component {
public:
    void OnStart() override;

protected:
    virtual void ProcessAfterCreateObject([[maybe_unused]] Engine::Transform& created,
                                          [[maybe_unused]] Engine::Transform& spawner) {}

private:
    Engine::Field<Engine::SceneObject> _template1{this, "_template1", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> _template2{this, "_template2", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> _template3{this, "_template3", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> _template4{this, "_template4", Engine::Unset::StaysEmpty};
    // How much higher than the spawner the copies of each template stand, and their scale.
    Engine::Field<float> _offestHeight1{this, "_offestHeight1"};
    Engine::Field<float> _offestHeight2{this, "_offestHeight2"};
    Engine::Field<float> _offestHeight3{this, "_offestHeight3"};
    Engine::Field<float> _offestHeight4{this, "_offestHeight4"};
    Engine::Field<float> _scaleRatio1{this, "_scaleRatio1", 1};
    Engine::Field<float> _scaleRatio2{this, "_scaleRatio2", 1};
    Engine::Field<float> _scaleRatio3{this, "_scaleRatio3", 1};
    Engine::Field<float> _scaleRatio4{this, "_scaleRatio4", 1};
    Engine::Field<int> _buildColumnCount{this, "_buildColumnCount", 10};
    Engine::Field<int> _buildRowCount{this, "_buildRowCount", 10};
    Engine::Field<Engine::Vector3> _worldSize{this, "_worldSize", {1000, 1000, 1000}};  ///< twice what is filled
};
