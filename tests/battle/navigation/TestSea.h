#pragma once

#include <gtest/gtest.h>

#include "battle/navigation/NAVMeshSystem.h"
#include "battle/navigation/SeaChart.h"

/// A navigation mesh from a picture, under an id that no battle has, for as long as this lives.
struct TestSea {
    /// 120 units a side.
    static constexpr const char* Open = "square 120\n.";
    /// 60 units a side, with land from -10 to 10 both ways.
    static constexpr const char* Island = "square 20\n...\n.#.\n...";

    explicit TestSea(std::string_view picture = Open) {
        EXPECT_TRUE(NAVMeshSystem::BuildNAVFromMemoryData(id, SeaChart::FromPicture(picture).ToBytes()));
    }
    TestSea(const TestSea&) = delete;
    ~TestSea() { NAVMeshSystem::RemoveNAVMeshData(id); }

    bool IsWater(float x, float z) const { return NAVMeshSystem::CheckIsValidPoly(id, {x, 0, z}, 0.3f); }
    void Step(int frames = 1) const {
        for (int frame = 0; frame < frames; ++frame) {
            NAVMeshSystem::Update(id, 0.1f);
            NAVMeshSystem::PostUpdate(id, 0.1f);
        }
    }

    static inline std::atomic<NAVMeshSystem::SceneId> lastId = 0;
    const NAVMeshSystem::SceneId id = --lastId;
};
