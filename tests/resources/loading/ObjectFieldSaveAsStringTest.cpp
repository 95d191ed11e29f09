#include "resources/loading/ObjectFieldSaveAsString.h"

#include "engine/TestWorld.h"

namespace Utility {
namespace {

struct Dock : Engine::Component {
    Engine::Field<TemplateObjectField> ship{this, "ship"};
    Engine::Field<ObjectFieldSaveAsString<Dock>> other{this, "other"};
    Engine::FieldList<TemplateObjectField> ships{this, "ships"};
};

TEST(ObjectFieldSaveAsStringTest, Smoke) {
    Engine::TestWorld world;
    auto& dock = Engine::SceneObject::Create("dock").Add<Dock>();
    Engine::WriteField(dock, "ship", Engine::Value("a/b.template"));
    EXPECT_EQ(dock.ship->Filename(), "b");
    dock.ship->Load();
    dock.other->Load();
    EXPECT_FALSE(dock.other->GetData());
}

}  // namespace
}  // namespace Utility
