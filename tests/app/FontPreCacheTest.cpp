#include "app/FontPreCache.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/ui/FontTextures.h"

namespace {

TEST(FontPreCacheTest, HasTheCharactersOfAllTextsDrawn) {
    Engine::TestWorld world;
    const auto& drawn = world.Service<Engine::FontTextures>().requests;
    FontPreCache::RequestCacheCharacters("ж");  // there is none yet
    auto& cache = Engine::SceneObject::Create("Fonts").Add<FontPreCache>();
    Engine::SetField(cache, "systemFont", Engine::ToValue(std::make_shared<Engine::Font>()));
    world.Step();
    FontPreCache::RequestCacheCharacters("ж");
    FontPreCache::RequestCacheCharacters("港");
    ASSERT_EQ(drawn.size(), 2u);
    EXPECT_EQ(drawn[1].size, 24);
    for (const char* character : {"ж", "港", "S", "a"}) EXPECT_THAT(drawn[1].characters, testing::HasSubstr(character));
    EXPECT_THAT(drawn[0].characters, testing::Not(testing::HasSubstr("港")));
}

}  // namespace
