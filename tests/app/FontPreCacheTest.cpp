/*
 * Checks that characters requested from FontPreCache are painted into the shared font textures
 * ahead of their use, by comparing the count of paintings.
 */
#include "app/FontPreCache.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/text/FontTextures.h"

namespace {

TEST(FontPreCacheTest, HasTheCharactersOfAllTextsDrawn) {
    Engine::TestWorld world;
    auto& textures = world.Service<Engine::FontTextures>();
    FontPreCache::RequestCacheCharacters("ж");  // there is none yet
    auto& cache = Engine::SceneObject::Create("Fonts").Add<FontPreCache>();
    Engine::SetField(cache, "systemFont", Engine::ToValue(std::make_shared<Engine::Font>()));
    world.Step();
    EXPECT_EQ(textures.PaintedCount(), 0);
    FontPreCache::RequestCacheCharacters("ж");
    const int painted = textures.PaintedCount();
    FontPreCache::RequestCacheCharacters("港");
    textures.Prepare(Engine::Typeface::Text, "ж港Sa", 24);
    // The one new painting is that of "港"; "ж", "S" and "a" were there before it, so Prepare adds
    // nothing.
    EXPECT_EQ(textures.PaintedCount(), painted + 1);
}

}  // namespace
