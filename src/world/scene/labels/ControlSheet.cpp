#include "world/scene/labels/ControlSheet.h"

#include "engine/object/SceneObject.h"
#include "engine/object/Transform.h"

ENGINE_COMPONENT(ControlSheet);

void ControlSheet::OnCreated() {
    // A canvas inside another one would be drawn with that. Between them stands an object that is no rectangle.
    Engine::Transform& place = Engine::SceneObject::Create("Place").GetTransform();
    place.SetParent(GetTransform().Parent());
    place.SetLocalPosition({});
    GetTransform().SetParent(&place);
}
