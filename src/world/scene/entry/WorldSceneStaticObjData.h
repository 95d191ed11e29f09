#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/assets/Asset.h"
#include "engine/template/Field.h"
#include "engine/template/Template.h"

/// A settings asset: objects that stand on the world map, with the templates that they are made from.
class WorldSceneStaticObjData : public Engine::Asset, public Engine::FieldOwner {
public:
    struct ObjectData : Engine::Record {
        Engine::Field<std::string> templateName{this, "templateName"};
        Engine::Field<Engine::Vector3> position{this, "position"};
        Engine::Field<Engine::Quaternion> rotation{this, "rotation"};
        Engine::Field<Engine::Vector3> scale{this, "scale", Engine::Vector3::One()};
    };

    Engine::FieldList<ObjectData> dynamicObjectDatas{this, "dynamicObjectDatas"};
    Engine::FieldList<std::shared_ptr<Engine::Template>> templates{this, "templates"};

    /// The last of this name, as the list was at the first call; null without one.
    std::shared_ptr<Engine::Template> GetTemplate(const std::string& name);

private:
    std::map<std::string, std::shared_ptr<Engine::Template>> _templateDic;
};
